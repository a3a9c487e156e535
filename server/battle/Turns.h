#pragma once

#include <cstdint>
#include <vector>

#include "battle/world/ClientMonsterList.h"

namespace game {

// The units of a battle, which act in the order of their uids. In each frame chance decides whether that
// order is reversed. Otherwise the same one of two equal characters would always win, because its blow comes
// first.
class Turns : public ClientMonsterList {
public:
    using ClientMonsterList::ClientMonsterList;

    bool update(float deltaTime, int64_t now, PerfCounter&, BattleWorld& world) override;

private:
    std::vector<uint64_t> uids_; // those of the present frame, in their order
};

} // namespace game
