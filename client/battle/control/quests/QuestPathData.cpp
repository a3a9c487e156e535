/*
 * Puts the active quest's destination before the path of the field: the hero's running behaviour
 * is asked first, and the wrapped path answers when it knows no place.
 */
#include "client/battle/control/quests/QuestPathData.h"

#include "client/battle/control/HeroController.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/view/Combatant.h"
#include "client/net/session/CurrentBattle.h"

namespace game {

void QuestPathData::showTo(Combatant& hero) {
    auto shown = hero.pathData();
    // Wrapping a second time would make the quest's own path pass for the field's.
    if (dynamic_cast<const QuestPathData*>(shown.get())) return;
    hero.SetPathData(std::make_shared<QuestPathData>(std::move(shown)));
}

std::optional<Vector3> QuestPathData::GetNextPosition(const Vector3& playerPos) const {
    const Monster* const hero = CurrentBattle::hero();
    HeroBehaviour* const behaviour =
        QuestManager::instance().activeQuest() ? HeroController::getBehaviour() : nullptr;
    if (const auto place = hero && behaviour ? behaviour->wayTo(*hero) : std::nullopt) return place;
    return ofField_ ? ofField_->GetNextPosition(playerPos) : std::nullopt;
}

} // namespace game
