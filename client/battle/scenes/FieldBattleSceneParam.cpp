/*
 * Adds to the shared battle scene what only the open field does, and announces it through static
 * events. On init the session's team gets this field as its saved one, then listeners hear begun,
 * then a deep link may act. When the hero enters, the first main quest and a pending tutorial are
 * started. Death and revival get special treatment only if the monster is the hero.
 */
#include "client/battle/scenes/FieldBattleSceneParam.h"

#include "battle/monsters/Monster.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/widgets/links/DeepLinkModule.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/field/FieldData.h"
#include "engine/templates/Authored.h"
#include "messages/travel/Warps.h"

namespace game {

AUTHORED(FieldBattleSceneParam, BattleSceneParam, pkMode, tutorial)

constinit Event<const FieldBattleSceneParam&> FieldBattleSceneParam::begun;
constinit Event<FieldBattleSceneParam&> FieldBattleSceneParam::tutorialWanted;
constinit Event<bool> FieldBattleSceneParam::revived;

void FieldBattleSceneParam::save(FieldData& data) const {
    BattleSceneParam::save(data);
    data.SetPkMode(pkMode);
}

Routine FieldBattleSceneParam::initTest(std::string fieldId) {
    NetMsg::WarpToField request;
    request.fieldId = fieldId;
    co_await NetMsgExtension::RequestRoutine<NetMsg::WarpToField>(request, {});
}

void FieldBattleSceneParam::doInit() {
    const FieldData* const field = fieldData();
    // Stored before begun fires, so listeners already find the new field in the session. Without a
    // team or field data the step is skipped, and begun still fires.
    if (TeamInfo* const team = Session::getTeamInfo(); team && field) team->team.savedFieldId = field->id;
    begun(*this);
    DeepLinkModule::actionDeepLink();
}

void FieldBattleSceneParam::onMonsterDie(Monster& monster, uint64_t) {
    if (!worldProxy() || !worldProxy()->isHero(&monster)) return;
    Logger::Info(format("FieldBattleSceneParam.onMonsterDie {0}", monster.getUid()));
    QuestManager::instance().DeactivateQuest();
    showDiePopUp(DeathPopUp::DieHelp, monster, "field_char_die", 2);
}

void FieldBattleSceneParam::onMonsterRevive(Monster& monster) {
    // Listeners hear of the hero's revival before the base class handles it; the base call runs
    // for other monsters too.
    if (worldProxy() && worldProxy()->isHero(&monster)) revived(moveToRecommendedFieldAfterRevive);
    BattleSceneParam::onMonsterRevive(monster);
}

// The story begins by itself.
void FieldBattleSceneParam::onHeroEntered(Entity& entity) {
    BattleSceneParam::onHeroEntered(entity);
    const TeamInfo* const team = Session::getTeamInfo();
    if (team && team->quest.mainQuestId() == 1)
        QuestManager::instance().activateQuest(team->quest.mainQuest(), false);
    if (tutorial != TutorialInfoType::None) tutorialWanted(*this);
}

} // namespace game
