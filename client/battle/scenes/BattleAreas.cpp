// A dungeon is fought in areas, one after the other. The server leads through them, and waits for each
// player: it prepares an area, he says when he is ready; it starts it, and ends it when it is won or lost.
#include <algorithm>

#include "battle/actions/WarpAction.h"
#include "battle/monsters/Monster.h"
#include "battle/params/DungeonBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/app/sound/Soundtrack.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/huds/HUDVisibleManager.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/IMainUI.h"
#include "client/widgets/popups/ReadyStart.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/field/FieldData.h"
#include "data/quests/QuestData.h"
#include "records/units/MonsterInfo.h"

namespace game {

using namespace NetMsg;

// Tells the player from time to time that the others are still loading: nothing happens until they are ready.
static Routine tellOfOthers(std::shared_ptr<const bool> isPrepared) {
    // The wait comes before the check, so the first hint shows after four seconds at the earliest,
    // and none shows if the area is prepared by then.
    for (;;) {
        co_await seconds(4);
        if (*isPrepared) co_return;
        Toast::ShowMsg(hint("battle.awaitsothers"));
    }
}

void BattleSceneParam::hearOfAreas() {
    // Shared by the handler and the routine, so it lives as long as either of them. It is not set
    // back to false, so the hints belong to the wait for the first area alone.
    const auto isPrepared = std::make_shared<bool>(false);
    addMsgHandler<AreaPreparedNotify>([this, isPrepared](const auto& notify) {
        *isPrepared = true;
        OnAreaPrepared(notify);
    });
    if (dynamic_cast<DungeonBattleParam*>(battleParam())) C(tellOfOthers(isPrepared));
    addMsgHandler<AreaStartedNotify>([this](const auto& notify) { OnAreaStarted(notify); });
    addMsgHandler<AreaEndedNotify>([this](const auto& notify) { C(endArea(notify, true)); });
}

// --- Waves, as players see areas ---

void BattleSceneParam::SetWave(int32_t area) {
    if (DungeonUI* const ui = getUI()) ui->SetWave(getCurWaveNum(area), getTotalWaveNum(area));
}
int32_t BattleSceneParam::getTotalWaveNum(int32_t) const {
    return fieldData()->areaNum();
}
int32_t BattleSceneParam::getCurWaveNum(int32_t area) const {
    const auto& areas = fieldData()->areas;
    // Waves count from 1, starting at the number of the field's first area. If that is 3, area 4
    // gives 4 + 1 - 3 = wave 2. A field without areas gives area + 1.
    return area + 1 - (areas.empty() ? 0 : areas[0]->area);
}

// --- Prepared ---

void BattleSceneParam::OnAreaPrepared(const AreaPreparedNotify& notify) {
    // Written before prepareArea starts, because that routine compares its own area with curArea
    // once its dialogue is over.
    if (auto* const param = dynamic_cast<DungeonBattleParam*>(battleParam())) param->curArea = notify.area;
    if (notify.needPause) {
        for (Entity& entity : simul_->world().getEntities()) {
            if (Monster* const unit = entity.asMonster())
                unit->warpAction->stop(); // a leap ends with the area
            entity.onAreaPrepared();
        }
        simul_->pause(-1);
    }
    if (DungeonUI* const ui = getUI()) ui->StartGame();
    C(prepareArea(notify));
}

// The notice is taken by value: the routine goes on after the handler has returned, when a
// reference to the message could be dangling.
Routine BattleSceneParam::prepareArea(AreaPreparedNotify notify) {
    const int32_t area = notify.area;
    Logger::Info(format("prepareArea {0}", area));
    SetWave(area);
    co_await doPrepareArea(area, notify);
    if (fieldData()->type != BattleType::TutorialDungeon) Soundtrack::PlaySoundTrack(*fieldData());
    Logger::Info(format("doPrepareArea ended {0}", area));
    const AreaData* const data = fieldData()->getAreaData(area);
    if (data && !data->predialog.empty()) {
        Logger::Info(format("doPrepareArea play dialog {0}", data->predialog.get()));
        // The area is marked before the dialogue plays, so a second notice for it skips the talk
        // but still gets to the request below. start() clears these marks.
        if (addOnce(predlgProcessed_, area)) co_await playDialog(data->predialog, true);
    }
    const auto* const param = dynamic_cast<const DungeonBattleParam*>(battleParam());
    // A newer notice may have come during the dialogue. If this routine is for area 1 and curArea
    // is 2 by now, it sends nothing, and the routine started for area 2 sends the request when it
    // gets here.
    if (param && param->curArea != area) co_return; // he is not ready for the next one yet
    Logger::Info("doPrepareArea send StartArea ");
    NetMsgExtension::Request(NetMsg::StartArea());
}

Routine BattleSceneParam::doPrepareArea(int32_t area, AreaPreparedNotify notify) {
    // An empty place, or one whose monster is not in this world, is passed over. The others are
    // moved twice, once in the simulation and once in the view, so that both stand at the same
    // spot with the same rotation.
    for (const auto& place : notify.positions) {
        Monster* const monster = place ? simul_->world().findMonster(place->monsterUid) : nullptr;
        if (!monster) continue;
        const PosRot& pos = place->pos;
        monster->setPos(pos.pos);
        monster->setRot(pos.rot);
        monster->stopMove(pos.pos);
        monster->unselectSkill();
        if (Combatant* const view = worldProxy()->findCombatant(*monster)) {
            view->setPos(pos.pos);
            view->setRot(pos.rot);
        }
    }
    SetWave(area);
    co_await nextFrame();
}

// --- Started ---

void BattleSceneParam::OnAreaStarted(const AreaStartedNotify& notify) {
    if (auto* const param = dynamic_cast<DungeonBattleParam*>(battleParam())) {
        param->curArea = notify.area;
        // endArea reads this tick before and after its dialogue to notice that another area has
        // started meanwhile.
        param->areaStartedTick = notify.startTick;
    }
    // With -1 there is no tick to wait for, and the pause is left as it is.
    if (notify.startTick != -1) simul_->pauseUntil(notify.startTick);
    C(startArea(notify));
}

Routine BattleSceneParam::startArea(AreaStartedNotify notify) {
    Logger::Info(format("startArea {0}", notify.area));
    simul_->world().startArea(notify.area);
    co_await doStartArea(notify.area, notify);
}

Routine BattleSceneParam::doStartArea(int32_t area, AreaStartedNotify notify) {
    // Area 0 alone gets the pop-up, so it does not come back with later waves.
    if (area == 0 && battleParam()->showReadyStartEffect()) showReadyStart(notify.startTick);
    co_await nextFrame();
    for (const auto& [uid, view] : worldProxy()->combatants()) {
        CombatantHud* const hud = view ? view->hud() : nullptr;
        if (!hud) continue;
        hud->OnVisibleUpdated(); // unless its place is off the screen
        if (HUDVisibleManager::Instance) HUDVisibleManager::Instance->subscribe(hud);
    }
    const AreaData* const data = fieldData()->getAreaData(area);
    // Waiting here means that startArea, too, lasts until the area's tasks are done. An area
    // without tasks does not send EndAreaRequest from here.
    if (data && !data->tasks.empty()) co_await processCustomTasks(area);
}

void BattleSceneParam::showReadyStart(int64_t startTick) const {
    ReadyStart* const popUp = IBattleUI::instance ? IBattleUI::instance->readyStart() : nullptr;
    if (popUp) popUp->Show(*simul_, startTick);
}

// --- Its tasks, if it has any, are a quest that lasts as long as the area ---

Routine BattleSceneParam::processCustomTasks(int32_t area) {
    struct Made {
        QuestData quest;
        QuestInfo info;
    };
    // Quest and info share one allocation, because the info is built from the quest and both must
    // last equally long.
    const auto made = std::make_shared<Made>();
    made->quest.id = QuestInfo::customTaskQuestId;
    made->quest.category = QuestCategory::BattleStage;
    for (const auto& task : fieldData()->getAreaData(area)->tasks) made->quest.tasks.push_back(*task);
    made->info = QuestInfo(made->quest);
    // This pointer leads to the info but owns the whole Made. As long as the team's quest list
    // holds it, the QuestData beside it is not freed either.
    const std::shared_ptr<QuestInfo> quest(made, &made->info); // the row lives as long

    // Custom quests of all areas have the same id. One left over from an earlier area would still
    // be found by that id when the new one is gone, and the wait below would not end.
    removeCustomTasks();
    // After a lost line he is another one, without this quest: that does not end the area.
    const std::shared_ptr<const TeamInfo> team = Session::instance()->teamInfo;
    Session::getTeamInfo()->quest.quests.push_back(quest);
    QuestManager::instance().activateQuest(quest, false);
    // The quest counts as done once it is no longer in this team's list. The lambda holds the team
    // by shared pointer, so the list stays valid even if the session gets another team.
    co_await until([team] { return !team->quest.findQuest(QuestInfo::customTaskQuestId); });
    EndAreaRequest request;
    request.area = area;
    NetMsgExtension::Request(request);
}

void BattleSceneParam::removeCustomTasks() {
    TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    const auto isCustom = [](const auto& quest) { return quest->questId == QuestInfo::customTaskQuestId; };
    std::erase_if(team->quest.quests, isCustom);
}

// --- Ended ---

static int64_t lastStart(const BattleParam* param) {
    const auto* const dungeon = dynamic_cast<const DungeonBattleParam*>(param);
    // Battles that are no dungeon give 0 at both readings in endArea, so they are never taken for
    // having moved on.
    return dungeon ? dungeon->areaStartedTick : 0;
}

Routine BattleSceneParam::endArea(AreaEndedNotify notify, bool fromServer) {
    const AreaData* const data = fieldData()->getAreaData(notify.area);
    // Remembered before the dialogue, which may take long. If it is 500 here and 900 afterwards,
    // the next area has started, and stopping its units now would disturb a running fight.
    const int64_t start = lastStart(battleParam());
    // Words after an area are for the winning side. The server's notice and doSetResult can both
    // lead here for the same area, and addOnce keeps the dialogue from playing twice.
    if (data && notify.winTeamFlag == myTeamFlag() && !data->postdialog.empty()) {
        Logger::Info(format("endArea play dialog {0}", data->postdialog.get()));
        if (addOnce(postdlgProcessed_, notify.area)) co_await playDialog(data->postdialog, true);
    }
    if (lastStart(battleParam()) != start) co_return; // the others fight in the next one by now
    const uint64_t myTeamId = worldProxy()->myTeamId;
    for (const auto& [uid, view] : worldProxy()->combatants()) {
        Monster* const monster = view ? view->monster() : nullptr;
        if (!monster) continue;
        const uint64_t teamId = monster->getInfo()->teamId;
        // Bars are hidden for enemies alone: a team id of 0 or the player's own keeps its bar. The
        // stop below applies to all monsters that have a view.
        if (view->hud() && teamId != 0 && teamId != myTeamId) view->hud()->object()->setActive(false);
        monster->stopAll();
    }
    co_await doEndArea(notify.area, notify, fromServer);
}

Routine BattleSceneParam::doEndArea(int32_t, AreaEndedNotify, bool) {
    co_await nextFrame();
}

// --- What is said before and after it ---

bool BattleSceneParam::addOnce(std::vector<int32_t>& areas, int32_t area) {
    if (std::ranges::count(areas, area)) return false;
    areas.push_back(area);
    return true;
}

Routine BattleSceneParam::playDialog(std::string dialog, bool onlyInMain) {
    if (!IMainUI::instance) co_return;
    // The callback holds its own share of the flag, so it may still be called after this routine
    // has been stopped.
    const auto hasEnded = std::make_shared<bool>(false);
    const auto ended = [hasEnded] { *hasEnded = true; };
    IMainUI::instance->playDialog({std::move(dialog)}, ended, onlyInMain);
    // Without the second condition the routine could wait forever when the main interface goes
    // away before the dialogue reports its end.
    co_await until([hasEnded] { return *hasEnded || !IMainUI::instance; });
}

} // namespace game
