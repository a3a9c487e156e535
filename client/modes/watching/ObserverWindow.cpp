/*
 * Shows a watched battle and moves the camera over it. The camera's place is derived from two
 * values, CameraviewPos on the ground and cameraCurrentDis: input changes these, and UpdateCamera
 * then works out the position. On each frame onFrame reads pointer and keys first, then follows
 * the main target unless the camera is free or still gliding. Glides, zooms, drags and pinches are
 * routines held in Running members, so that a new one can stop the old and Clear can stop them
 * all. SetData has to come before Show(true), since hiding empties the lists.
 */
#include "client/modes/watching/ObserverWindow.h"

#include <algorithm>

#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/app/sound/AudioListenerManager.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/scenes/LeaveQuestion.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/hud/MainMenuWindow.h"
#include "client/modes/watching/ObserverManager.h"
#include "client/net/stores/AvatarManager.h"
#include "client/ui/drag/SingleJoystick.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldData.h"
#include "engine/device/Input.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Collider.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(ObserverWindow, WidgetWindow, optional(ui), optional(dungeonUIPivot), curve, lerpTime,
         zoomMouseWheelSpeed, cameraMoveSpeed, zoomTouchRate, cameraCurrentDis, MAX_CAMERA_DISTANCE,
         MIN_CAMERA_DISTANCE, ROTATION_X, Btn_Exit)

// --- The battle ---

ObserverWindow::ObserverWindow() {
    showCloseBtn = false;
}
// The exit asks as the interface of the battle does, if there is one.
void ObserverWindow::onCreate() {
    // The choice is made at the click, so an interface that Init makes later counts too.
    onClick(Btn_Exit, [this] { ui ? ui->OnExit() : Exit(); });
}

DungeonUI* ObserverWindow::Init(BattleSimulation& simulation, BattleType type) {
    simul_ = &simulation;
    // An interface from the template, or from an earlier Init, is kept. Otherwise one is made by
    // the name of the type: ShowDown_Single gives Ui/DungeonUI/ShowDownSingleUI.
    if (!ui) {
        std::string name = toText(type);
        std::erase(name, '_');
        SceneObject* const place = dungeonUIPivot ? dungeonUIPivot.get() : object();
        SceneObject* const made = Templates::make("Ui/DungeonUI/" + name + "UI", place);
        ui = made ? made->get<DungeonUI>() : nullptr;
    }
    if (!ui) return nullptr;
    // Set before init, so that the interface can already tell there that it serves a watcher.
    ui->isForObserver = true;
    ui->init(simulation);
    return ui;
}

void ObserverWindow::SetData(BattleType type, const TeamIds& redTeam, const TeamIds& blueTeam) {
    const WorldProxy* const world = WorldProxy::instance();
    // Without a world the old lists stay as they are.
    if (!world) return;
    players.clear();
    players2.clear();
    for (const auto& [ids, list] : {std::pair(&redTeam, &players), std::pair(&blueTeam, &players2)}) {
        for (const uint64_t id : *ids) {
            // A player without a unit at this moment is left out, but his card is requested all
            // the same. AddPlayer lists him when his unit comes.
            if (Monster* const monster = world->world().findMonster(id)) list->push_back(monster);
            LoadAvatar(id);
        }
    }
    // Types not named here keep the direction that was set before.
    if (type == BattleType::Arena) camDir_ = CamDir::reverse;
    if (type == BattleType::ShowDown_Single || type == BattleType::Moba) camDir_ = CamDir::normal;
    Invalidate();
}

std::vector<UnitLink>* ObserverWindow::side(int32_t teamFlag) {
    return teamFlag == 0 ? &players : teamFlag == 1 ? &players2 : nullptr;
}
void ObserverWindow::AddPlayer(Monster& monster, int32_t teamFlag) {
    auto* const list = side(teamFlag);
    const uint64_t id = monster.getUid();
    // Compares ids and not addresses, because a player who returns has a new unit with the same
    // id. Links whose unit has gone do not count as a match.
    const auto isIt = [=](const UnitLink& each) { return each && each->getUid() == id; };
    if (list && std::ranges::none_of(*list, isIt)) {
        std::erase_if(*list, [](const UnitLink& each) { return !each; }); // it may take the place of his last
        list->push_back(&monster);
        LoadAvatar(id);
    }
    Invalidate();
}
// Compares the unit itself, so removing an old unit does not take away a newer one with the same
// id. Empty links go as well.
void ObserverWindow::RemovePlayer(const Monster& monster, int32_t teamFlag) {
    if (auto* const list = side(teamFlag))
        std::erase_if(*list, [&](const UnitLink& each) { return !each || each.get() == &monster; });
    Invalidate();
}
void ObserverWindow::LoadAvatar(uint64_t teamId) {
    AvatarManager::Get(teamId, this, [this](uint64_t id, const auto& card) {
        // The card may come after the player was drawn, so the window is drawn again.
        cacheAvatars[id] = card;
        Invalidate();
    });
}

