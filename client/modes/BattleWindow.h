#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

class FieldData;
enum class ContentType : int32_t;

// A window from which players enter a mode of battle: its rules, its rewards, and whatever the mode needs. It
// stands in the free room of the main menu, beside other windows, and needs no template. BattleMenu finds it
// by its content: CaveWindow for Battle_Cave.
//
//     class CaveWindow : public BattleWindow { ... };
//     // It also names what it has of the frame.
//     AUTHORED(CaveWindow, BattleWindow, tmp_title, Btn_Rule, within(RuleObj, tmp_rule), tmp_time, Btn_Start)
//
//     void CaveWindow::DoInvalidate() {
//         setTitle(chosen_->id);
//         setRule(chosen_->id);
//         InvalidateContentStatus(ContentType::Battle_Cave, chosen_->id, tmp_time, nullptr, {Btn_Start});
//     }
//
// ExpDungeonWindow is a whole one.
class BattleWindow : public WidgetWindow {
public:
    // --- The frame: each may be absent ---
    Ref<Label> tmp_title;
    Ref<TabMenu> Btn_Rule, Btn_RewardInfo;
    Ref<SceneObject> RuleObj; // the rules
    Ref<Label> tmp_rule;

    std::function<bool()> closeCallback; // returns true when it has dealt with the closing itself

    BattleWindow() { showCloseBtn = false; } // it has its own

    void SelectField(const std::string& fieldId); // nothing for an unknown one
    virtual void SelectField(const FieldData&) {} // one of those that the mode has
    void setTitle(const std::string& fieldId);    // the field's name
    void setRule(const std::string& dungeonId);   // the text of the rules

    void Show(bool show) override;
    bool Close() override; // first the rules, if they are open
    void OnCloseClicked() override;
    bool closeOthers() const override { return false; }
    bool shouldBeClosedByOthers() const override { return false; }
    void onCreate() override;
    void onFrame() override;
    COMPONENT

protected:
    virtual void onShowRewarInfo(bool show);
    virtual void onShowRule(bool show);
    // Sets their texts, which are those for guilds otherwise.
    static void nameWaysToRooms(Button& create, Button& join);

    // Call it in DoInvalidate. It shows when the field is open and how many tickets the character has left,
    // and enables the buttons if he can go there now; otherwise a click tells him why not. Either label may
    // be none, or both the same. If the field has opening hours, the window is drawn anew each second from
    // then on.
    void InvalidateContentStatus(ContentType contentType, const std::string& fieldId, Label* remainTime,
                                 Label* remainTickets, std::initializer_list<Button*> btns);

private:
    void onTabChange(const TabMenu* tab); // a second click on a tab closes it; a null tab closes both

    bool needsUpdateRemainSec = false;
    int32_t lastSecsUpdated = -1; // of the day
};

} // namespace game
