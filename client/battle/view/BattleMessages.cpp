// What the server's messages do to the views, the interface and the character, once the simulation has
// followed them.
#include "battle/monsters/Monster.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/BattleController.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/session/Session.h"
#include "messages/battle/Deaths.h"
#include "messages/inventory/RefreshInfo.h"
#include "messages/skills/SkillRuns.h"
#include "state/rewards/RewardInfo.h"

namespace game {

using namespace NetMsg;

void BattleController::initNetMsgHandlers() {
    netMsgDispatcher_.SetHandler<RefreshInfo>([this](const RefreshInfo& message) {
        Monster* const monster = findMonster(message.uid);
        if (!monster) return;
        if (Combatant* const view = worldProxy_->findCombatant(*monster))
            view->init(*monster, view->isMyTeam());
        if (worldProxy_->isHero(message.uid) && IBattleUI::instance) IBattleUI::instance->setHero(*monster);
    });
    netMsgDispatcher_.SetHandler<MonsterDieNotify>([this](const MonsterDieNotify& message) {
        Monster* const dead = findMonster(message.deadMonsterUid);
        if (dead) sceneParam->onMonsterDie(*dead, message.killerMonsterUid);
    });
    on<Revive::EndNotify>(
        [this](Monster& monster, const Revive::EndNotify&) { sceneParam->onMonsterRevive(monster); });
    netMsgDispatcher_.SetHandler<RewardNotify>([this](const RewardNotify& message) {
        if (!message.reward) return;
        if (Session::HasInstance()) Session::instance()->applyReward(message.reward.get());
        if (worldProxy_) worldProxy_->onRewardDrop(*message.reward, message.deadMonsterUid, false);
    });
    on<MonsterLevelUpNotify>([this](Monster& monster, const MonsterLevelUpNotify& message) {
        worldProxy_->onMonsterLevelUp(monster);
        if (worldProxy_->isHero(monster.getUid())) Session::getTeamInfo()->team.level = message.level;
    });
}

} // namespace game
