/*
 * Takes the player of a PlayedField into a battle of a given type and back. enter() moves him at
 * the server, while leave() starts at the client; both end in arrive(), which waits until he is
 * there on both sides. The course belongs to the server, so end() decides there.
 */
#include "tests/support/PlayedBattle.h"

#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/guild/GuildMembership.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"

namespace game {

PlayedBattle::PlayedBattle(BattleType type, const char* race, int32_t level)
    : PlayedField("Village", race, level) {
    enter(type);
}

// Where there are several, that which has most to see.
std::string PlayedBattle::fieldOf(BattleType type) {
    if (type == BattleType::BossDungeon) return "OgreHall";
    if (type == BattleType::DailyDungeon) return "GoblinVault";
    if (type == BattleType::NormalDungeon) return "OldMine";
    // For any other type the first field in the table's order is taken. If there is none, the test
    // is marked as failed but runs on with an empty id.
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        if (field->type == type) return field->id;
    }
    ADD_FAILURE() << "The sample game has no field for " << toText(type);
    return {};
}

// Only for a player who is in a battle: while he has none, there is nothing to look into.
Course& PlayedBattle::course() {
    return *player.there().battle->course;
}

static bool isForGuilds(BattleType type) {
    using enum BattleType;
    return type == GuildRaid || type == GuildExpDungeon || type == GuildPvP || type == GuildBattleField ||
           type == CastleBattle || type == GlobalMoba;
}
void PlayedBattle::joinGuild() {
    if (Session::instance()->guildJoinState) return;
    NetMsg::GuildRequestJoin request;
    request.guildId = 1; // it takes everybody
    player.ask(request);
}

// Enters the battle as a window's request leads there.
void PlayedBattle::enter(BattleType type, bool watches) {
    const std::string field = fieldOf(type);
    if (!watches && isForGuilds(type)) joinGuild();
    player.there().goTo(field);
    // Set after goTo() and before pushWaiting(), so the visit is already marked when the client is
    // told.
    player.there().visit.watches = watches;
    player.there().pushWaiting();
    arrive(field);
}

void PlayedBattle::leave() {
    FieldBattleSceneParam::GoBackToField();
    arrive(player.theirs().team.savedFieldId);
}

bool PlayedBattle::fights() {
    // The server's course may be fighting while the client's simulation still pauses, so both are
    // asked. The result is false if that does not come about within the limit of 30.
    return client.until([&] { return course().isFighting() && !world().simul().isPaused(); }, 30);
}

void PlayedBattle::end(int32_t winTeamFlag) {
    course().end(winTeamFlag);
}

} // namespace game
