#include "client/hud/popups/news/BattlePowerUpPopUp.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/abilities/MonsterAbilityContext.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/AbilityElementWidget.h"
#include "data/abilities/AbilityIconTable.h"

namespace game {

AUTHORED(BattlePowerUpPopUp, TimedPopUp, rows<AbilityElementWidget>(abilityGrid), tmp_battlePower,
         tmp_battlePowerInc, up, down)

void BattlePowerUpPopUp::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { object()->setActive(false); });
}

void BattlePowerUpPopUp::Show(const MonsterAbilityContext& ctxBefore, const MonsterAbilityContext& ctxAfter) {
    const auto unseen = isComing() ? std::exchange(changes_, {}) : std::vector<Change>();
    if (unseen.empty()) powerBefore_ = ctxBefore.getBattlePower();
    power_ = ctxAfter.getBattlePower();
    if (isActive() || isComing()) DoClose();
    SoundPlayer::PlaySfx("point_count");
    changes_.clear();
    for (const AbilityIconData* const each : Data::LoadedTable<AbilityIconTable>().GetAll()) {
        const auto earlier = std::ranges::find(unseen, each, &Change::ability);
        const float before = earlier == unseen.end() ? ctxBefore.getAbilityDisp(each->id) : earlier->before;
        const float now = ctxAfter.getAbilityDisp(each->id);
        if (before != now) changes_.push_back({each, before, now});
    }
    if (!changes_.empty()) ShowForAWhile([this] { fill(); });
}

void BattlePowerUpPopUp::fill() {
    abilityGrid->SetData<AbilityElementWidget>(changes_, [](const Change& change, AbilityElementWidget& row) {
        row.Set(Session::raceType(), change.ability->id, change.before, change.now);
    });
    abilityGrid->setPos(0);
    const int32_t change = power_ - powerBefore_;
    GUIHelper::setInt(tmp_battlePower, power_, true);
    GUIHelper::setInt(tmp_battlePowerInc, std::abs(change), true);
    tmp_battlePowerInc->color = change > 0 ? AbilityElementWidget::upColor : AbilityElementWidget::downColor;
    up->setActive(change > 0);
    down->setActive(change < 0);
}

} // namespace game
