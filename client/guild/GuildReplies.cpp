// What the server's replies about guilds make of the player's character.
#include "battle/monsters/Monster.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/Replies.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/DataStore.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildlife/GuildFunds.h"
#include "records/units/MonsterInfo.h"

namespace game {
namespace {

using namespace NetMsg;

// Also gives the hero the guild's name and mark here. Other clients hear of that by the server.
void enter(const std::shared_ptr<GuildJoinStateSchema>& state) {
    if (!state || state->teamId != Session::teamId()) return;
    Session& session = *Session::instance();
    session.guildJoinState = state;
    if (!GuildJoinStateSchema::hasJoinedGuild(state.get(), GuildMemberType::Member)) return;
    if (Monster* const hero = CurrentBattle::hero()) {
        hero->getInfo()->guildId = state->guildId;
        hero->getInfo()->guildMark = state->mark;
        hero->getInfo()->guildName = *state->guildName;
    }
    AvatarManager::UpdateAvatar(session.getAvatarGuild());
    // What this client knows of the guild is from before the player joined.
    GuildGetBasicInfo now;
    now.id = state->guildId;
    NetMsgExtension::Request(now);
    DataStore::GuildInfoChanged(false);
    DataStore::guildRelationsChanged();
}

void joined(TeamInfo&, const GuildRequestJoin&, const GuildRequestJoin::Result& reply) {
    enter(reply.guildJoinState);
}
void founded(TeamInfo&, const GuildCreate&, const GuildCreate::Result& reply) {
    enter(reply.guildJoinState);
}
// The membership itself has ended by another message already.
void left(TeamInfo&, const GuildLeave&, const GuildLeave::Result&) {
    DataStore::guildRelationsChanged();
}

// Takes what the request has named, whatever the player has chosen in the window since then.
void donated(TeamInfo& mine, const GuildDonate& asked, const GuildDonate::Result&) {
    for (const auto& each : asked.mat) mine.inventory.takeMaterial(each->type(), each->num);
    Session::fireInventoryModified();
}

const Replies guilds(joined, founded, left, donated);

} // namespace
} // namespace game
