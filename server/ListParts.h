#pragma once

#include "server/Player.h"

namespace game {

// Sends a list that one packet may not hold, in parts of at most that size. Their listState is 0 in the first
// part, 1 in those between and 2 in the last. There are always a first and a last one.
template <class Part, class Entry>
void sendInParts(Player& player, const std::vector<Entry>& entries, List<Entry> Part::*list, int32_t most) {
    Part part;
    int32_t size = 0;
    const auto send = [&](int32_t nextState) {
        player.push(part);
        part.*list = {};
        part.listState = nextState;
        size = 0;
    };
    for (const Entry& each : entries) {
        if (size + each->getSize() > most) send(1);
        (part.*list).edit().push_back(each);
        size += each->getSize();
    }
    if (part.isStart()) send(2);
    part.listState = 2;
    player.push(part);
}

} // namespace game
