#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <utility>
#include <vector>

#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/battle/ways/Tickets.h"
#include "server/battle/ways/WaysOut.h"

namespace game {

// The line before a battle that has room for some. Kind says which battle it is, and its messages:
//
//     struct Gathering {
//         using GetStatus = NetMsg::ResourceDungeon_GetStatus;
//         using Join = NetMsg::ResourceDungeon_StartBattle; // its reply also tells of a new place in line
//         using Leave = NetMsg::ResourceDungeon_Leave;
//         using Starting = NetMsg::ResourceDungeon_StartingNotify;
//         static constexpr const char* state = "resourcelines";
//         static constexpr BattleType type = BattleType::ResourceDungeon;
//         static constexpr bool together = false; // true: all who wait begin a battle of their own
//         static constexpr std::size_t places = 20;
//         static constexpr int64_t noticeSeconds = 5;
//     };
//     const DungeonLine<Gathering> gathering;
template <class Kind>
class DungeonLine {
private:
    using Join = typename Kind::Join;
    struct Waiting {
        uint64_t teamId;
        const FieldData* dungeon;
        int32_t number = 0; // that he knows
        int64_t start = 0;  // in ticks: when he goes in; 0 as long as he stands in line
        int64_t lostAt = 0; // in ticks: he has lost the connection, and is there again when he asks
    };
    struct Line {
        std::vector<Waiting> all;
        std::map<uint64_t, int64_t> called; // who has gone in, and when, in ticks
        uint64_t lastRoom = 0;
        int32_t lengthOf(const FieldData& dungeon) const { return numberOf(dungeon, all.end()) - 1; }
        // The number of somebody who stands there, among those who are there.
        int32_t numberOf(const FieldData& dungeon, std::vector<Waiting>::const_iterator place) const {
            const auto isBefore = [&](const Waiting& each) {
                return each.dungeon == &dungeon && each.lostAt == 0;
            };
            return static_cast<int32_t>(std::count_if(all.begin(), place, isBefore)) + 1;
        }
        bool remove(uint64_t teamId) {
            return std::erase_if(all, [=](const Waiting& each) { return each.teamId == teamId; }) > 0;
        }
    };
    inline static const SharedState<Line> line{Kind::state};

    static const FieldData& dungeonOf(const Text& id) {
        const FieldData* const field = Data::FieldTable()->Get(id.get());
        require(field && field->type == Kind::type, "field.notfound");
        return *field;
    }
    // How many play in the dungeon, in all rooms. Who does not arrive for a long time keeps nobody out.
    static std::size_t playing(GameServer& server, const FieldData& dungeon) {
        constexpr float patience = 120; // seconds
        const int64_t since = TimeUtil::NowTicks() - TimeUtil::SecondsToTicks(patience);
        auto& called = line.of(server).called;
        std::erase_if(called, [=](const auto& each) { return each.second < since; });
        return static_cast<std::size_t>(std::ranges::count_if(server.players, [&](const auto& each) {
            const Player& player = *each.second;
            return player.team && player.fieldId == dungeon.id &&
                   (player.battle || called.contains(player.team->Id()));
        }));
    }

    // --- The ways in and out ---

    static void getStatus(Player& player, const typename Kind::GetStatus& request,
                          typename Kind::GetStatus::Result& reply) {
        const FieldData& dungeon = dungeonOf(request.dungeonId);
        reply.playingCount = static_cast<int32_t>(playing(player.server, dungeon));
        reply.waitingCount = line.of(player).lengthOf(dungeon);
        reply.playerCount = reply.playingCount + reply.waitingCount;
    }
    static void join(Player& player, const Join& request, typename Join::Result& reply) {
        const FieldData& dungeon = dungeonOf(request.dungeonId);
        require(player.inOpenField(), "travel.onlyfromfield");
        Tickets::need(player, dungeon);
        Line& queue = line.of(player);
        const uint64_t teamId = player.team->Id();
        const auto own = std::ranges::find(queue.all, teamId, &Waiting::teamId);
        if (own != queue.all.end() && own->dungeon == &dungeon && own->start == 0) {
            own->lostAt = 0;
            own->number = reply.reservationNumber = queue.numberOf(dungeon, own);
            return;
        }
        queue.remove(teamId);
        reply.reservationNumber = queue.lengthOf(dungeon) + 1;
        queue.all.push_back({teamId, &dungeon, reply.reservationNumber});
    }
    static void leave(Player& player, const typename Kind::Leave&, typename Kind::Leave::Result& reply) {
        reply.success = line.of(player).remove(player.team->Id());
    }

