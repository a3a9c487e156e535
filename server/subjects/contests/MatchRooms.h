#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <utility>

#include "core/time/TimeUtil.h"
#include "messages/competition/CompetitionRoomInfo.h"
#include "server/State.h"
#include "server/subjects/contests/Delays.h"
#include "server/subjects/contests/LostLead.h"

namespace game {

// Rooms in which players arrange matches of their own, and to which they come back afterwards.
struct MatchRooms {
    using UserInfo = NetMsg::Competition::UserInfo;

    static bool hasSides(ContentType content) { // two of them; otherwise all fight against all
        using enum ContentType;
        return content == Battle_Arena || content == Battle_Moba || content == Battle_GlobalMoba;
    }
    // What is kept for a member who has lost his connection.
    struct Lost {
        NetMsg::Competition::UserType place;
        int64_t keptUntil; // the tick until which nobody else takes the place
        std::shared_ptr<PresetInfo> preset;
        bool isAwaited() const { return TimeUtil::NowTicks() < keptUntil; }
    };
    struct Invitation {
        int64_t until = 0;       // the tick until which he may answer
        uint64_t connection = 0; // that has brought it
    };
    struct Room {
        NetMsg::Competition::CompetitionRoomInfo info; // as its members know it
        std::string password; // of a private room. When it is empty, only invited players may come in
        std::map<uint64_t, Invitation> invited; // by team id
        std::set<uint64_t> sentAway;            // team ids: only the leader's invitation lets them in again
        std::map<uint64_t, Lost> lost; // by team id: they may come back without password or invitation
        int64_t awaitedUntil = 0;      // the tick until which the match waits for late members
        Delays delays;
        LostLead lostLead;

        std::shared_ptr<UserInfo> find(uint64_t teamId) const { // null for none
            const auto found = std::ranges::find(info.members, teamId, &UserInfo::teamId);
            return found == info.members.end() ? nullptr : *found;
        }
        bool isLedBy(uint64_t teamId) const { return info.master && info.master->teamId == teamId; }
        bool isThere(const std::shared_ptr<UserInfo>& member) const { // false while he is only invited
            return !invited.contains(member->teamId);
        }
        bool hasAnybody() const {
            return std::ranges::any_of(info.members, [this](const auto& each) { return isThere(each); });
        }
        // Counts the places that are kept for players who lost their connection, but for the asking player's
        // own.
        int32_t countKept(NetMsg::Competition::UserType place, uint64_t asking) const {
            return static_cast<int32_t>(std::ranges::count_if(lost, [&](const auto& each) {
                return each.first != asking && each.second.place == place && each.second.isAwaited();
            }));
        }
        bool isAwaited() const { // somebody who has lost his connection may come back to it
            return std::ranges::any_of(lost, [](const auto& each) { return each.second.isAwaited(); });
        }
    };
    std::map<uint64_t, Room> all;        // by id, which is also the room of the match: see Player::room
    uint64_t lastId = uint64_t{1} << 33; // all other rooms of battles have lower ids

    Room* find(uint64_t id) {
        const auto found = all.find(id);
        return found == all.end() ? nullptr : &found->second;
    }
    // The tick from which on one character may invite another one again, by both ids.
    std::map<std::pair<uint64_t, uint64_t>, int64_t> askAgain;

    // The room that a character has joined, not one to which it is only invited; null for none.
    Room* of(uint64_t teamId) {
        for (auto& [id, room] : all) {
            const auto member = room.find(teamId);
            if (member && room.isThere(member)) return &room;
        }
        return nullptr;
    }
};
inline const SharedState<MatchRooms> matchRooms("matchrooms");

} // namespace game
