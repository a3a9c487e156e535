/*
 * Holds the state of watching a battle and passes it to the window that shows it. SetObserverData
 * stores the battle and both teams, then ShowObserverWindow fills the window and opens or hides
 * it. Events from the camera, the minimap and the battle arrive through the listeners of onEnable
 * and end in calls to the window. IsObserverCamera and mainTarget, which the window reads on its
 * frames, decide whether the camera follows a fighter. Clear puts everything back except the
 * camera's range.
 */
#include "client/modes/watching/ObserverManager.h"

#include <utility>

#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/view/BattleController.h"
#include "client/battle/view/Combatant.h"
#include "client/field/maps/EventObserverMinimapButton.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/hud/MainMenuWindow.h"
#include "client/modes/watching/ObserverWindow.h"
#include "client/net/session/Session.h"
#include "client/ui/windows/WindowManager.h"
#include "core/text/Format.h"
#include "engine/objects/Scenes.h"
#include "engine/scene/Collider.h"

namespace game {

// --- The battle ---

// Whether the battle has a window for spectators. Bounty matches have none.
static bool hasWindow(BattleType type) {
    using enum BattleType;
    return type == Arena || type == ShowDown_Single || type == Moba || type == GlobalMoba;
}

ObserverWindow* ObserverManager::GetWindow(BattleType type) {
    if (!hasWindow(type)) return observerWindow;
    std::string name = toText(type);
    std::erase(name, '_');
    name = "ObserverWindow_" + name;
    // The class name is compared so that a window left from another type is not reused.
    // ShowDown_Single, for example, asks for ObserverWindow_ShowDownSingle.
    if (!observerWindow || observerWindow->type().name != name)
        observerWindow = dynamic_cast<ObserverWindow*>(WindowManager::get(name, true));
    return observerWindow;
}

void ObserverManager::SetObserverData(BattleSimulation& simul, BattleType type, TeamIds red, TeamIds blue) {
    IsObserver = true;
    battleType = type;
    redTeam = std::move(red);
    blueTeam = std::move(blue);
    if (ObserverWindow* const window = GetWindow(type)) dungeonUI = window->Init(simul, type);
    // Hiding also empties the lists of the window, but the ids stay here, so the later
    // ShowObserverWindow(true) can fill it again.
    ShowObserverWindow(false);
}

void ObserverManager::ShowObserverWindow(bool show) {
    if (ObserverWindow* const window = GetWindow(battleType)) {
        // The data must come before Show, which places the camera in the middle of the listed
        // fighters.
        window->SetData(battleType, redTeam, blueTeam);
        window->Show(show);
    }
    WidgetWindow* const rooms = WindowManager::get("CompetitionWindow", false);
    if (rooms && rooms->isActive()) rooms->Close();
}

ObserverManager::TeamIds* ObserverManager::side(int32_t teamFlag) {
    return teamFlag == 0 ? &redTeam : teamFlag == 1 ? &blueTeam : nullptr;
}
void ObserverManager::AddPlayer(Monster& monster, int32_t teamFlag) {
    TeamIds* const ids = side(teamFlag);
    // An id is listed once however often its unit comes. The window is told in either case, as it
    // may still lack this unit.
    if (ids && !std::ranges::count(*ids, monster.getUid())) ids->push_back(monster.getUid());
    if (observerWindow) observerWindow->AddPlayer(monster, teamFlag);
}
void ObserverManager::RemovePlayer(const Monster& monster, int32_t teamFlag) {
    if (TeamIds* const ids = side(teamFlag)) std::erase(*ids, monster.getUid());
    if (observerWindow) observerWindow->RemovePlayer(monster, teamFlag);
}

void ObserverManager::BringBack(Entity& entity) {
    Monster* const unit = IsObserver && observerWindow ? entity.asMonster() : nullptr;
    for (const int32_t teamFlag : {0, 1}) {
        // The id stays in its team when a unit vanishes without RemovePlayer, and that is how the
        // new unit is recognised. Both flags of the loop are valid, so side is not null here.
        if (unit && std::ranges::count(*side(teamFlag), unit->getUid()))
            observerWindow->AddPlayer(*unit, teamFlag);
    }
}

void ObserverManager::Clear() {
    IsObserver = IsObserverCamera = false;
    battleType = BattleType::None;
    redTeam.clear();
    blueTeam.clear();
    mainTarget = nullptr;
    dungeonUI = nullptr;
    // The member is emptied before the window closes, so calls that return here meanwhile find no
    // window, and a second Clear does nothing to it.
    if (ObserverWindow* const window = std::exchange(observerWindow, nullptr)) {
        window->Show(false);
        window->Destroy();
    }
}

void ObserverManager::DestroyUI(DungeonUI* ui) {
    // For a watcher the argument is ignored: Clear takes down the whole window.
    if (Instance && Instance->IsObserver) {
        Instance->Clear();
    } else if (ui) {
        ui->object()->destroy();
    }
}

void ObserverManager::MainMenuWindowActiveUI(bool active) {
    MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false);
    if (menu) menu->ActiveUI_Observer(active);
}

// --- His camera ---

void ObserverManager::SetMainTarget(Combatant* combatant) {
    if (!IsObserver || !combatant || combatant->uid == Session::teamId()) return;
    if (!observerWindow || !observerWindow->isActive()) return;
    // This must be set before CameraMoveMainTarget, which reads the target from here.
    mainTarget = combatant;
    IsObserverCamera = false;
    if (observerWindow->CameraMoveMainTarget()) observerWindow->select(combatant->monster());
}

void ObserverManager::FreeMoveCamera(bool active) {
    const bool wasFree = std::exchange(IsObserverCamera, active);
    // The selection is dropped just on the change from following to free, so callers may repeat
    // this on each frame while a key is held.
    if (active && !wasFree && observerWindow) observerWindow->select(nullptr);
}

void ObserverManager::OnClickMinimapFocus(const Vector3& pos) {
    if (!IsObserver || !observerWindow || !observerWindow->isActive()) return;
    // The camera is freed first, or the next frame of the window would take the view back to the
    // fighter.
    FreeMoveCamera(true);
    observerWindow->ClickMinimapFocus(pos);
}

void ObserverManager::SetObserverRange() {
    if (SceneObject* const range = Scenes::findObject("ObserverRange"))
        GetCameraMoveRangeCollider = range->get<BoxCollider>();
}

// --- The module ---

void ObserverManager::onEnable() {
    listen(BattleCamera::targetChanged, [this](Combatant* target) { SetMainTarget(target); });
    listen(EventObserverMinimapButton::held, [this](const MinimapWidget& map) {
        if (observerWindow && map.fieldData())
            OnClickMinimapFocus(map.OnClickObserverMinimap(observerWindow->cameraCurrentDis));
    });
    listen(BattleController::fightersChanged, [this] {
        if (observerWindow) observerWindow->Invalidate();
    });
}

} // namespace game
