#pragma once

#include <cstdint>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/battle/scenes/DungeonUI.h"
#include "core/math/Vector3.h"
#include "data/field/BattleType.h"

namespace game {

class Monster;

// The player may watch a battle of others: whose, and by which interface.
class ObserverManager : public ModuleBase<ObserverManager> {
public:
    using TeamIds = std::vector<uint64_t>;

    bool IsObserver = false;
    BattleType battleType = BattleType::None;
    TeamIds redTeam, blueTeam;
    Ref<DungeonUI> dungeonUI; // in place of the battle's own, or none

    // He watches that battle. What he sees of it besides the fight waits for ShowObserverWindow.
    void SetObserverData(BattleSimulation& simul, BattleType type, TeamIds red, TeamIds blue);
    void ShowObserverWindow(bool show);
    void AddPlayer(const Monster& monster, int32_t teamFlag); // somebody comes to a side, or goes
    void RemovePlayer(const Monster& monster, int32_t teamFlag);
    void Clear(); // he watches no longer

    bool IsObserverCamera = false; // he looks around by himself, and follows nobody
    void FreeMoveCamera(bool active);
    void OnClickMinimapFocus(const Vector3& pos); // he wants to see that place
    // For battles that others may watch: what who watches has in place of their interface, and the end of
    // either. Both may be none.
    template <class UI>
    static UI* getUI() {
        return Instance ? dynamic_cast<UI*>(Instance->dungeonUI.get()) : nullptr;
    }
    static void DestroyUI(DungeonUI* ui);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override { Clear(); }

private:
    TeamIds* side(int32_t teamFlag) { // null for neither
        return teamFlag == 0 ? &redTeam : teamFlag == 1 ? &blueTeam : nullptr;
    }
};

} // namespace game
