/*
 * Puts the hero to work on tasks that lead to a fight: hunting in the field, and entering,
 * clearing or choosing a dungeon. QuestBehaviour calls in here in its own order: first for the
 * place, then onStart, then onAction step by step. Hunting picks targets by itself, clearing
 * passes the work on to the scene of the running battle, and the other two raise an event or open
 * something in the UI for the player. Kills are not counted here; the hunt goes on until the
 * quest's state says it is completed.
 */
#include "client/battle/control/quests/QuestFights.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/BattleController.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/net/session/Session.h"
#include "client/news/GameGuides.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/IMainUI.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "data/quests/QuestTask.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

// --- QuestBehaviour_HuntMonster ---

static bool isOneOf(const List<RaceType>& races, const RaceType& race) {
    return std::ranges::find(races, race) != races.end();
}

Monster* QuestBehaviour_HuntMonster::findTarget(Monster& monster, const List<RaceType>& raceTypes) {
    // A monster with a sight of 0 looks for no enemy at all.
    return monster.getSight() == 0 ? nullptr : monster.findNearestEnemy(raceTypes);
}

// The player himself fights the bosses of the field.
QuestBehaviour::GetQuestPositionResult QuestBehaviour_HuntMonster::getQuestPosition(Monster& hero,
                                                                                    Vector3& pos,
                                                                                    float& dist) {
    const FieldData& field = hero.world.fieldData;
    const auto& races = task().raceTypes;
    // One boss among the task's races is enough to leave the whole task to the player: no spawn is
    // looked up, and the result is Failed.
    const bool isBoss = std::ranges::any_of(field.fieldBosses,
                                            [&](const auto& boss) { return isOneOf(races, boss->race()); });
    if (isBoss) GameGuides::met(GameGuideType::FieldBoss, true);
    const SpawnPointData* const spawn =
        isBoss ? nullptr : field.getNearestMonster(hero.getPos(), std::span(races.begin(), races.end()));
    // No spawn for these races, or one without a position, fails as well, since there is nowhere
    // to send the hero.
    if (!spawn || !spawn->pos.present()) return GetQuestPositionResult::Failed;
    pos = spawn->pos->ToVector3();
    dist = Data::BattleParameter()->HuntQuestDist;
    return GetQuestPositionResult::PositionSet;
}

void QuestBehaviour_HuntMonster::onStart(Monster& hero, SkillUseHandler&) {
    for (const NpcPointData* const area : hero.world.fieldData.findNpcs(NpcType::MonsterSpawnArea)) {
        // The first area that fits is kept. If none does, the hero stays where he is whenever no
        // target is in reach.
        if (!spawnArea_ && isOneOf(task().raceTypes, area->race)) spawnArea_ = area;
    }
}

HeroBehaviour::Status QuestBehaviour_HuntMonster::onAction(Monster& hero, SkillUseHandler& useHandler,
                                                           bool isIdle) {
    // The present target is fought to the end before another is sought.
    if (hero.mainTarget()) return Status::Processing;
    if (Monster* const target = findTarget(hero, task().raceTypes)) {
        useHandler.SetMainTarget(hero, target);
    } else if (isIdle && spawnArea_ && MathHelper::IsFarFrom(hero.getPos(), spawnArea_->pos, 2)) {
        // He is sent back from more than 2 away but walks up to 1. The gap keeps him from being
        // sent again for a small step: at 1.5 he just stays.
        useHandler.moveTo(hero, spawnArea_->pos, 1, false);
    }
    return Status::Processing;
}

// --- QuestBehaviour_EnterDungeon ---

constinit Event<const std::string&, int32_t> QuestBehaviour_EnterDungeon::begun;

void QuestBehaviour_EnterDungeon::onStart(Monster&, SkillUseHandler&) {
    // The hero does nothing himself here. Whoever listens to the event gets the dungeon and the
    // quest, and onAction waits until he is there.
    begun(task().dungeonId, quest().questId);
}
HeroBehaviour::Status QuestBehaviour_EnterDungeon::onAction(Monster& hero, SkillUseHandler&, bool isIdle) {
    const bool isThere = hero.world.fieldData.id == task().dungeonId;
    // Being in the dungeon is not enough; he must be idle there too.
    return isIdle && isThere ? Status::Completed : Status::Processing;
}

// --- QuestBehaviour_ClearDungeon ---

