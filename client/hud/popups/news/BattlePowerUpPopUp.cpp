/*
 * Compares two states of the character and lists the abilities whose displayed values differ,
 * together with the new battle power. Show closes an earlier showing, collects the changes in the
 * order of AbilityIconTable and fills the grid and the labels from them.
 */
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
    if (isActive()) DoClose();
    SoundPlayer::PlaySfx("point_count");
    struct Change {
        const AbilityIconData* ability;
        float before, now;
    };
    std::vector<Change> changes;
    // Only abilities with an entry in this table are compared, so a change in another one brings
    // no row.
    for (const AbilityIconData* const each : Data::LoadedTable<AbilityIconTable>().GetAll()) {
        const float before = ctxBefore.getAbilityDisp(each->id), now = ctxAfter.getAbilityDisp(each->id);
        if (before != now) changes.push_back({each, before, now});
    }
    if (changes.empty()) return;
    ShowForAWhile();
    abilityGrid->SetData<AbilityElementWidget>(changes, [](const Change& change, AbilityElementWidget& row) {
        row.Set(Session::raceType(), change.ability->id, change.before, change.now);
    });
    // Back to the start of the list, as the player may have scrolled it during an earlier showing.
    abilityGrid->setPos(0);
    // From 1200 to 1150 the change is -50: the label shows 50 in downColor and down is on. With a
    // change of 0 neither up nor down is on.
    const int32_t power = ctxAfter.getBattlePower(), change = power - ctxBefore.getBattlePower();
    GUIHelper::setInt(tmp_battlePower, power, true);
    GUIHelper::setInt(tmp_battlePowerInc, std::abs(change), true);
    tmp_battlePowerInc->color = change > 0 ? AbilityElementWidget::upColor : AbilityElementWidget::downColor;
    up->setActive(change > 0);
    down->setActive(change < 0);
}

} // namespace game
