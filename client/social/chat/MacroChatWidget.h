#pragma once

#include "client/social/chat/MacroChatData.h"
#include "client/ui/windows/Parts.h"

namespace game {

class MacroChatEditor;

// The lines that the player has at hand: a tap says one.
class MacroChatWidget : public Component {
public:
    static constexpr std::size_t MaxMacroCount = 7;

    Ref<SmartGrid> itemGrid;
    Ref<Button> Btn_Close;
    Ref<MacroChatEditor> editorWidget;

    void Show();
    void Hide() { object()->setActive(false); }
    bool isOpen() const { return object()->activeSelf(); }

    static MacroChatData& data(); // the same for all of them
    void onCreate() override;
    COMPONENT

private:
    void refresh();
    void onSendMacro(std::size_t idx) const;
    void OnAdd();
    void onStartEditMacroData(std::size_t idx);
    void onCompleteMacroData(std::size_t idx, const std::string& msg);
    void onDeleteMacroData(std::size_t idx);
};

// A line of MacroChatWidget, or the place to add another.
class MacroChatItem : public Component {
public:
    Ref<SceneObject> msgObj;
    Ref<Label> tmp_msg;
    Ref<Button> Btn_Edit, Btn_Add;
    COMPONENT
};

} // namespace game
