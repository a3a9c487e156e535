#pragma once

#include <utility>
#include <vector>

#include "client/ui/lock/LockUI.h"
#include "core/generic/Enum.h"
#include "engine/scene/Camera.h"

namespace game {

class Canvas;
class Graphic;

// Says what the pointer may reach: nothing while the interface is locked. Beside a canvas, it also leaves out
// elements there, and on canvases below, that players see from behind or not at all.
class CustomRaycaster : public Component {
public:
    GAME_NESTED_ENUM(BlockingObjects, None, TwoD, ThreeD, All)

    bool ignoreReversedGraphics = true;
    // Whether colliders hide what lies behind them on a canvas in the world. They are all of one kind.
    BlockingObjects blockingObjects = BlockingObjects::None;
    Layers m_BlockingMask; // of those colliders

    static bool IsLocked() { return !lockedStates.empty(); }
    // Call it when the line is lost: whether the player waits for what he has pressed, or has done so in
    // vain. Other locks come of the game, at any time. It is true once for each press.
    static bool takeUnansweredPress() { return std::exchange(isUnanswered, false); }
    static bool isAllowed(const Graphic&) { return !IsLocked(); }

    // None is a lock without an end: only clearing removes it.
    static void addLockState(LockUI::LockState* state) { lockedStates.push_back(state); }
    static bool removeLockState(const LockUI::LockState* state); // false when it has ended already
    static void clearLockState() { lockedStates.clear(); }
    // Takes the seconds off all locks: called once a frame.
    static void countDown(float seconds);

    Canvas* canvas() const;
    Camera* eventCamera() const; // that sees the canvas; none when it lies on the screen
    // Whether an element can be hit at a point of the screen.
    bool reaches(const Graphic& element, Vector2 point) const;
    COMPONENT

private:
    friend class LockUI;
    inline static int32_t pressedLock = 0;   // the last one that comes of a press
    inline static bool isUnanswered = false; // that press
    inline static std::vector<LockUI::LockState*> lockedStates;
};

} // namespace game
