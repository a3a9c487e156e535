#include "client/modes/BattleWindow.h"

#include "client/ui/windows/Window.h"
#include "client/widgets/texts/FieldDescTool.h"

namespace game {

AUTHORED(BattleWindow, WidgetWindow, optional(Btn_Rule), optional(Btn_RewardInfo), optional(RuleObj),
         optional(tmp_rule))

void BattleWindow::onCreate() {
    for (TabMenu* const each : {Btn_Rule.get(), Btn_RewardInfo.get()}) {
        if (each) each->callback = [this](TabMenu& tab) { onTabChange(&tab); };
    }
}

void BattleWindow::Show(bool show) {
    if (show) {
        onShowRule(false);
        onTabChange(nullptr);
    }
    WidgetWindow::Show(show);
}

void BattleWindow::onTabChange(const TabMenu* tab) {
    if (!Btn_Rule) return;
    for (TabMenu* const each : {Btn_Rule.get(), Btn_RewardInfo.get()}) {
        if (each) each->setSelected(tab == each && !each->selected());
    }
    if (Btn_RewardInfo) onShowRewarInfo(Btn_RewardInfo->selected());
    onShowRule(Btn_Rule->selected());
}

void BattleWindow::onShowRewarInfo(bool show) {
    if (show) EngineHelper::setActive(RuleObj, false);
}
void BattleWindow::onShowRule(bool show) {
    if (show) onShowRewarInfo(false);
    EngineHelper::setActive(RuleObj, show);
}

void BattleWindow::setRule(const std::string& dungeonId) {
    GUIHelper::setText(tmp_rule, FieldDescTool::buildDungeonDesc(dungeonId));
}

bool BattleWindow::Close() {
    if (RuleObj && RuleObj->active()) {
        RuleObj->setActive(false);
        return false;
    }
    if (closeCallback && closeCallback()) return false;
    if (Btn_Rule) Btn_Rule->setSelected(false);
    return WidgetWindow::Close();
}

} // namespace game
