/*
 * Ties the stores of the game's contents to the life of one module. DoInit sets them up and
 * registers for errors of the path finder, and onDestroy takes that registration back. Login and
 * logout clear DataStore, with the team's id or with 0, and onFrame counts down to the next look
 * for mails.
 */
#include "client/GameContentsModule.h"

#include "client/app/reports/ErrorReportModule.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/field/loading/SceneLoader.h"
#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/DataStore.h"
#include "client/net/stores/PartyManager.h"
#include "client/news/AchievementManager.h"
#include "client/news/NotifierManager.h"
#include "client/news/events/EventDataManager.h"
#include "client/texts/ItemDescTool.h"
#include "data/field/FieldData.h"
#include "data/paths/PathFinder.h"
#include "engine/loop/FrameLoop.h"
#include "state/rewards/StoreRewardInfoCreator.h"

namespace game {

static const EventDataInfo* findEvent(EventDataType type, int32_t checkValue) {
    const EventDataManager* events = EventDataManager::Instance;
    // The manager is looked up at each call, since DoInit hands this function out before
    // EventDataManager has been added.
    return events ? events->getEventDataInfo(type, checkValue).get() : nullptr; // the list keeps it
}

// This may be called on any thread.
static void OnPathFindingError(const std::string& err, const std::string& args) {
    // Captures copies: the strings are references, and the posted call runs after this one may
    // have returned.
    FrameLoop::post([=] { ErrorReportModule::ReportAuto(err, args); });
}

Routine GameContentsModule::DoInit(TaskToken) {
    QuestManager::init();
    PartyManager::init();
    MailStock::init();
    AchievementManager::init();
    DataStore::init();
    AvatarManager::Init();
    // Without a client at this moment nobody follows the server's changes of field; this is not
    // tried again here.
    if (GameClient* const client = GameClient::Instance) SceneLoader::followServer(*client);
    StoreRewardInfoCreator::Init({}, findEvent);
    pathErrors_ = JPSPlus::PathFinder::AddErrorHandler(OnPathFindingError);
    co_return;
}

void GameContentsModule::OnBattleStageInit(const FieldData& fieldData) {
    DataStore::instance().sceneChangeCastleBattle(fieldData.type);
}

void GameContentsModule::OnLogIn(TeamInfo& teamInfo) {
    DataStore::Clear(teamInfo.Id());
    AvatarManager::OnLogIn();
    NotifierManager::CheckAll();
    ItemDescTool::raceType = teamInfo.raceType();
}

void GameContentsModule::onDestroy() {
    JPSPlus::PathFinder::RemoveErrorHandler(pathErrors_);
}

void GameContentsModule::OnLogOut() {
    DataStore::Clear(0);
}

void GameContentsModule::onFrame() {
    // The countdown stands still while there is no team.
    if (!Session::getTeamInfo()) return;
    refreshMailRemainTime_ -= FrameLoop::deltaTime();
    if (refreshMailRemainTime_ >= 0) return;
    // Starts a full period again and drops the overshoot: with 0.01 left, a frame of 0.03 seconds
    // gives -0.02, which is not carried over.
    resetMailRefreshTime();
    MailStock::waitServerNotify = false; // an answer that has not come by now never will
    MailStock::refreshMails(true);
}

} // namespace game
