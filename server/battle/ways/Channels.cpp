/*
 * Compares the number of other players in a channel with the limit of its field. Both the
 * permission to go to a channel and the choice of one on arrival rest on that count. The player
 * himself is left out, so he never takes up his own place.
 */
#include "server/battle/ways/Channels.h"

#include <algorithm>

#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/social/Parties.h"

namespace game {

// Also those who are on their way there.
static int32_t othersIn(const Player& player, const std::string& fieldId, uint64_t channel) {
    const auto there = player.server.playersOf(fieldId, channel);
    return static_cast<int32_t>(
        std::ranges::count_if(there, [&](const Player* each) { return each != &player; }));
}
static bool isFull(const Player& player, const std::string& fieldId, uint64_t channel) {
    return othersIn(player, fieldId, channel) >= Data::FieldTable()->Get(fieldId)->maxUserPerInstance();
}

bool Channels::haveRoom(const Player& player, const std::string& fieldId, uint64_t channel) {
    return !isFull(player, fieldId, channel) ||
           std::ranges::any_of(player.server.parties.membersWith(player), [&](const Player* member) {
               return member->fieldId == fieldId && member->room == channel;
           });
}

uint64_t Channels::forArrival(const Player& player, const std::string& fieldId) {
    if (!isFull(player, fieldId, 0)) return 0;
    for (const Player* const member : player.server.parties.membersWith(player)) {
        // The first member found in this field decides, even if his channel is full.
        if (member->fieldId == fieldId) return member->room;
    }
    uint64_t emptiest = 0;
    for (uint64_t each = 1; each < ofEachField; ++each) {
        if (!isFull(player, fieldId, each)) return each;
        // Only strictly fewer players win, so a tie keeps the lower channel: with a limit of 25
        // and 30, 28 and 28 others, it is channel 1.
        if (othersIn(player, fieldId, each) < othersIn(player, fieldId, emptiest)) emptiest = each;
    }
    return emptiest;
}

} // namespace game
