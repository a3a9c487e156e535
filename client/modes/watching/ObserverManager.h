#pragma once

#include <cstdint>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/battle/scenes/DungeonUI.h"
#include "core/math/Vector3.h"
#include "data/field/BattleType.h"

namespace game {

class BoxCollider;
class Entity;
class Monster;
class ObserverWindow;

// Keeps which battle of others the player watches, in which window, and whom the camera follows there.
class ObserverManager : public ModuleBase<ObserverManager> {
public:
    using TeamIds = std::vector<uint64_t>;

    // --- The battle ---
    bool IsObserver = false;
    BattleType battleType = BattleType::None;
    TeamIds redTeam, blueTeam;
    Ref<DungeonUI> dungeonUI; // of the window, in place of the battle's own; none for a kind without a window
    // The watcher's window: of the class ObserverWindow_ and the type, such as ObserverWindow_Arena, or the
    // plain one where there is no such class.
    Ref<ObserverWindow> observerWindow;

    // Begins to watch a battle. The window waits for ShowObserverWindow.
    void SetObserverData(BattleSimulation& simul, BattleType type, TeamIds red, TeamIds blue);
    void ShowObserverWindow(bool show);
    ObserverWindow* GetWindow(BattleType type);         // made when it is first asked for
    void AddPlayer(Monster& monster, int32_t teamFlag); // somebody comes to a side, or goes
    void RemovePlayer(const Monster& monster, int32_t teamFlag);
    // Call it for each new unit: shows players who have come back after a lost connection.
    void BringBack(Entity& entity);
    void Clear(); // ends the watching

    // --- His camera ---
    bool IsObserverCamera = false;               // the player moves the camera himself, and it follows nobody
    Ref<Combatant> mainTarget;                   // whom it follows otherwise
    Ref<BoxCollider> GetCameraMoveRangeCollider; // where it can go; none for everywhere
    void SetMainTarget(Combatant* combatant);    // does nothing for the player's own character
    void FreeMoveCamera(bool active);
    void OnClickMinimapFocus(const Vector3& pos); // he wants to see that place
    void SetObserverRange();                      // of the present scene: its box "ObserverRange"

    // Shows or hides the parts of the main menu that only fighters need.
    static void MainMenuWindowActiveUI(bool active);
    // For battles that others may watch: what who watches has in place of their interface, and the end of
    // either. Both may be none.
    template <class UI>
    static UI* getUI() {
        return Instance ? dynamic_cast<UI*>(Instance->dungeonUI.get()) : nullptr;
    }
    static void DestroyUI(DungeonUI* ui);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override { Clear(); }
    void OnBattleStageInit(const FieldData&) override { Clear(); }
    void onEnable() override;

private:
    TeamIds* side(int32_t teamFlag); // null for neither
};

} // namespace game
