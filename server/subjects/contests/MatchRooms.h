#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <utility>

#include "messages/competition/CompetitionRoomInfo.h"
#include "server/State.h"
#include "server/subjects/contests/Delays.h"
#include "server/subjects/contests/LostLead.h"

namespace game {

// Rooms in which players arrange matches of their own, and to which they come back afterwards.
struct MatchRooms {
    using UserInfo = NetMsg::Competition::UserInfo;

    static bool hasSides(ContentType content) { // else all fight against all
        using enum ContentType;
        return content == Battle_Arena || content == Battle_Moba || content == Battle_GlobalMoba;
    }
    struct Room {
        NetMsg::Competition::CompetitionRoomInfo info; // as its members know it
        std::string password; // of one that is not public. Without one nobody comes in who is not invited
        std::map<uint64_t, int64_t> invited; // until when those are asked who have not answered, in ticks
        std::set<uint64_t> sentAway;         // by who leads it: they come back by his invitation alone
        std::set<uint64_t> lost;             // have lost their line there: they come back as they like
        int64_t awaitedUntil = 0;            // the tick until which the others wait for who is on his way
        Delays delays;
        LostLead lostLead;

        std::shared_ptr<UserInfo> find(uint64_t teamId) const { // null for none
            const auto found = std::ranges::find(info.members, teamId, &UserInfo::teamId);
            return found == info.members.end() ? nullptr : *found;
        }
        bool isLedBy(uint64_t teamId) const { return info.master && info.master->teamId == teamId; }
    };
    std::map<uint64_t, Room> all;        // by their ids, which are also those of their battles' rooms
    uint64_t lastId = uint64_t{1} << 33; // those of others are below
    int64_t watchedAgain = 0;            // the tick at which somebody looks who has gone

    Room* find(uint64_t id) {
        const auto found = all.find(id);
        return found == all.end() ? nullptr : &found->second;
    }
    // From which tick on somebody may invite somebody again.
    std::map<std::pair<uint64_t, uint64_t>, int64_t> askAgain;

    // In which a character is, not only invited; null for none.
    Room* of(uint64_t teamId) {
        for (auto& [id, room] : all) {
            if (room.find(teamId) && !room.invited.contains(teamId)) return &room;
        }
        return nullptr;
    }
};
inline const SharedState<MatchRooms> matchRooms("matchrooms");

} // namespace game
