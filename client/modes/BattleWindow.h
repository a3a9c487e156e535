#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

class FieldData;

// A window from which players enter a mode of battle: its rules, its rewards, and whatever the mode needs. It
// lies beside other windows.
class BattleWindow : public WidgetWindow {
public:
    Ref<TabMenu> Btn_Rule, Btn_RewardInfo; // each may be absent, as the next one
    Ref<SceneObject> RuleObj;              // the rules
    Ref<Label> tmp_rule;
    std::function<bool()> closeCallback; // true: the window has seen to its closing itself

    virtual void SelectField(const FieldData&) {} // one of those that the mode has
    void setRule(const std::string& dungeonId);   // the text of the rules

    void Show(bool show) override;
    bool Close() override; // first the rules, if they are open
    bool closeOthers() const override { return false; }
    bool shouldBeClosedByOthers() const override { return false; }
    void onCreate() override;
    COMPONENT

protected:
    virtual void onShowRewarInfo(bool show);
    virtual void onShowRule(bool show);

private:
    void onTabChange(const TabMenu* tab); // a second click on one closes it again; none closes both
};

} // namespace game
