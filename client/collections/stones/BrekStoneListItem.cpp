/*
 * Fills one row of the stone list. Set stores the stone, its selection and the click action and
 * then redraws through DoInvalidate, which reads the character's level, material and end time
 * afresh. The row keeps only a pointer to the stone, so the stone has to outlive it.
 */
#include "client/collections/stones/BrekStoneListItem.h"

#include "client/collections/BrekStoneDescTool.h"
#include "client/collections/parts/PeriodLabels.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/collections/BrekStoneTable.h"

namespace game {

AUTHORED(BrekStoneListItem, WidgetBase, tmp_name, buffValue, optional(period), optional(remainTime), selected,
         maxValue, progress, abilityWidget, abilIcon, panelImg, perfect, canComp, defaultColor,
         materialWidget)

void BrekStoneListItem::onCreate() {
    // Set up once, the handler reads the members at the time of the click, so a row that has been
    // given another stone reports the new one.
    onClick(object(), [this] {
        if (data_ && callback_) callback_(*data_);
    });
}

void BrekStoneListItem::Set(const BrekStoneData& data, bool isSelected, bool force, Callback callback) {
    // This return also leaves the selection and the callback as they were, so a caller that
    // changes only those must pass force.
    if (!force && &data == data_) return;
    data_ = &data;
    isSelected_ = isSelected;
    callback_ = std::move(callback);
    DoInvalidate();
}

void BrekStoneListItem::DoInvalidate() {
    if (!data_ || !Session::getTeamInfo()) return;
    GUIHelper::setText(tmp_name, BrekStoneDescTool::BuildName(data_->id));
    EngineHelper::setActive(selected, isSelected_);
    materialWidget->Set(*data_);
    showLevel();
    const bool hasMaterial = mine().inventory.hasMaterial(static_cast<int32_t>(data_->materialType), 1);
    const bool isPerfect = mine().isBrekStonePerfect(*data_);
    // The last level goes before the material: a perfect stone keeps its colour even while more
    // material is in the inventory.
    panelImg->color = isPerfect ? perfect : hasMaterial ? canComp : defaultColor;
    PeriodLabels::show(period, remainTime, *data_, mine().getBrekStoneEndTime(data_->id));
}

// Rates are shown with all their places, so that levels differ.
static std::string amountText(const Amount& amount) {
    if (amount.type != Amount::Type::RATE) return MonsterDescTool::BuildAmount(amount);
    // A RATE is a fraction, so 0.0125 is shown as 1.25%.
    return format(" {0:F2}%", double{amount.val} * 100);
}

void BrekStoneListItem::showLevel() {
    int32_t level = 0;
    const bool isComplete = mine().getBrekStoneValue(data_->id, level);
    const BrekStoneBuff* const buff = isComplete ? data_->GetBuff(level) : nullptr;
    EngineHelper::setActive(abilityWidget, isComplete);
    EngineHelper::setActive(maxValue, isComplete && mine().isBrekStonePerfect(*data_));
    const auto levels = static_cast<float>(data_->buffs.size());
    // Levels count from 0, hence the + 1: level 2 of a stone with 5 buffs fills 3 / 5 of the bar,
    // and the last level fills it.
    GUIHelper::setValue(progress, buff ? static_cast<float>(level + 1) / levels : 0);
    if (!buff) return;
    MonsterDescTool::setAbilityIcon(abilIcon, buff->abilityType);
    GUIHelper::setText(buffValue, amountText(buff->amount));
}

} // namespace game
