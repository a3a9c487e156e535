#pragma once

#include <cstdint>
#include <vector>

#include "battle/world/ClientMonsterList.h"

namespace game {

// Finds the units of a battle, and lets luck decide whether the lowest or the highest uid begins a frame. The
// first one's blow stuns before the other strikes, and the last one has seen the others move: the same of two
// equal characters would always win.
class Turns : public ClientMonsterList {
public:
    using ClientMonsterList::ClientMonsterList;

    bool update(float deltaTime, int64_t now, PerfCounter&, BattleWorld& world) override;

private:
    std::vector<uint64_t> uids_; // of a frame
};

} // namespace game
