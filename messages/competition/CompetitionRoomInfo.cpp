/*
 * Counts the players of a room and names the fields that are synchronized for it.
 */
#include "messages/competition/CompetitionRoomInfo.h"

#include <algorithm>

namespace game::NetMsg::Competition {

// Null entries and observers are passed over. A list with two Member, one Member2, one Observer
// and one null entry gives 3, a number that can be held against totalMaxMemberCount(), which
// covers both sides.
int32_t CompetitionRoomInfo::memberCount() const {
    return static_cast<int32_t>(std::ranges::count_if(members.get(), [](const auto& member) {
        return member && (member->type == UserType::Member || member->type == UserType::Member2);
    }));
}

void CompetitionRoomInfo::sync(ISynchronizer& s) {
    s.sync("roomId", roomId);
    s.sync("members", members);
    s.sync("master", master);
    s.sync("maxMemberCount", maxMemberCount);
    s.sync("maxObserverCount", maxObserverCount);
    s.syncenum("contentType", contentType);
    s.sync("title", title);
    s.sync("isPublic", isPublic);
    s.sync("fieldId", fieldId);
    s.sync("time", time);
    s.sync("isScore", isScore);
    s.sync("scoreSuddenDeath", scoreSuddenDeath);
    s.sync("guildData", guildData);
    s.sync("guildData2", guildData2);
}

} // namespace game::NetMsg::Competition
