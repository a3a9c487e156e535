// The ways into dungeons.
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/dungeons/ChaosDungeon.h"
#include "messages/dungeons/DailyDungeon.h"
#include "messages/dungeons/ExpDungeon.h"
#include "messages/dungeons/InfTower.h"
#include "messages/dungeons/NormalDungeon.h"
#include "messages/dungeons/QuestDungeon.h"
#include "messages/dungeons/TutorialDungeon.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"

namespace game {
namespace {

using namespace NetMsg;

// Only into a dungeon of that kind.
template <BattleType type, class Message>
void enter(Player& player, const Message& request, typename Message::Result&) {
    const FieldData* const field = Data::FieldTable()->Get(request.dungeonId);
    require(field && field->type == type, "field.notfound");
    player.goTo(field->id);
}

// The sample game has one of each of these.
void enterFirst(Player& player, BattleType type) {
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        if (field->type == type) return player.goTo(field->id);
    }
    throw InvalidOperationException("field.notfound");
}
void enterTower(Player& player, const InfTower_StartBattle&, InfTower_StartBattle::Result&) {
    enterFirst(player, BattleType::InfTowerDungeon);
}
void enterChaos(Player& player, const ChaosDungeon_StartBattle&, ChaosDungeon_StartBattle::Result&) {
    enterFirst(player, BattleType::ChaosDungeon);
}
void enterTutorial(Player& player, const TutorialDungeon_StartBattle&, TutorialDungeon_StartBattle::Result&) {
    enterFirst(player, BattleType::TutorialDungeon);
}

// What he has reached counts.
void leaveTower(Player& player, const InfTower_Exit&) {
    if (player.battle && player.battle->course) player.battle->course->end(BattleRules::monsterSide);
}

bool isOfQuests(BattleType type) {
    return type >= BattleType::QuestDungeon && type <= BattleType::QuestDungeon_SingleBoss;
}
void enterQuestDungeon(Player& player, const QuestDungeon_StartBattle& request,
                       QuestDungeon_StartBattle::Result&) {
    const FieldData* const field = Data::FieldTable()->Get(request.dungeonId);
    require(field && isOfQuests(field->type), "field.notfound");
    player.goTo(field->id);
}

const Answers dungeons(enter<BattleType::ExpDungeon, ExpDungeon_StartBattle>,
                       enter<BattleType::DailyDungeon, DailyDungeon_StartBattle>,
                       enter<BattleType::NormalDungeon, NormalDungeon_StartBattle>, enterTower, leaveTower,
                       enterChaos, enterTutorial, enterQuestDungeon);

} // namespace
} // namespace game
