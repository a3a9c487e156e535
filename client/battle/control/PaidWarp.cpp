/*
 * Starts the change of field, then ends the active quest and, if there is a hero controller, the
 * hero's behaviour, so that neither sends him elsewhere.
 */
#include "client/battle/control/PaidWarp.h"

#include "client/battle/control/HeroController.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/ui/routines/GlobalRoutine.h"

namespace game {

void warpForPoints(const std::string& fieldId, const std::string& portalId) {
    GlobalRoutine::Get(FieldBattleSceneParam::GoToBattleCheck(fieldId, true, portalId));
    QuestManager::instance().DeactivateQuest();
    HeroController* const hero = HeroController::current();
    if (hero) hero->Behave(nullptr);
}

} // namespace game
