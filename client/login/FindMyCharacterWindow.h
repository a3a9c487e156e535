#pragma once

#include <functional>
#include <memory>

#include "client/login/SelectServerWindow.h"
#include "engine/ui/Button.h"

namespace game {

class FindMyCharacterItem : public Component {
public:
    Ref<Label> chrName, serverName;
    Ref<Button> Btn_Select;
    int32_t serverIdx = 0;

    // A server that the list lacks shows its number.
    void Set(const std::string& name, int32_t idx, const SelectServerWindow::Servers& gameServerStatus);
    void OnSelected();
    void onCreate() override;
    COMPONENT
};

// Lists the account's characters on all game servers, for a player who does not remember where they are.
class FindMyCharacterWindow : public WidgetWindow {
public:
    using Characters = List<std::shared_ptr<NetMsg::MyCharacter>>;

    Ref<SmartGrid> grid;

    using WidgetWindow::Show;
    void Show(const Characters& characterList, const SelectServerWindow::Servers& gameServerStatuses,
              SelectServerWindow::Selected onGameServerSelected);
    void OnSelected(int32_t serverIdx);
    COMPONENT

private:
    SelectServerWindow::Selected onGameServerSelected_;
};

} // namespace game
