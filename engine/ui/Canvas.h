#pragma once

#include <optional>

#include "core/generic/Enum.h"
#include "core/math/Vector2.h"
#include "engine/scene/Camera.h"

namespace game {

// The root of elements that are drawn together. The highest order lies on top, also for the pointer, across
// all canvases; within one, later siblings lie over earlier ones and children over parents. A canvas below
// another has an order of its own. While it is disabled, nothing on it is seen or hit.
//
// On the screen and before a camera, places count in pixels of the screen, and the scale of its object is
// that of the whole interface. In the world it stands where its object is.
class Canvas : public Component {
public:
    GAME_NESTED_ENUM(Mode, Screen, Camera, World)

    Mode mode = Mode::Screen;
    Ref<Camera> camera; // that draws it before itself, or sees it in the world; none for the current one
    int32_t sortingOrder = 0;
    // The screen that it was made for: it grows so that this always fits, and turns as a phone does. 0: it
    // keeps its size.
    Vector2 reference;

    // The nearest one at or above an element, or none; the topmost one.
    static Canvas* of(const SceneObject& element);
    static Canvas* rootOf(const SceneObject& element);

    float scaleFactor() const { return object()->scale().x; }
    // A place of its elements on the screen.
    Vector2 toScreen(const Vector3& place) const;
    // The place under a point of the screen, on the plane of an element; none when the camera's view misses
    // it.
    std::optional<Vector3> fromScreen(Vector2 point, const SceneObject& plane) const;
    // The same as the element sees it, whichever canvas it is on.
    static std::optional<Vector2> toLocal(Vector2 point, const SceneObject& element);

    void onEnable() override;
    void bare() override; // spans the screen
    COMPONENT

private:
    void fit();
    Camera* seenBy() const;
};

} // namespace game
