#pragma once

#include <functional>
#include <memory>

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetWindow.h"
#include "engine/ui/Label.h"
#include "messages/login/Auth.h"

namespace game {

// A row of the list, which is a button as a whole.
class SelectServerItem : public Component {
public:
    Ref<Label> serverName, status, maxLevel;
    int32_t serverIdx = 0;

    void Set(const NetMsg::GameServerStatus& gs);
    // How full a server is: 0, 1 or 2.
    static int32_t loadLevel(int32_t users);
    void OnSelected();
    void onCreate() override;
    COMPONENT
};

// Offers the game servers.
class SelectServerWindow : public WidgetWindow {
public:
    using Servers = List<std::shared_ptr<NetMsg::GameServerStatus>>;
    using Selected = std::function<void(int32_t serverIdx)>;

    Ref<SmartGrid> grid;

    using WidgetWindow::Show;
    void Show(const Servers& gameServerList, Selected callback);
    void OnSelected(int32_t serverIdx);
    COMPONENT

private:
    Selected callback_;
};

} // namespace game
