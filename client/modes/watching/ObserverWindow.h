#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "client/battle/view/UnitLink.h"
#include "client/ui/windows/WidgetWindow.h"
#include "core/generic/Enum.h"
#include "data/field/BattleType.h"
#include "engine/animation/Curve.h"
#include "engine/ui/Button.h"

namespace game {

class AvatarGuildSchema;
class BattleSimulation;
class DungeonUI;

// What the player sees of a battle of others: their interface, who fights, and the fight from where he likes.
// He follows a fighter, or looks around by touch, mouse and keys. ObserverManager has it; a kind of battle
// that shows its players derives from it, and does so in DoInvalidate.
class ObserverWindow : public WidgetWindow {
public:
    GAME_NESTED_ENUM(CamDir, normal, reverse) // reverse: from the other side
    using TeamIds = std::vector<uint64_t>;

    // --- Set by its template ---
    Ref<DungeonUI> ui;                         // or none: then it is that of the players
    Ref<SceneObject> dungeonUIPivot;           // where that joins the window; none for the window itself
    Curve curve{{{0, 0, 1, 1}, {1, 1, 1, 1}}}; // of a move or zoom, from 0 to 1
    float lerpTime = 0.3f;                     // seconds that one takes
    float zoomMouseWheelSpeed = 60;            // metres for ten notches
    float cameraMoveSpeed = 10;                // by keys, metres in a second
    float zoomTouchRate = 0.05f;               // metres for a pixel between two fingers
    float cameraCurrentDis = 30, MAX_CAMERA_DISTANCE = 40, MIN_CAMERA_DISTANCE = 10;
    float ROTATION_X = 40; // degrees by which it looks down
    Ref<Button> Btn_Exit;

    // --- The battle ---
    std::vector<UnitLink> players, players2;                             // the red and the blue side
    std::map<uint64_t, std::shared_ptr<AvatarGuildSchema>> cacheAvatars; // of them, once they have come
    UnitLink selectedEntity;                                             // whom he follows, or none
    uint64_t selectedUid() const { return selectedEntity ? selectedEntity->getUid() : 0; }

    ObserverWindow();
    // Returns the interface that shows the battle.
    DungeonUI* Init(BattleSimulation& simulation, BattleType type);
    void SetData(BattleType type, const TeamIds& redTeam, const TeamIds& blueTeam);
    void AddPlayer(Monster& monster, int32_t teamFlag); // 0 red, 1 blue; nobody else is listed
    void RemovePlayer(const Monster& monster, int32_t teamFlag);
    void select(Monster* monster);
    virtual void Clear();
    virtual void Exit(); // asks the player whether he wants to leave

    // --- The camera ---
    Vector3 CameraviewPos; // the point on the ground at which it looks
    std::function<Vector3(const Vector3& viewPos, float distance)> CorrectObserverCameraPos; // or none
    void UpdateCamera();
    void SetBattleCameraPosition(const Vector3& pos); // of the camera itself
    void DoMoveCamera(float x, float z);              // as he sees it; within the range of ObserverManager
    bool CameraMoveMainTarget(); // moves smoothly to the fighter whom it follows; false for none
    std::pair<Vector3, float> CameraFocusPos() const; // at which it looks, and from how far
    void ClickMinimapFocus(const Vector3& pos);
    void LerpZoom(float distance);
    void processZoom3(float wheel);                    // smoothly, by a turn of the mouse wheel
    void MoveCameraHeight(float moveValue, bool lerp); // nearer by so much

    bool closeOthers() const override { return false; }
    bool shouldBeClosedByOthers() const override { return false; }
    void Show(bool show) override;
    void onCreate() override;
    void onFrame() override;
    void onDestroy() override;
    COMPONENT

protected:
    BattleSimulation* simul() const { return simul_; }

private:
    Vector3 middle() const;
    Vector3 CalcCameraPos();
    Vector3 CalcMoveValue(float x, float z) const; // on the ground, for a move as he sees it
    float clampDistance(float distance) const;
    std::vector<UnitLink>* side(int32_t teamFlag); // null for neither
    void LoadAvatar(uint64_t teamId);

    void readPointer();
    void readKeys();
    Routine drag();
    Routine pinch();
    Routine VectorLerpMove(Vector3 end);
    Routine zoomTo(float end);

    BattleSimulation* simul_ = nullptr;
    CamDir camDir_ = CamDir::normal;
    Running drag_, pinch_, move_, zoom_;
};

} // namespace game
