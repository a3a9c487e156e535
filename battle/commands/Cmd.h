#pragma once

#include <cstdint>
#include <string>

#include "core/generic/Enum.h"
#include "sync/ISyncObject.h"

namespace game {

class BattleWorld;

GAME_ENUM(CmdTypes, UseSkill, MoveToTarget, AddTeam, RemoveMonster, Targeting, SetAuto, UsePotion,
          RefreshInfo, ResetPos, Revive, MoveState, Operate, BuildTower, OnMonsterAllDead, WarpToTarget)

// A player's order to a unit, which waits until it is due and is then carried out once.
class Cmd : public ISyncObject {
public:
    // What a host makes of a command that it received.
    GAME_NESTED_ENUM(CheckResult, Success, Ignored, Invalid)

    int64_t remainTick = -1; // of battle time, in 100 ns; due at 0 or less
    uint64_t monsterUid = 0; // 0 for none

    virtual CmdTypes type() const = 0;
    // now is the battle's time in ticks.
    virtual void apply(int64_t now, BattleWorld& world) = 0;
    virtual std::string ToString() const = 0;

    void sync(ISynchronizer& s) final;

protected:
    virtual void doSync(ISynchronizer& s) = 0;
};

} // namespace game
