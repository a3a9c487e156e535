#pragma once

#include <vector>

#include "core/generic/Enum.h"
#include "core/generic/Event.h"
#include "core/math/Ray.h"
#include "core/math/Vector2.h"
#include "core/values/Color.h"
#include "engine/assets/Texture.h"
#include "engine/objects/SceneObject.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Matrix4.h"
#include "engine/scene/PostEffects.h"

namespace game {

// Sees the scene from its object, along its forward direction. All of this holds without a screen too.
//
// Points of the screen, or of the target, are in pixels from its lower left corner, those of the viewport in
// parts of the picture, 0 to 1. Their z is the distance in front of the camera, negative behind it.
class Camera : public Component {
public:
    // A part of the screen or of the target, 0 to 1 from the lower left corner.
    struct Viewport {
        float x = 0, y = 0, width = 1, height = 1;
        void authored(Authored& fields);
        bool operator==(const Viewport&) const = default;
    };
    GAME_NESTED_ENUM(Clear, All, Depth, Nothing) // what goes before it draws

    bool main = false;      // the one that shows the game, when there are several
    float fieldOfView = 60; // from top to bottom, in degrees
    bool orthographic = false;
    float orthographicSize = 5; // half of the height that it sees
    float nearPlane = 0.3f;
    float farPlane = 1000;
    Viewport viewport;
    Layers layers;     // that it sees
    int32_t order = 0; // later ones draw over earlier ones
    Clear clear = Clear::All;
    Color background;
    Ref<Texture> target; // none for the screen
    PostEffects effects;

    // What it sees now, in so many pixels: empty without a screen, which says how it is done.
    static std::function<Picture(Camera& camera, int32_t width, int32_t height)> photographer;
    Picture photograph(int32_t width, int32_t height) {
        return photographer ? photographer(*this, width, height) : Picture();
    }

    // Before and after each one draws.
    static Event<Camera&> beforeDrawing, afterDrawing;

    // The first active one that is marked as main, else the first active one; or none.
    static Camera* current();
    // All active ones, in their drawing order.
    static std::vector<Camera*> all();

    Vector3 toViewport(const Vector3& point) const;
    Vector3 toWorld(const Vector3& viewportPoint) const;
    Vector3 toScreen(const Vector3& point) const;
    Vector3 screenToWorld(const Vector3& screenPoint) const;
    Vector3 screenToViewport(const Vector3& screenPoint) const;
    Ray ray(const Vector2& screenPoint) const;

    Vector2 pixels() const; // of the target or the screen
    float aspect() const;   // width by height of what it draws there

    // Maps points as the camera sees them, x to the right, y up, z ahead, to -1 to 1 on the picture.
    Matrix4 projection() const;
    void setProjection(const Matrix4& projection) { ownProjection_ = projection; }
    void resetProjection() { ownProjection_.reset(); }
    Matrix4 view() const; // from the world to how the camera sees it

    void onEnable() override;
    void onDisable() override;
    COMPONENT

private:
    std::optional<Matrix4> ownProjection_;
};

} // namespace game
