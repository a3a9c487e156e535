/*
 * Lists the abilities that differ between two states of a character, and the battle power with its
 * change. Show closes what is still open, has changes compare the two states, and opens the popup
 * only if at least one ability differs. Colour and arrow then follow the sign of the change in
 * power.
 */
#include "client/widgets/popups/news/BattlePowerUpPopUp.h"

#include <cmath>

#include "battle/abilities/MonsterAbilityContext.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/AbilityElementWidget.h"
#include "data/abilities/AbilityIconTable.h"

namespace game {

AUTHORED(BattlePowerUpPopUp, TimedPopUp, rows<AbilityElementWidget>(abilityGrid), tmp_battlePower,
         tmp_battlePowerInc, up, down)

namespace {

struct PowerUpElem {
    const AbilityIconData* iconData;
    float before, after;
};

// Goes through the icon table, so an ability without a row there is left out even if it has
// changed. Losses are listed like gains.
std::vector<PowerUpElem> changes(const MonsterAbilityContext& before, const MonsterAbilityContext& after) {
    std::vector<PowerUpElem> found;
    for (const AbilityIconData* const each : Data::LoadedTable<AbilityIconTable>().GetAll()) {
        const PowerUpElem elem{each, before.getAbilityDisp(each->id), after.getAbilityDisp(each->id)};
        if (elem.before != elem.after) found.push_back(elem);
    }
    return found;
}

} // namespace

void BattlePowerUpPopUp::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { object()->setActive(false); });
}

void BattlePowerUpPopUp::Show(const MonsterAbilityContext& ctxBefore, const MonsterAbilityContext& ctxAfter) {
    // If nothing differs this time, the list from the last time must not stay open.
    if (isActive()) DoClose();
    SoundPlayer::PlaySfx("point_count");
    const auto powerUpElems = changes(ctxBefore, ctxAfter);
    if (powerUpElems.empty()) return;
    ShowForAWhile();
    abilityGrid->SetData<AbilityElementWidget>(
        powerUpElems, [](const PowerUpElem& elem, AbilityElementWidget& row) {
            row.Set(Session::raceType(), elem.iconData->id, elem.before, elem.after);
        });
    abilityGrid->setPos(0);

    // From 1200 to 1150 the change is -50: the texts get 1150 and 50, the second in downColor, and
    // only the down arrow shows. With no change neither arrow does.
    const int32_t power = ctxAfter.getBattlePower(), change = power - ctxBefore.getBattlePower();
    GUIHelper::setInt(tmp_battlePower, power, true);
    GUIHelper::setInt(tmp_battlePowerInc, std::abs(change), true);
    tmp_battlePowerInc->color = change > 0 ? AbilityElementWidget::upColor : AbilityElementWidget::downColor;
    up->setActive(change > 0);
    down->setActive(change < 0);
}

} // namespace game
