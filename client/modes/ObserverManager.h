#pragma once

#include <cstdint>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/modes/DungeonUI.h"
#include "data/field/BattleType.h"

namespace game {

// The player may watch a battle of others: whose, and by which interface.
class ObserverManager : public ModuleBase<ObserverManager> {
public:
    using TeamIds = std::vector<uint64_t>;

    bool IsObserver = false;
    BattleType battleType = BattleType::None;
    TeamIds redTeam, blueTeam;
    Ref<DungeonUI> dungeonUI; // in place of the battle's own, or none

    void SetObserverData(BattleSimulation& simul, BattleType type, TeamIds red, TeamIds blue);
    void Clear(); // he watches no longer

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override { Clear(); }
};

} // namespace game
