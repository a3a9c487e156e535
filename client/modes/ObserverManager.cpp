/*
 * Holds the state of watching a battle: its type, the two teams, the free camera and the screen
 * for that type. SetObserverData starts it with the screen hidden, ShowObserverWindow reveals the
 * screen, and Clear ends it all. A click on the minimap moves the camera only in between.
 */
#include "client/modes/ObserverManager.h"

#include <utility>

#include "battle/monsters/Monster.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "core/text/Format.h"
#include "engine/templates/Templates.h"

namespace game {

// That of the players, but for a bounty, which has none for others.
static DungeonUI* createUI(BattleType type, BattleSimulation& simul) {
    SceneObject* const root = IBattleUI::instance ? IBattleUI::instance->dungeonUIRoot() : nullptr;
    if (!root || type == BattleType::ShowDown_SingleBounty) return nullptr;
    std::string name = toText(type);
    // A type named A_B leads to the template Ui/DungeonUI/ABUI.
    std::erase(name, '_');
    SceneObject* const made = Templates::make("Ui/DungeonUI/" + name + "UI", root);
    auto* const ui = made ? made->get<DungeonUI>() : nullptr;
    if (ui) ui->init(simul);
    return ui;
}

void ObserverManager::SetObserverData(BattleSimulation& simul, BattleType type, TeamIds red, TeamIds blue) {
    IsObserver = true;
    battleType = type;
    redTeam = std::move(red);
    blueTeam = std::move(blue);
    dungeonUI = createUI(type, simul);
    ShowObserverWindow(false);
}

void ObserverManager::ShowObserverWindow(bool show) {
    if (dungeonUI) dungeonUI->object()->setActive(show);
}

void ObserverManager::AddPlayer(const Monster& monster, int32_t teamFlag) {
    // Removing first keeps a uid from standing twice in a team when the same player is added
    // again.
    RemovePlayer(monster, teamFlag);
    if (TeamIds* const ids = side(teamFlag)) ids->push_back(monster.getUid());
}
void ObserverManager::RemovePlayer(const Monster& monster, int32_t teamFlag) {
    if (TeamIds* const ids = side(teamFlag)) std::erase(*ids, monster.getUid());
}

void ObserverManager::Clear() {
    IsObserver = IsObserverCamera = false;
    battleType = BattleType::None;
    redTeam.clear();
    blueTeam.clear();
    if (dungeonUI) dungeonUI->object()->destroy();
    // The other methods test this pointer, so it must not outlive the object.
    dungeonUI = nullptr;
}

void ObserverManager::FreeMoveCamera(bool active) {
    IsObserverCamera = active;
    BattleCamera* const camera = BattleCamera::instance();
    // The camera lets go of its main target here; ending the free camera only clears the flag and
    // sets no target.
    if (active && camera) camera->SetMainTarget(nullptr);
}

void ObserverManager::OnClickMinimapFocus(const Vector3& pos) {
    if (!IsObserver) return;
    FreeMoveCamera(true);
    if (BattleCamera* const camera = BattleCamera::instance()) camera->setTargetPos(pos);
}

void ObserverManager::DestroyUI(DungeonUI* ui) {
    // While he observes, Clear destroys the manager's own screen and ui is not used; otherwise ui
    // alone goes.
    if (Instance && Instance->IsObserver) {
        Instance->Clear();
    } else if (ui) {
        ui->object()->destroy();
    }
}

} // namespace game
