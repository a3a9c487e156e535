/*
 * Handles what all quest dungeons share: the way in, failure by death, the result and the way out.
 * An errand to enter a dungeon calls GoToBattle, which asks the server for the battle. When the
 * result arrives, OnGameResult tells of a failure, takes the reward and starts setGameResult,
 * which stops everybody, waits and then takes a winner out or offers a loser the menu. The list
 * from whomToProtect serves both the check of deaths and the saving of ids for tools.
 */
#include "client/modes/dungeons/QuestDungeonSceneParam.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/params/DungeonKinds.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/quests/QuestFights.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/Refusals.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/texts/QuestDescTool.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Ask.h"
#include "client/ui/windows/IMainUI.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/QuestDungeonData.h"
#include "data/framework/Data.h"
#include "engine/templates/Authored.h"
#include "messages/dungeons/QuestDungeon.h"
#include "records/units/MonsterInfo.h"

namespace game {

using namespace NetMsg;

AUTHORED(QuestDungeonSceneParam, BattleSceneParam)

[[maybe_unused]] static const int listening =
    QuestBehaviour_EnterDungeon::begun.add(QuestDungeonSceneParam::GoToBattle);

// --- The way there and back ---

static QuestDungeon_StartBattle startOfQuest(const std::string& dungeonId, int32_t questId) {
    QuestDungeon_StartBattle request;
    request.dungeonId = dungeonId;
    request.questId = questId;
    return request;
}

// Ends the hero's errand when the server refuses or the dungeon id is unknown, but keeps it after
// a lost connection. There is nothing to do on success here.
void QuestDungeonSceneParam::GoToBattle(const std::string& dungeonId, int32_t questId) {
    // The errand is captured now, so a late answer gives up the one that asked and not another
    // that the hero has begun since.
    const auto giveUp = [errand = Ref(HeroController::getBehaviour())] { // else he waits before it for ever
        if (errand) errand->giveUp();
    };
    if (!Data::FieldTable()->Get(dungeonId)) {
        giveUp();
        return Toast::ShowMsg("invalid dungeonid " + dungeonId);
    }
    const auto entered = [](const QuestDungeon_StartBattle::Result&) {};
    const auto refused = [giveUp](const ReqError& error) {
        if (isRefused(error)) giveUp(); // else the line is lost: he tries again
    };
    ask(WindowManager::instance(), startOfQuest(dungeonId, questId), entered, refused);
}
Routine QuestDungeonSceneParam::initTest(std::string fieldId) {
    // Quest id 0 is sent because a test start belongs to no quest.
    co_await NetMsgExtension::RequestRoutine(startOfQuest(fieldId, 0), {});
}

void QuestDungeonSceneParam::LeaveQuestDungeon() {
    if (Monster* const hero = CurrentBattle::hero()) FieldBattleSceneParam::LeaveQuestDungeon("", *hero);
}

// --- Who falls ---

bool QuestDungeonSceneParam::isVip(const Monster& monster) const {
    const RaceType& race = monster.getInfo()->raceType;
    return std::ranges::any_of(whomToProtect(),
                               [&](const auto& vip) { return vip && vip->spawnPoint.race() == race; });
}

void QuestDungeonSceneParam::onMonsterDie(Monster& monster, uint64_t) {
    // Deaths of all others are ignored. Without a world proxy the hero can't be recognised, so
    // then only a protected unit counts.
    if (!isVip(monster) && (!worldProxy() || !worldProxy()->isHero(&monster))) return;
    Logger::Info(format("QuestDungeonBattleSceneParam.onMonsterDie {0}", monster.getUid()));
    // Stops the automatic quest before the window comes up, as the attempt is lost already.
    QuestManager::instance().DeactivateQuest();
    showDiePopUp(DeathPopUp::QuestDungeonDie, monster, "field_char_die", 2);
}

// --- The result ---

void QuestDungeonSceneParam::hearResult() {
    addMsgHandler<QuestDungeon_Result::Result>([this](const auto& result) { OnGameResult(result); });
}

void QuestDungeonSceneParam::OnGameResult(const NetMsg::DungeonResult& result) {
    const bool win = result.winTeamFlag == myTeamFlag();
    // Told first, before the reward is taken and the end begins.
    if (!win) tellFailure();
    takeReward(result.reward, result.rewardMailSent);
    C(setGameResult(win));
}

void QuestDungeonSceneParam::tellFailure() const {
    const int32_t questId = getParam<QuestDungeonBattleParam>()->questId;
    // The quest may be gone from the team's records by now. Then no toast appears, but the
    // QuestManager still hears of the failure below.
    if (const auto quest = Session::getTeamInfo()->quest.findQuest(questId)) {
        const Text reason = QuestDescTool::BuildTaskFailMsg(*quest);
        // A quest without a text of its own for failing gets the general one.
        Toast::ShowMsg(reason.empty() ? Toast::Key("questfailed.dungeonfailed") : ToastKey(reason));
    }
    QuestManager::instance().OnQuestDungeonFailed(questId);
    QuestManager::instance().DeactivateQuest();
}

// Opens the main menu, which the result has hidden and which has the exit. A player who has fallen has a
// window that asks him already.
static void offerExit() {
    const bool isAsked = IBattleUI::instance && IBattleUI::instance->isDeathShown();
    if (!isAsked && IMainUI::instance) IMainUI::instance->openMainMenu();
}

Routine QuestDungeonSceneParam::setGameResult(bool win) {
    // Entries can lack a view or a monster, so both are checked before the unit is stopped.
    for (const auto& [uid, view] : worldProxy()->combatants()) {
        if (view && view->monster()) view->monster()->stopAll();
    }
    // Leaves the last blows two seconds on the screen before the result covers them.
    co_await seconds(2);
    // The last argument is what follows the result: a winner leaves by himself, while a loser gets
    // the menu and chooses when to go.
    setResult(hero(), win, win ? LeaveQuestDungeon : offerExit);
}

// --- For tools ---

uint64_t QuestDungeonSceneParam::uidOf(FieldSettingSpawn& spawn, const std::string& label) {
    // The label is written into the spawn point and not just used once, so a later call builds the
    // uid from the same text. A text that is there already stays.
    if (spawn.spawnPoint.monsterUid.empty()) spawn.spawnPoint.monsterUid = label;
    return spawn.spawnPoint.GenUid();
}

void QuestDungeonSceneParam::saveVips(FieldData& data, bool areNumbered) const {
    auto& vipIds = dynamic_cast<QuestDungeonBase&>(data).vipIds;
    // Numbered saving starts from an empty list, so saving again doesn't pile up ids; the other
    // kind adds to what the field has.
    if (areNumbered) vipIds = std::vector<uint64_t>();
    int32_t number = 0;
    for (const auto& vip : whomToProtect()) {
        // The number goes up for empty refs too. With the second of three missing, the labels are
        // AIvip0 and AIvip2, so a label depends on the place in the list and not on who else is
        // set.
        const std::string label = areNumbered ? format("AIvip{0}", number++) : "AIvip";
        if (vip) vipIds.edit().push_back(uidOf(*vip, label));
    }
}

} // namespace game
