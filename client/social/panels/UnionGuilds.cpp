/*
 * Keeps the records of the guilds united with the player's own and fetches those it lacks. ids
 * reads the unions from the store, load asks for the unknown ones in one request, and find serves
 * the panel from what has arrived.
 */
#include "client/social/panels/UnionGuilds.h"

#include "client/net/NetMsgExtension.h"
#include "client/net/stores/DataStore.h"
#include "messages/guildbattles/GuildUnions.h"

namespace game {

std::vector<uint64_t> UnionGuilds::ids() {
    const DataStore& guilds = DataStore::instance();
    std::vector<uint64_t> ids;
    for (const uint64_t unionId : guilds.GetUnionGuildUnionIdList(DataStore::myGuildId())) {
        ids.push_back(guilds.GetUnionTargetGuildId(unionId));
    }
    return ids;
}

std::shared_ptr<GuildSchema> UnionGuilds::find(uint64_t guildId) const {
    const auto found = known_.find(guildId);
    return found == known_.end() ? nullptr : found->second;
}

void UnionGuilds::load(Component* panel, std::function<void()> arrived) {
    std::vector<uint64_t> missing;
    for (const uint64_t id : ids()) {
        // The insert comes last and yields false for an id already asked for. So a redraw that
        // calls load again does not repeat a request whose guild never came back.
        if (id != 0 && !known_.contains(id) && asked_.insert(id).second) missing.push_back(id);
    }
    if (missing.empty()) return;
    NetMsg::GuildUnionReuqestInfo request;
    request.guildIds = missing;
    using Result = NetMsg::GuildUnionReuqestInfo::Result;
    NetMsgExtension::RequestWithLock(request, [this, who = Ref(panel), arrived](const Result& reply) {
        // The test of the panel also guards known_, so this object must live as long as the panel,
        // best as its member.
        if (!who) return;
        for (const auto& guild : reply.guilds) {
            if (guild) known_[guild->Id] = guild;
        }
        arrived();
    });
}

} // namespace game
