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

// Also how he looks to himself: others hear of it by the server.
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
    // What is known of the guild is from before he came.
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
// What he was there has ended already.
void left(TeamInfo&, const GuildLeave&, const GuildLeave::Result&) {
    DataStore::guildRelationsChanged();
}

// What he has sent, whatever he has chosen meanwhile.
void donated(TeamInfo& mine, const GuildDonate& asked, const GuildDonate::Result&) {
    for (const auto& each : asked.mat) mine.inventory.takeMaterial(each->type(), each->num);
}

const Replies guilds(joined, founded, left, donated);

} // namespace
} // namespace game
