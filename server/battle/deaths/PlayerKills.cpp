/*
 * Settles what follows when one player kills another, and picks the field where a frequent victim
 * must revive. `settlePlayerKill` finds both teams, even if one side has left, counts the kill and
 * the death, then tells the battle, an absent victim and sometimes a wider audience. The death
 * count it writes is what `placeOfPenalty` later looks up in PkDeathPenaltyTable.
 */
#include "server/battle/deaths/PlayerKills.h"

#include "core/time/TimeUtil.h"
#include "data/characters/PkDeathPenaltyTable.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/locks/ContentLockType.h"
#include "data/states/MonsterStateType.h"
#include "messages/battle/Deaths.h"
#include "messages/system/CharacterMsgs.h"
#include "messages/system/ServerMsgs.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Meals.h"
#include "server/battle/deaths/MissedKill.h"
#include "server/battle/ways/LeftBehind.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/Announcements.h"
#include "server/subjects/Chaotic.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/operators/ClosedContents.h"

namespace game {

// Tells who has lost his line in the fight by whom he fell: now if he is on his way back, else when he comes.
static void tellAbsent(GameServer& server, uint64_t victim, const NetMsg::PvpStateNotify& news) {
    if (Player* const player = server.findPlayer(victim)) return player->push(news);
    missedKill.of(server, victim).news = std::make_shared<NetMsg::PvpStateNotify>(news);
}

void settlePlayerKill(const FieldBattle& battle, uint64_t victim, uint64_t killer) {
    Player* const winner = battle.playerOf(killer);
    const Player* const present = battle.playerOf(victim);
    // At least one of the two must be here, since the server is reached through him.
    if ((!winner && !present) || victim == killer) return;
    GameServer& server = winner ? winner->server : present->server;
    // The killer may have left before his blow arrives.
    TeamInfo* const striker = winner ? winner->team.get() : LeftBehind::teamOf(server, killer);
    TeamInfo* const loser = present ? present->team.get() : LeftBehind::killed(server, victim);
    if (!striker || !loser) return;
    if (present) WaysOut::free(*present);
    const Monster* const unit = battle.world().findMonster(killer);
    // If the killer's unit is gone, this is false and the kill does not count against him, though
    // the death below still counts for the victim.
    const bool attacks = unit && unit->checkState(MonsterStateType::PK); // others defend themselves
    // Read before counting, so that the killer is warned only by a kill that changes his grade.
    const ChaoGrade before = striker->getChaoGrade();
    if (attacks) countPlayerKill(striker->team);
    if (winner && striker->getChaoGrade() != before) winner->push(*refusal(nullptr, "pk.outlaw"));
    if (winner) {
        winner->changed();
        Deed{AchievementTaskType::KillPerson}.tell(*winner);
    }
    TeamTable& record = loser->team;
    const uint32_t now = TimeUtil::GetCurrentUSec();
    record.pkDeathCount = record.GetPkDeathCount(now) + 1;
    record.pkDeathTime = now;
    if (winner) Meals::payForVictory(*winner, *loser);
    NetMsg::PvpStateNotify message;
    message.killer = GuildLife::cardOf(server, killer);
    message.victim = GuildLife::cardOf(server, victim);
    message.pkDeathCount = record.pkDeathCount;
    message.pkDeathTime = now;
    battle.tell(message);
    if (!present) tellAbsent(server, victim, message);
    // A victim whose count was 0 now has 1, and the kill is announced; if he falls again and has
    // 2, it ends here. Without a winner there is nobody to announce it for.
    if (!winner || record.pkDeathCount > 1) return; // else two friends would fill all screens
    const auto news = std::make_shared<NetMsg::PkNotify>();
    news->killer = message.killer;
    news->victim = message.victim;
    announce(*winner, news, loser);
}

std::string placeOfPenalty(const Player& player, const FieldData& field) {
    const int32_t deaths = player.team->team.GetPkDeathCount(TimeUtil::GetCurrentUSec());
    // No deaths on his count, a field without the penalty, or closed content: he may stay.
    if (deaths == 0 || !field.isPKDeathPenaltyArea() ||
        ClosedContents::isClosed(player, ContentLockType::PkDeathPenalty))
        return {};
    const auto* const penalty = Data::LoadedTable<PkDeathPenaltyTable>().Find(deaths);
    // A count without a row, or a row without a field, also lets him stay.
    return penalty && !penalty->regenFieldId.empty()
               ? ClosedContents::fieldOrTown(player, penalty->regenFieldId)
               : std::string();
}

} // namespace game
