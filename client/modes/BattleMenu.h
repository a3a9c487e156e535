#pragma once

#include <string>
#include <string_view>

#include "client/modes/BattleWindow.h"
#include "client/ui/windows/WindowManager.h"
#include "data/field/BattleType.h"

namespace game {

class ContentsButton;

// The ways into battles: a button for each content, whose ContentsButton says which. All begin in an open
// field: elsewhere a toast says so, and nothing opens.
//
// The window of a content is found by its name, ExpDungeonWindow for Battle_ExpDungeon, so one that is new
// changes nothing here. Its button is there from then on.
class BattleMenu : public WidgetWindow {
public:
    Ref<Button> Btn_PVP, Btn_ShowDownSingle, Btn_Reverse, Btn_INFINITE, Btn_GUILDRAID, Btn_GUILDBATTLE,
        Btn_BOSSDUNGEON, Btn_CASTLE, Btn_RESOURCE, Btn_WORLDBOSS, Btn_GuildBattleField, Btn_GlobalField,
        Btn_ShowDownSingleBounty, Btn_EXP, Btn_DAILY;
    Ref<Button> Btn_DATE; // or none: it leads nowhere

    // The window of a mode, where the given field is chosen unless its id is empty.
    template <class Window>
    static bool Open(const std::string& fieldId = {}) {
        return isInField() && (DoOpen(Window::classType().name, fieldId), true);
    }
    // Opens the menu of a dungeon. False for any other field.
    static bool Open(const std::string& fieldId);
    // Opens the menu for a type of battle. False for a type without one.
    static bool Open(BattleType type, const std::string& fieldId);
    // Opens a content's menu as its own button does, with all that this asks for. False where there is none,
    // or it refuses.
    static bool Open(ContentType content, const std::string& fieldId);
    // Over the main menu, which waits behind it.
    static void OpenModalBattleWindow(std::string_view window);
    static void openShowDownSingleBounty(); // among the custom matches

    void onCreate() override;
    void DoInvalidate() override;
    COMPONENT

private:
    static bool isInField();
    static void DoOpen(std::string_view window, const std::string& fieldId);
    void bind(ContentsButton& button);
};

} // namespace game
