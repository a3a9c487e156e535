/*
 * Draws health and shields as sliders that fill to running sums, in one of two modes. Set reads
 * the amounts from the monster and leaves early if nothing differs from what is drawn. In rate
 * mode the amounts are shares of the whole; in value mode layOut first divides the maximum into
 * several bars, and setSub_ValueMode shows the one that the health has reached. Both end in stack,
 * which sets the four sliders.
 */
#include "client/battle/huds/HPBarWidget.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/math/ToInteger.h"
#include "data/abilities/BaseAbilityClassType.h"
#include "data/characters/ChrData.h"
#include "engine/templates/Authored.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(HPBarWidget, Component, optional(bgGage), physical, magical, none, hp, optional(hpText),
         useValueMode, hpBarResList)

void HPBarWidget::onCreate() {
    if (bgGage) bgGage->object()->setActive(false);
}

void HPBarWidget::Set(const Monster* monster) {
    // Without a living unit in the world the panel keeps what it drew last.
    if (!monster || monster->IsRemovedFromWorld()) return;
    Amounts now;
    if (useValueMode) {
        monster->getCurHpValue(now.hp, now.none, now.magical, now.physical);
    } else {
        monster->getCurHpRatio(now.hp, now.none, now.magical, now.physical);
    }
    // Another number of bars forces a new drawing even when the amounts are the same. The maximum
    // is compared too, since hpText shows it.
    const bool hasOtherBars = useValueMode && layOut(*monster);
    if (!hasOtherBars && now == drawn_ && monster->getMaxHp() == maxHp_) return;
    drawn_ = now;
    maxHp_ = monster->getMaxHp();
    if (useValueMode) {
        setSub_ValueMode(now);
    } else {
        setSub_RateMode(now);
    }
    if (hpText)
        GUIHelper::setRate(hpText, toInteger<int64_t>(monster->getCurHp()), toInteger<int64_t>(maxHp_));
}

// Each slider fills from the start to the end of its own part, so a longer one must lie behind the
// shorter ones. With hp 50, none 20 and magical 10 of 100 they stand at 0.5, 0.7 and 0.8. The
// whole must not be zero.
void HPBarWidget::stack(const Amounts& parts, float whole) {
    none->object()->setActive(parts.none > 0);
    magical->object()->setActive(parts.magical > 0);
    physical->object()->setActive(parts.physical > 0);
    hp->setQuietly(parts.hp / whole);
    none->setQuietly((parts.hp + parts.none) / whole);
    magical->setQuietly((parts.hp + parts.none + parts.magical) / whole);
    physical->setQuietly((parts.hp + parts.none + parts.magical + parts.physical) / whole);
}

// Shields may lift the sum over 1, and then all parts shrink to fit: hp 0.9 with none 0.3 gives
// 0.75 and 1. Below 1 the rest stays empty.
void HPBarWidget::setSub_RateMode(Amounts rates) {
    stack(rates, std::max(rates.hp + rates.none + rates.magical + rates.physical, 1.0f));
}

// --- Several bars ---

int32_t HPBarWidget::getBossGaugeCount(BaseAbilityClassType classType) {
    using enum BaseAbilityClassType;
    // Relies on the order of the enum: the classes of each rank must lie between its archer and
    // its healer. A class outside these ranges gets 3 bars.
    const auto isWithin = [classType](auto first, auto last) {
        return classType >= first && classType <= last;
    };
    return isWithin(MiniBoss_Archer, MiniBoss_Healer) ? 4
           : isWithin(Boss_Archer, Boss_Healer)       ? 6
           : isWithin(BigBoss_Archer, BigBoss_Healer) ? 9
                                                      : 3;
}

bool HPBarWidget::layOut(const Monster& monster) {
    const MonsterInfo& info = *monster.getInfo();
    const ChrData* const row = info.data();
    // A class in the info of the monster goes before the one in its row; the row counts only if
    // the info says None.
    const int32_t count = getBossGaugeCount(
        info.classType == BaseAbilityClassType::None && row ? row->classType : info.classType);
    if (monster.getMaxHp() == maxMonsterHp_ && count == maxGaugeCount_) return false;
    maxMonsterHp_ = monster.getMaxHp();
    maxGaugeCount_ = count;
    hpPerGauge_ = maxMonsterHp_ / static_cast<float>(maxGaugeCount_);
    hp->object()->setActive(true);
    // No bar is -1, so setSub_ValueMode is sure to set the look of the front bar again.
    curHpGauge_ = -1;
    return true;
}

void HPBarWidget::setSub_ValueMode(const Amounts& values) {
    // With fewer looks than bars, or no health per bar, the sliders stay as they were.
    if (std::ssize(hpBarResList) < maxGaugeCount_ || hpPerGauge_ <= 0) return;
    // 1000 health in 4 bars is 250 each: at 600 this is bar 2, with 100 of 250 left in it. Full
    // health divides to 4, and the clamp makes it bar 3, drawn full.
    const int32_t gauge = std::clamp(toInteger<int32_t>(values.hp / hpPerGauge_), 0, maxGaugeCount_ - 1);
    if (bgGage) {
        bgGage->object()->setActive(gauge > 0);
        if (gauge > 0) bgGage->style = hpBarResList[static_cast<std::size_t>(gauge) - 1];
    }
    if (gauge != std::exchange(curHpGauge_, gauge) && hp->fill) {
        hp->fill->object()->need<Image>().style = hpBarResList[static_cast<std::size_t>(gauge)];
    }
    const float shields = values.none + values.magical + values.physical;
    // Shields widen the whole instead of being cut off: 100 left in a bar of 250 with shields of
    // 50 fills 100 / 300.
    const float rest = values.hp - hpPerGauge_ * static_cast<float>(gauge);
    stack({rest, values.none, values.magical, values.physical}, hpPerGauge_ + shields);
}

} // namespace game
