/*
 * Fills a NetClientInfo from single values and names the fields that travel with it.
 */
#include "messages/competition/NetClientInfo.h"

namespace game::NetMsg::Competition {

NetClientInfo::NetClientInfo(uint64_t teamId, Text name, RaceType raceType, uint64_t guildId,
                             std::shared_ptr<AvatarGuildSchema> avt)
    : avt(std::move(avt)) {
    // These four belong to IClientInfo, which has no constructor that takes them, and an
    // initializer list cannot name a base's members. Hence the assignments in the body.
    this->teamId = teamId;
    this->name = std::move(name);
    this->raceType = raceType;
    this->guildId = guildId;
}

void NetClientInfo::doSync(ISynchronizer& s) {
    s.sync("teamId", teamId);
    s.sync("name", name);
    s.sync("raceType", raceType);
    s.sync("guildId", guildId);
    s.sync("avt", avt);
}

} // namespace game::NetMsg::Competition
