/*
 * Plays the opening of a battle between sides and brings a player back to the field. doPrepareArea
 * goes through the places twice, first to let the units vanish and then to set them down, and
 * pauses before each pass.
 */
#include "client/battle/scenes/TeamBattleSceneParam.h"

#include "battle/monsters/Monster.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/EffectTable.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"

namespace game {

constexpr float fadeSeconds = 1, pauseSeconds = 1;

static void arrive(Combatant& combatant, const PosRot& place) {
    // The simulation's unit is moved along with its view, or the two would stand apart.
    if (Monster* const monster = combatant.monster()) monster->setPos(place.pos);
    combatant.setRot(place.rot);
    combatant.setPos(place.pos);
    combatant.appear();
    if (combatant.character()) combatant.character()->StartSequence("idle", 30);
    combatant.SpawnEffect(EtcEffId::appearpc);
}

Routine TeamBattleSceneParam::doPrepareArea(int32_t, NetMsg::AreaPreparedNotify notify) {
    const auto& places = notify.positions;
    // Spreads each pass over about one second: 4 places give waits of 0.25 s.
    const float interval = places.empty() ? 0 : fadeSeconds / static_cast<float>(places.size());
    co_await seconds(pauseSeconds);
    for (const auto& place : places) {
        if (Combatant* const view = place ? worldProxy()->findCombatant(place->monsterUid) : nullptr) {
            view->SpawnEffect(EtcEffId::disappear);
            view->disappear(interval);
        }
        co_await seconds(interval);
    }
    co_await seconds(pauseSeconds);
    for (const auto& place : places) {
        // Looked up again, since a unit may have gone during the waits. An entry without a unit
        // still takes its interval.
        if (Combatant* const view = place ? worldProxy()->findCombatant(place->monsterUid) : nullptr) {
            arrive(*view, place->pos);
            onArrived(*view);
        }
        co_await seconds(interval);
    }
}

Routine TeamBattleSceneParam::returnToField(std::function<void()> postloadCallback) {
    for (;;) {
        co_await seconds(10);
        // Each try has its own flag, which the callback shares, so an earlier refusal cannot count
        // for a later try.
        const auto isRefused = std::make_shared<bool>(false);
        FieldBattleSceneParam::GoBackToField(postloadCallback, [=] { *isRefused = true; });
        co_await until([=] { return *isRefused; });
    }
}

} // namespace game