void ObserverWindow::select(Monster* monster) {
    selectedEntity = monster;
    MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false);
    if (menu && ObserverManager::Instance && ObserverManager::Instance->IsObserver)
        menu->minimap->SelectHero_Observer(monster, MinimapMark::MarkType::None);
    Invalidate();
}

// Whether the main menu shows an exit. In most battles that can be watched it does not.
static bool hasMenuAnExit() {
    const MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false);
    return menu && menu->Btn_Exit && menu->Btn_Exit->running();
}

// The middle between all fighters or, before they come, that of the field. The world may begin far from both.
Vector3 ObserverWindow::middle() const {
    Vector3 sum;
    float count = 0;
    for (const auto* const side : {&players, &players2}) {
        for (const UnitLink& each : *side) {
            // Links to units that have gone would otherwise count as fighters. Two fighters at x
            // 10 and 30 give a middle of 20.
            if (!each) continue;
            sum += each->getPos();
            ++count;
        }
    }
    if (count > 0) return sum / count;
    return simul_ ? simul_->world().fieldData.centerPos->ToVector3() : Vector3::zero;
}

void ObserverWindow::Show(bool show) {
    WidgetWindow::Show(show);
    EngineHelper::setActive(Btn_Exit, !hasMenuAnExit());
    ObserverManager* const manager = ObserverManager::Instance;
    // Hiding and a missing manager end the same way: routines stop and lists are emptied.
    if (!show || !manager) {
        Clear();
    } else {
        CameraviewPos = middle();
        if (BattleCamera* const camera = BattleCamera::instance()) {
            camera->cameraEnable(true);
            camera->endUpdate(false); // it follows nobody
        }
        // Watching begins with a free camera, so onFrame leaves the view at the middle until a
        // fighter is chosen.
        manager->FreeMoveCamera(true);
        manager->SetObserverRange();
        UpdateCamera();
    }
    ObserverManager::MainMenuWindowActiveUI(!show);
}

void ObserverWindow::Clear() {
    // The routines go first, since a running one would go on moving the camera after the window is
    // hidden.
    for (Running* const each : {&drag_, &pinch_, &move_, &zoom_}) each->stop();
    players.clear();
    players2.clear();
    cacheAvatars.clear();
    CorrectObserverCameraPos = nullptr;
    // onFrame sets this position while watching; without the reset the listener would keep the
    // last viewed point.
    if (AudioListenerManager* const listener = AudioListenerManager::Instance)
        listener->observerPosition.reset();
}
void ObserverWindow::onDestroy() {
    Clear();
}

void ObserverWindow::Exit() {
    LeaveQuestion::ask("confirm_exit_dungeon",
                       [] { FieldBattleSceneParam::GoBackToField(DungeonUI::entrance(BattleType::Arena)); });
}

// --- Where the camera stands ---

float ObserverWindow::clampDistance(float distance) const {
    // std::clamp needs an upper bound that is not below the lower one, which the max ensures even
    // for odd template values. With 10 and 40, a wish for 55 gives 40 and one for 3 gives 10.
    return std::clamp(distance, MIN_CAMERA_DISTANCE, std::max(MIN_CAMERA_DISTANCE, MAX_CAMERA_DISTANCE));
}

