// The ways into dungeons.
#include <algorithm>

#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/QuestTask.h"
#include "messages/dungeons/ChaosDungeon.h"
#include "messages/dungeons/DailyDungeon.h"
#include "messages/dungeons/ExpDungeon.h"
#include "messages/dungeons/InfTower.h"
#include "messages/dungeons/NormalDungeon.h"
#include "messages/dungeons/QuestDungeon.h"
#include "messages/dungeons/TutorialDungeon.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Tickets.h"
#include "server/subjects/PlayedQuests.h"
#include "server/subjects/contests/TowerClimb.h"
#include "server/subjects/operators/Managers.h"
#include "server/subjects/social/Parties.h"

namespace game {
namespace {

using namespace NetMsg;

// Leads into a dungeon. A second request on a slow line does nothing. Everybody who is there at the end gets
// the whole reward, so the number of players is limited to a full party, even if members change meanwhile.
void go(Player& player, const FieldData& field, uint64_t ownRoom = 0) {
    if (!player.battle && player.fieldId == field.id) return;
    Tickets::need(player, field);
    const uint64_t room = ownRoom != 0 ? ownRoom : player.server.parties.roomFor(player, field.id);
    Tickets::needPlace(player, field, room, Data::LoadedTable<GameParameters>().party.maxPartyNum);
    player.goTo(field.id, {}, room);
    Tickets::use(player, field);
}

// Leads the player into the dungeon that he names, which has to be of that kind.
template <BattleType type, class Message>
void enter(Player& player, const Message& request, typename Message::Result&) {
    go(player, Tickets::fieldOf(request.dungeonId, type));
}

// The sample game has one of each of these.
const FieldData& fieldOf(BattleType type) {
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        if (field->type == type) return *field;
    }
    throw InvalidOperationException("field.notfound");
}
void enterTower(Player& player, const InfTower_StartBattle&, InfTower_StartBattle::Result&) {
    const FieldData& tower = fieldOf(BattleType::InfTowerDungeon);
    TowerClimb::needNext(player);
    go(player, tower, player.team->Id()); // alone, whoever is in his party
}
// For developers only. Newcomers are led to the tutorial by the server, and nobody may come back for its
// rewards.
void enterTutorial(Player& player, const TutorialDungeon_StartBattle&, TutorialDungeon_StartBattle::Result&) {
    needCheats(player);
    player.goTo(fieldOf(BattleType::TutorialDungeon).id);
}

// Opens a chaos dungeon with a ticket, or enters one that a member of the party has opened.
void enterChaos(Player& player, const ChaosDungeon_StartBattle&, ChaosDungeon_StartBattle::Result&) {
    const auto& field = dynamic_cast<const ChaosDungeonData&>(fieldOf(BattleType::ChaosDungeon));
    const uint64_t room = player.server.parties.roomFor(player, field.id);
    const bool isOpen = player.server.findBattle(field.id, room) != nullptr; // it may be empty, and wait
    const bool isOnHisWay = !player.battle && player.fieldId == field.id;
    const auto ticket = static_cast<int32_t>(field.ticketType);
    require(isOpen || isOnHisWay || player.team->inventory.hasMaterial(ticket, 1), "dungeon.noticket");
    go(player, field); // those of the day are another matter
    if (isOpen || isOnHisWay) return;
    Tickets::useThing(player, field.ticketType);
}

// Ends the climb. The floors that he has won count.
void leaveTower(Player& player, const InfTower_Exit&) {
    const bool isThere =
        player.battle && player.battle->world().fieldData.type == BattleType::InfTowerDungeon;
    if (isThere) player.battle->course->end(BattleRules::monsterSide);
}

// Lets players in who are on a quest; developers also look at the dungeon without one. Each is alone there,
// whoever is in his party: it is lost when anybody falls.
void enterQuestDungeon(Player& player, const QuestDungeon_StartBattle& request,
                       QuestDungeon_StartBattle::Result&) {
    const FieldData* const field = Data::FieldTable()->Get(request.dungeonId);
    require(field && BattleTypeHelper::isQuestDungeon(field->type), "field.notfound");
    const auto leadsThere = [&](const std::shared_ptr<QuestInfo>& quest) {
        return quest && quest->task() && quest->task()->dungeonId == field->id;
    };
    require(mayCheat(player) || std::ranges::any_of(player.team->quest.quests, leadsThere),
            "quest.notavailable");
    go(player, *field, player.team->Id());
    playedQuests.of(player).id = request.questId;
}

const Answers dungeons(enter<BattleType::ExpDungeon, ExpDungeon_StartBattle>,
                       enter<BattleType::DailyDungeon, DailyDungeon_StartBattle>,
                       enter<BattleType::NormalDungeon, NormalDungeon_StartBattle>, enterTower, leaveTower,
                       enterChaos, enterTutorial, enterQuestDungeon);

} // namespace
} // namespace game