static BattleSceneParam* scene() {
    // Asked for anew on each use and not kept, as there may be no battle controller at the time.
    // The callers take null as nothing to do.
    return BattleController::instance() ? BattleController::instance()->sceneParam.get() : nullptr;
}

QuestBehaviour::GetQuestPositionResult QuestBehaviour_ClearDungeon::getQuestPosition(Monster& hero,
                                                                                     Vector3& pos,
                                                                                     float& dist) {
    const FieldData& field = hero.world.fieldData;
    // In the open field the way leads to the task's NPC, as for other quests. The rest is for a
    // hero who is already inside.
    if (field.isField()) return QuestBehaviour::getQuestPosition(hero, pos, dist);
    // A task that names no dungeon accepts whichever he is in.
    const bool isOther = !task().dungeonId.empty() && field.id != task().dungeonId;
    if (isOther) return GetQuestPositionResult::Failed;
    const Monster* const enemy = hero.world.monsterList().getNearestEnemy(hero, -1, {});
    const float sight = hero.getSight();
    // With no enemy left, or one already in sight, there is no need to walk and the work can
    // begin.
    if (!enemy || !MathHelper::IsFarFrom(hero.getPos(), enemy->getPos(), sight)) {
        return GetQuestPositionResult::Arrived;
    }
    pos = enemy->getPos();
    // Stopping 1 short of his sight puts the enemy well within it: with a sight of 10, an enemy at
    // 15 is approached until 9.
    dist = sight - 1;
    return GetQuestPositionResult::PositionSet;
}

void QuestBehaviour_ClearDungeon::onStart(Monster& hero, SkillUseHandler& useHandler) {
    if (scene()) scene()->onQuestActionStart(hero, useHandler);
}
HeroBehaviour::Status QuestBehaviour_ClearDungeon::onAction(Monster& hero, SkillUseHandler& useHandler,
                                                            bool isIdle) {
    // Without a scene the task waits and does not fail.
    return scene() ? scene()->onQuestActionUpdate(hero, useHandler, isIdle) : Status::Processing;
}
void QuestBehaviour_ClearDungeon::onStop(Monster* hero, SkillUseHandler& useHandler) {
    // The base calls this on every stop, even if onStart has not run yet. The hero may be null, so
    // he is tested before checkIdle takes him.
    if (scene()) scene()->onQuestActionStop(hero, useHandler, hero && checkIdle(*hero));
}

// --- QuestBehaviour_Dungeon ---

// Opens the bag at a ticket for chaos dungeons, or tells that the player has none.
static void showChaosTicket() {
    const TeamInfo* const team = Session::getTeamInfo();
    // The order is a ranking: the first ticket found is shown and the rest are not looked at.
    // Without a team none is found, and the player gets the hint below.
    for (const int32_t ticket : {5603, 6963, 6964, 6965, 6966, 6967}) {
        const auto found = team ? team->inventory.findMaterial(ticket) : nullptr;
        // The UI is used without a test because onAction has made it before calling.
        if (found) return IMainUI::instance->showInBag(*found);
    }
    Toast::ShowMsg(hint("quest.noticket"));
}

// Says it in the player's language, if the game's texts have it.
static void tellOfMenu() {
    const std::string key = "open dungeon menu?";
    const Text words = LocalStringMgr::getString("toasts", key, true);
    // The key is itself a readable sentence, so it can stand in for missing words.
    Toast::ShowMsg(words.empty() ? key : words.get());
}

HeroBehaviour::Status QuestBehaviour_Dungeon::onAction(Monster&, SkillUseHandler&, bool) {
    if (!IMainUI::instance) return Status::Failed;
    const auto open = [](BattleType battle) { IMainUI::instance->openBattle(battle, ""); };
    switch (task().type) {
        case QuestTaskType::InfTowerDungeon:
            open(BattleType::InfTowerDungeon);
            break;
        case QuestTaskType::Arena:
            open(BattleType::Arena);
            break;
        case QuestTaskType::ShowDownSingle:
            open(BattleType::ShowDown_Single);
            break;
        case QuestTaskType::BossDungeon:
            open(BattleType::BossDungeon);
            break;
        case QuestTaskType::ChaosDungeon:
            // The guide is called up whether or not the player has a ticket.
            GameGuides::met(GameGuideType::ChaosDungeon, true);
            showChaosTicket();
            break;
        default:
            tellOfMenu();
    }
    // Failed even when the window has opened, as the hero has no work of his own here. With
    // Processing, the next step would come back and open it again.
    return Status::Failed;
}

} // namespace game