// Also turns the camera to the chosen side.
Vector3 ObserverWindow::CalcCameraPos() {
    // The rotation must be set before forward is read, because the position lies cameraCurrentDis
    // behind the viewed point along that direction. At 40 degrees and a distance of 30 the camera
    // stands about 19.3 above the point and 23 behind it.
    BattleCamera* const camera = BattleCamera::instance();
    if (!camera) return {};
    const float turn = camDir_ == CamDir::reverse ? -180.0f : 0;
    camera->object()->setRotation(Quaternion::Euler(ROTATION_X, turn, 0));
    // The view stays on the ground, so the height of a followed fighter does not lift the camera.
    CameraviewPos.y = 0;
    // The corrected point is stored, so later moves start from it.
    if (CorrectObserverCameraPos) CameraviewPos = CorrectObserverCameraPos(CameraviewPos, cameraCurrentDis);
    return CameraviewPos - camera->object()->forward() * cameraCurrentDis;
}
void ObserverWindow::SetBattleCameraPosition(const Vector3& pos) {
    if (BattleCamera* const camera = BattleCamera::instance()) camera->object()->setPosition(pos);
}
void ObserverWindow::UpdateCamera() {
    SetBattleCameraPosition(CalcCameraPos());
}

Vector3 ObserverWindow::CalcMoveValue(float x, float z) const {
    // From the other side the camera is turned by 180 degrees, so right on the screen is -x on the
    // ground and forward is -z.
    return camDir_ == CamDir::reverse ? Vector3(-x, 0, -z) : Vector3(x, 0, z);
}
void ObserverWindow::DoMoveCamera(float x, float z) {
    // Input is ignored during a glide, which would overwrite the position on its next frame.
    if (!BattleCamera::instance() || move_) return;
    CameraviewPos += CalcMoveValue(x, z);
    const BoxCollider* const range =
        ObserverManager::Instance ? ObserverManager::Instance->GetCameraMoveRangeCollider.get() : nullptr;
    if (range) {
        const Vector3 low = range->center - range->size / 2, high = range->center + range->size / 2;
        // A box with centre 0 and size 100 keeps x between -50 and 50. The height needs no bound,
        // as CalcCameraPos sets it to 0.
        CameraviewPos.x = std::clamp(CameraviewPos.x, low.x, std::max(low.x, high.x));
        CameraviewPos.z = std::clamp(CameraviewPos.z, low.z, std::max(low.z, high.z));
    }
    UpdateCamera();
}

static const Combatant* followed() {
    return ObserverManager::Instance ? ObserverManager::Instance->mainTarget.get() : nullptr;
}

bool ObserverWindow::CameraMoveMainTarget() {
    const Combatant* const target = followed();
    if (target) CameraviewPos = target->object()->position();
    move_.stop();
    // The end point is fixed when the glide starts. If the fighter walks on meanwhile, onFrame
    // catches up with him once move_ has ended. The rotation is set at once, by CalcCameraPos.
    move_ = start(VectorLerpMove(CalcCameraPos()));
    return target;
}
std::pair<Vector3, float> ObserverWindow::CameraFocusPos() const {
    const BattleCamera* const camera = BattleCamera::instance();
    if (!camera) return {CameraviewPos, cameraCurrentDis};
    // Reverses CalcCameraPos from where the camera really stands, so during a glide the result can
    // differ from CameraviewPos.
    return {camera->object()->position() + camera->object()->forward() * cameraCurrentDis, cameraCurrentDis};
}
void ObserverWindow::ClickMinimapFocus(const Vector3& pos) {
    CameraviewPos = pos;
    UpdateCamera();
}

void ObserverWindow::LerpZoom(float distance) {
    // Two zooms at once would both write cameraCurrentDis, so the old one stops first.
    zoom_.stop();
    zoom_ = start(zoomTo(clampDistance(distance)));
}
void ObserverWindow::MoveCameraHeight(float moveValue, bool lerp) {
    if (lerp) return LerpZoom(cameraCurrentDis - moveValue);
    // Without lerp just the distance changes; the camera takes it at the next UpdateCamera.
    cameraCurrentDis = clampDistance(cameraCurrentDis - moveValue);
}

Routine ObserverWindow::VectorLerpMove(Vector3 end) {
    const Ref<BattleCamera> camera = BattleCamera::instance();
    if (!camera) co_return;
    const Vector3 begin = camera->object()->position();
    // With a lerpTime of 0 the loop is skipped, so nothing is divided by zero and the camera jumps
    // to the end.
    for (float elapsed = 0; elapsed < lerpTime; elapsed += FrameLoop::deltaTime()) {
        SetBattleCameraPosition(begin + (end - begin) * curve.at(elapsed / lerpTime));
        co_await nextFrame();
    }
    // The last pass of the loop lies short of the full time, so the exact end is set here.
    SetBattleCameraPosition(end);
}
Routine ObserverWindow::zoomTo(float end) {
    const float begin = cameraCurrentDis;
    for (float elapsed = 0; elapsed < lerpTime; elapsed += FrameLoop::deltaTime()) {
        // Clamped at each step, because the curve may overshoot its end. The end itself was
        // clamped by LerpZoom.
        cameraCurrentDis = clampDistance(begin + (end - begin) * curve.at(elapsed / lerpTime));
        UpdateCamera();
        co_await nextFrame();
    }
    cameraCurrentDis = end;
    UpdateCamera();
}

