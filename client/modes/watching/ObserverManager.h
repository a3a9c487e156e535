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

// The player may watch a battle of others: whose, by which window, and whom he follows there.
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
    void BringBack(Entity& entity); // the new unit of somebody who had lost his line; nothing for all others
    void Clear();                   // he watches no longer

    // --- His camera ---
    bool IsObserverCamera = false;               // he looks around by himself, and follows nobody
    Ref<Combatant> mainTarget;                   // else him
    Ref<BoxCollider> GetCameraMoveRangeCollider; // where he can look; none for everywhere
    void SetMainTarget(Combatant* combatant);    // nothing for the player's own
    void FreeMoveCamera(bool active);
    void OnClickMinimapFocus(const Vector3& pos); // he wants to see that place
    void SetObserverRange();                      // of the present scene: its box "ObserverRange"

    static void MainMenuWindowActiveUI(bool active); // what the main menu has for players only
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
