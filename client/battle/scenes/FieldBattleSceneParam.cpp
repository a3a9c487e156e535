#include "client/battle/scenes/FieldBattleSceneParam.h"

#include "battle/monsters/Monster.h"
#include "client/app/loading/LoadingUI.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/view/WorldProxy.h"
#include "client/hud/MainUI.h"
#include "client/hud/guides/GameGuideMgr.h"
#include "client/hud/notices/NoticeEventWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/ui/windows/Attention.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/field/FieldData.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"
#include "messages/travel/Warps.h"

namespace game {

AUTHORED(FieldBattleSceneParam, BattleSceneParam, pkMode, tutorial)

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
    TutorialMgr::ableCheckTutorialType();
    NoticeEventWindow::showFirstNotice();
    if (GameGuideMgr::Instance) GameGuideMgr::Instance->judgeGameGuide_Field(battleParam());
}

void FieldBattleSceneParam::onMonsterDie(Monster& monster, uint64_t) {
    if (!worldProxy() || !worldProxy()->isHero(&monster)) return;
    Logger::Info(format("FieldBattleSceneParam.onMonsterDie {0}", monster.getUid()));
    QuestManager::instance().DeactivateQuest();
    showDiePopUp(DeathPopUp::DieHelp, monster, "field_char_die", 2);
}

void FieldBattleSceneParam::onMonsterRevive(Monster& monster) {
    if (worldProxy() && worldProxy()->isHero(&monster))
        TutorialMgr::onRevived(moveToRecommendedFieldAfterRevive);
    BattleSceneParam::onMonsterRevive(monster);
}

// The story begins by itself.
void FieldBattleSceneParam::onHeroEntered(Entity& entity) {
    BattleSceneParam::onHeroEntered(entity);
    const TeamInfo* const team = Session::getTeamInfo();
    if (team && team->quest.mainQuestId() == 1)
        QuestManager::instance().activateQuest(team->quest.mainQuest(), false);
    if (tutorial != TutorialInfoType::None) Component::start(showTutorial());
}

// Behind what the operators have to say.
Routine FieldBattleSceneParam::showTutorial() const {
    co_await until([] {
        return !Scenes::find<LoadingUI>() && MainUI::instance && MainUI::instance->isIdle() &&
               !NoticeEventWindow::isFirstComing() && !Attention::isAsked();
    });
    TutorialMgr::ShowTutorial(MainUI::instance->mainMenuWindow()->object(), tutorial);
}

} // namespace game