    // --- What happens in the line ---

    static void tellNumber(Player& player, Waiting& waiting, int32_t number) {
        if (std::exchange(waiting.number, number) == number) return;
        typename Join::Result notify;
        notify.reservationNumber = number;
        player.push(notify);
    }
    static void call(Player& player, Waiting& waiting, int64_t start) {
        typename Kind::Starting notify;
        notify.startTime = waiting.start = start;
        player.push(notify);
    }
    // Takes those out of the line who have gone elsewhere. Who loses the connection keeps his place for a
    // while, and keeps nobody out: so not when he has been called.
    static void forgetLeft(std::vector<Waiting>& all, GameServer& server) {
        constexpr float patience = 120; // seconds
        const int64_t now = TimeUtil::NowTicks();
        for (Waiting& each : all) {
            if (each.start == 0 && each.lostAt == 0 && !server.findPlayer(each.teamId)) each.lostAt = now;
        }
        std::erase_if(all, [&](const Waiting& each) {
            if (each.lostAt != 0) return now > each.lostAt + TimeUtil::SecondsToTicks(patience);
            const Player* const player = server.findPlayer(each.teamId);
            return !player || !player->unit() || !player->inOpenField();
        });
    }
    // When the player begins. Players who begin together wait for the same moment.
    static int64_t startFor(const Line& queue, const FieldData& dungeon) {
        const auto isCalled = [&](const Waiting& each) {
            return each.dungeon == &dungeon && each.start > TimeUtil::NowTicks();
        };
        const auto called = std::ranges::find_if(queue.all, isCalled);
        if (Kind::together && called != queue.all.end()) return called->start;
        return TimeUtil::NowTicks() + GameTime::SecondToTicks(Kind::noticeSeconds);
    }

    static void enter(Player& player, const FieldData& dungeon, uint64_t room) {
        player.goTo(dungeon.id, {}, room);
        line.of(player).called[player.team->Id()] = TimeUtil::NowTicks();
        Tickets::use(player, dungeon);
        player.pushWaiting();
    }

    // Calls those who have a place, and tells the others their numbers. Gives how many wait for each dungeon.
    static std::map<const FieldData*, int32_t> callNext(GameServer& server, Line& queue, int64_t now) {
        std::map<const FieldData*, std::size_t> taken;
        std::map<const FieldData*, int32_t> numbers;
        for (Waiting& each : queue.all) {
            if (each.lostAt != 0) continue;
            Player& player = *server.findPlayer(each.teamId);
            const auto [there, isFirst] = taken.try_emplace(each.dungeon, 0);
            if (isFirst && !Kind::together) there->second = playing(server, *each.dungeon);
            const bool hasPlace = there->second < Kind::places;
            if (!hasPlace && each.start == 0) { // hundreds may wait: nobody asks more about them
                tellNumber(player, each, ++numbers[each.dungeon]);
                continue;
            }
            const bool canGo = WaysOut::areOpen(player);
            if (canGo) ++there->second; // who lies dead or fights keeps nobody out
            const bool isDue = each.start != 0 && each.start <= now;
            if (isDue && !(canGo && hasPlace)) each.start = 0; // he gets another moment
            if (each.start != 0) continue;
            hasPlace ? call(player, each, startFor(queue, *each.dungeon))
                     : tellNumber(player, each, ++numbers[each.dungeon]);
        }
        return numbers;
    }
    // Lets those into the dungeon whose moment has come.
    static void letIn(GameServer& server, Line& queue, int64_t now) {
        const auto due = std::ranges::stable_partition(
            queue.all, [=](const Waiting& each) { return each.start == 0 || each.start > now; });
        const std::vector<Waiting> going(due.begin(), due.end());
        queue.all.erase(due.begin(), due.end());
        if (going.empty()) return;
        if (Kind::together || queue.lastRoom == 0) ++queue.lastRoom; // else all gather in the first one
        for (const Waiting& each : going)
            enter(*server.findPlayer(each.teamId), *each.dungeon, queue.lastRoom);
    }

    static void moveUp(GameServer& server) {
        Line& queue = line.of(server);
        if (queue.all.empty()) return;
        const int64_t now = TimeUtil::NowTicks();
        forgetLeft(queue.all, server);
        for (const auto& [dungeon, waiting] : callNext(server, queue, now))
            Tickets::makeRoom(server.playersOf(dungeon->id, queue.lastRoom), waiting);
        letIn(server, queue, now);
    }

    const Answers answers_{getStatus, join, leave};
    const Chore chore_{moveUp};
};

} // namespace game
