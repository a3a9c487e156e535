/*
 * Shows what one mastery gives at one level and what the next level costs, and asks the server to
 * raise it. Set stores the mastery and the level, and DoInvalidate draws from these two, so a
 * redraw needs no arguments. OnLevelUp sends a request and leaves the stored level alone; a new
 * level shows here after another call of Set.
 */
#include "client/skills/masteries/MasteryDescWidget.h"

#include <algorithm>

#include "client/skills/learning/SkillWindow.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/AbilityElementWidget.h"
#include "client/widgets/points/InfoBar.h"
#include "data/abilities/MasteryTable.h"
#include "messages/skills/SkillLevels.h"
#include "state/skills/MasteryLearning.h"

namespace game {

AUTHORED(MasteryDescWidget, WidgetWindow, tmp_name, icon, tmp_desc, tmp_level, optional(tmp_point),
         optional(tmp_priceCoin), optional(Btn_LevelUp), optional(Btn_LevelUpNext),
         rows<AbilityElementWidget>(abilityGrid))

void MasteryDescWidget::onCreate() {
    onClick(
        Btn_LevelUp, [this] { OnLevelUp(); }, "skill_up");
    onClick(Btn_LevelUpNext, [this] { OnShowNextLevel(); });
}

void MasteryDescWidget::Set(const MasteryData& mastery, int32_t level) {
    // The last level is still accepted: with a maximum of 5, level 5 is drawn and level 6 closes
    // the widget, leaving the stored mastery and level as they were.
    if (level > mastery.getMaxLevel()) return void(Close());
    data_ = &mastery;
    masteryLevel_ = level;
    DoInvalidate();
}

void MasteryDescWidget::DoInvalidate() {
    if (!data_) return;
    // Level 0 borrows the amounts of level 1 and hides the level label; level 3 shows its own
    // amounts and the label.
    const int32_t shownLevel = std::max(masteryLevel_, 1);
    GUIHelper::setSprite(icon, data_->icon);
    tmp_name->setText(MonsterDescTool::BuildMasteryName(data_->masteryType));
    tmp_desc->setText(MonsterDescTool::BuildMasteryDesc(data_->masteryType));
    tmp_level->object()->setActive(masteryLevel_ > 0);
    GUIHelper::setFormat(tmp_level, shownLevel);
    abilityGrid->SetData<AbilityElementWidget>(data_->buffs,
                                               [=](const MasteryBuf& buff, AbilityElementWidget& row) {
                                                   const Maybe<Amount> amount = buff.getAmount(shownLevel);
                                                   if (amount.present())
                                                       row.Set(mine().raceType(), buff.abilType, *amount);
                                               });
    showPrice();
}

void MasteryDescWidget::showPrice() {
    // Uses the stored level, not the one shown: at level 0 the price is that of the first level,
    // although the amounts are already those of level 1. INT32_MAX as a price is written as "-".
    const auto [points, gold] = MasteryLearning::priceFrom(masteryLevel_);
    const bool isLast = masteryLevel_ == data_->getMaxLevel();
    for (const auto& [label, price] :
         {std::pair(tmp_point.get(), points), std::pair(tmp_priceCoin.get(), gold)})
        GUIHelper::setText(label, price == INT32_MAX ? "-" : GUIHelper::buildInt(price, true));
    // Hidden at level 0, where the amounts of level 1 are on show already, and at the last level,
    // which has no next one.
    EngineHelper::setActive(Btn_LevelUpNext, !isLast && masteryLevel_ != 0);
    offer(Btn_LevelUp, !isLast, needGold(gold),
          need(mine().getMasteryPoint() >= points, "insufficient_masterypoint"));
}

void MasteryDescWidget::OnLevelUp() {
    if (!data_) return;
    NetMsg::LevelUpMastery request;
    request.masteryType = data_->masteryType;
    // The bar is refreshed on the reply, not when the request is sent.
    ask(this, request, [](const NetMsg::LevelUpMastery::Result&) { InfoBar::Refresh(); });
}

void MasteryDescWidget::OnShowNextLevel() {
    if (auto* const window = getParent<SkillWindow>()) window->ShowNextLevel();
}

} // namespace game