// --- How the player moves it ---

void ObserverWindow::onFrame() {
    WidgetWindow::onFrame();
    ObserverManager* const manager = ObserverManager::Instance;
    // readPointer and readKeys use the manager without a check and rely on this one.
    if (!manager || !manager->IsObserver) return;
    if (BattleCamera* const camera = BattleCamera::instance()) camera->endUpdate(false);
    // Input is read before following, so a drag or key frees the camera in the same frame and the
    // view is not pulled back to the fighter.
    readPointer();
    readKeys();
    if (!manager->IsObserverCamera && !move_) {
        if (const Combatant* const target = followed()) CameraviewPos = target->object()->position();
        UpdateCamera();
    }
    if (AudioListenerManager* const listener = AudioListenerManager::Instance)
        listener->observerPosition = CameraviewPos;
}

// Buttons and lists keep their fingers.
void ObserverWindow::readPointer() {
    const auto isOnField = [](const PointerEvent* each) { return SingleJoystick::isField(each->hit); };
    if (std::ranges::all_of(Pointer::pressed(), isOnField)) {
        const std::size_t fingers = Input::touches().size();
        if (!pinch_ && fingers == 2) {
            // The second finger turns a drag into a pinch; otherwise both would move the camera.
            drag_.stop();
            pinch_ = start(pinch());
        } else if (!drag_ && (fingers == 1 || Input::wentDown(Key::pointer))) {
            ObserverManager::Instance->FreeMoveCamera(true);
            drag_ = start(drag());
        }
    }
    if (const float wheel = Input::wheel(); wheel != 0) processZoom3(wheel);
}

void ObserverWindow::processZoom3(float wheel) {
    constexpr float notch = 0.1f;
    // One notch at a speed of 60 is 1 * 0.1 * 60 = 6 metres, so turning by 1 goes from 30 to 24.
    LerpZoom(cameraCurrentDis - wheel * notch * zoomMouseWheelSpeed);
}

Routine ObserverWindow::drag() {
    for (Vector2 last = Input::pointer(); Input::isHeld(Key::pointer); co_await nextFrame()) {
        // Old minus new position: the view moves against the finger, as if he pulled the ground
        // along. The vertical way on the screen becomes depth.
        const Vector2 way = (last - Input::pointer()) * FrameLoop::deltaTime();
        last = Input::pointer();
        if (way.x != 0 || way.y != 0) DoMoveCamera(way.x, way.y);
    }
}
Routine ObserverWindow::pinch() {
    const auto distance = [] {
        return (Input::touches()[0].position - Input::touches()[1].position).magnitude();
    };
    // The count is checked before each pass, so both touches exist when distance reads them. The
    // first reading relies on readPointer, which starts this with two fingers.
    for (float last = distance(); Input::touches().size() == 2; co_await nextFrame()) {
        const float now = distance();
        // Fingers that spread from 200 to 300 pixels bring the camera 100 * 0.05 = 5 metres
        // nearer.
        cameraCurrentDis = clampDistance(cameraCurrentDis - (now - std::exchange(last, now)) * zoomTouchRate);
        UpdateCamera();
    }
}

void ObserverWindow::readKeys() {
    // Letters typed into a text field must not move the camera.
    if (TextInput::focused()) return;
    const auto held = [](Key letter, Key arrow) { return Input::isHeld(letter) || Input::isHeld(arrow); };
    const auto along = [&](bool forth, bool back) { return forth ? 1.0f : back ? -1.0f : 0.0f; };
    const float z = along(held(Key::w, Key::up), held(Key::s, Key::down));
    // With both directions held, left wins over right, and for z forward wins over back.
    const float x = along(held(Key::d, Key::right) && !held(Key::a, Key::left), held(Key::a, Key::left));
    if (x == 0 && z == 0) return;
    ObserverManager::Instance->FreeMoveCamera(true);
    const float step = cameraMoveSpeed * FrameLoop::deltaTime();
    DoMoveCamera(x * step, z * step);
}

} // namespace game
