#pragma once

#include <limits>
#include <optional>
#include <vector>

#include "core/math/Ray.h"
#include "core/math/Vector2.h"
#include "engine/objects/Component.h"
#include "engine/scene/Layers.h"

namespace game {

class Collider;
class Mesh;

struct RayHit {
    Collider* collider = nullptr;
    float distance = 0;
    Vector3 point;
    Vector2 textureCoordinate; // 0 but for meshes
};

// A shape that rays hit while it is enabled on an active object. It has no other physics.
class Collider : public Component {
public:
    // All that a ray hits, the nearest first.
    static std::vector<RayHit> hits(const Ray& ray, Layers layers = {},
                                    float distance = std::numeric_limits<float>::infinity());
    // Only the nearest.
    static std::optional<RayHit> hit(const Ray& ray, Layers layers = {},
                                     float distance = std::numeric_limits<float>::infinity());

    // Where a ray hits this one.
    virtual std::optional<RayHit> hitBy(const Ray& ray) const = 0;

    void onEnable() override;
    void onDisable() override;
    COMPONENT
};

// A box along the axes of its object.
class BoxCollider : public Collider {
public:
    Vector3 center; // as the object sees it, like the size
    Vector3 size = Vector3::one;

    Vector3 closestPoint(const Vector3& point) const; // the point itself when it is inside
    std::optional<RayHit> hitBy(const Ray& ray) const override;
    COMPONENT
};

// The triangles of a mesh, from both sides.
class MeshCollider : public Collider {
public:
    Ref<Mesh> mesh;

    std::optional<RayHit> hitBy(const Ray& ray) const override;
    COMPONENT
};

} // namespace game
