/*
 * Finds what rays hit among the enabled colliders. A query walks the shared list, skips other
 * layers and asks each shape through hitBy, which works in the object's own space. The shape
 * supplies the distance, and a mesh its texture coordinate too; the query then fills in the
 * collider and the point. So a result taken straight from hitBy lacks those two.
 */
#include "engine/scene/Collider.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"
#include "engine/scene/Mesh.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Collider, Component)
AUTHORED(BoxCollider, Collider, center, size)
AUTHORED(MeshCollider, Collider, mesh)

static std::vector<Collider*> colliders; // that are enabled

void Collider::onEnable() {
    colliders.push_back(this);
}
void Collider::onDisable() {
    std::erase(colliders, this);
}

std::vector<RayHit> Collider::hits(const Ray& ray, Layers layers, float distance) {
    std::vector<RayHit> all;
    for (Collider* each : colliders) {
        if (!layers.has(each->object()->layer)) continue;
        auto hit = each->hitBy(ray);
        // A hit exactly at the limit still counts.
        if (!hit || hit->distance > distance) continue;
        hit->collider = each;
        hit->point = ray.GetPoint(hit->distance);
        all.push_back(*hit);
    }
    // Colliders at equal distance stay in the order in which they were enabled.
    std::ranges::stable_sort(all, {}, &RayHit::distance);
    return all;
}

std::optional<RayHit> Collider::hit(const Ray& ray, Layers layers, float distance) {
    const std::vector<RayHit> all = hits(ray, layers, distance);
    if (all.empty()) return std::nullopt;
    return all[0];
}

namespace {

// A ray as an object sees it. Its direction is as long as one step in the world, so distances stay the same.
struct LocalRay {
    Vector3 origin, direction;

    // The direction is not normalized on purpose. On an object scaled by 2 a step of 1 in the
    // world is 0.5 here, so a side 5 away in local units is reached after 5 / 0.5 = 10 steps, the
    // distance in the world.
    LocalRay(const Ray& ray, const SceneObject& object)
        : origin(object.toLocal(ray.origin)), direction(object.toLocal(ray.GetPoint(1)) - origin) {}
};

} // namespace

std::optional<RayHit> BoxCollider::hitBy(const Ray& ray) const {
    const LocalRay local(ray, *object());
    const auto distance = Bounds{center, size / 2}.hit(local.origin, local.direction);
    if (!distance) return std::nullopt;
    return RayHit{.distance = *distance};
}

Vector3 BoxCollider::closestPoint(const Vector3& point) const {
    const Vector3 local = object()->toLocal(point) - center;
    // Measured from the center, each coordinate is held within half the size: with size 2, 3
    // becomes 1 and 0.4 stays. Sizes must not be negative, as clamp needs its lower end first.
    const auto within = [](float value, float size) { return std::clamp(value, -size / 2, size / 2); };
    return object()->toWorld(
        center + Vector3(within(local.x, size.x), within(local.y, size.y), within(local.z, size.z)));
}

std::optional<RayHit> MeshCollider::hitBy(const Ray& ray) const {
    if (!mesh) return std::nullopt;
    const LocalRay local(ray, *object());
    // Spares the triangles when the ray misses the whole box. The bounds must enclose all
    // vertices, or hits outside them are lost.
    if (!mesh->bounds.hit(local.origin, local.direction)) return std::nullopt;
    std::optional<RayHit> nearest;
    for (const auto& triangles : mesh->triangles) {
        for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
            const uint32_t corners[] = {triangles[i], triangles[i + 1], triangles[i + 2]};
            const Vector3 a = mesh->vertices[corners[0]];
            const Vector3 toB = mesh->vertices[corners[1]] - a, toC = mesh->vertices[corners[2]] - a;
            const Vector3 across = Vector3::Cross(local.direction, toC);
            const float size = Vector3::Dot(toB, across);
            // The ray runs along the triangle's plane, or the triangle has no area. Otherwise the
            // sign of size tells the side, and both signs are accepted.
            if (size == 0) continue;
            const Vector3 away = local.origin - a;
            const float b = Vector3::Dot(away, across) / size; // the point's share of each corner
            const Vector3 side = Vector3::Cross(away, toB);
            const float c = Vector3::Dot(local.direction, side) / size;
            const float distance = Vector3::Dot(toC, side) / size;
            // Outside the triangle, behind the origin, or no nearer than what was found; of equal
            // distances the earlier triangle stays.
            if (b < 0 || c < 0 || b + c > 1 || distance < 0 || (nearest && distance >= nearest->distance)) {
                continue;
            }
            nearest = RayHit{.distance = distance};
            if (const auto& places = mesh->textureCoordinates; !places.empty()) {
                // Weights the corners by the point's shares: b = 0.25 and c = 0.25 leave 0.5 for
                // the first corner.
                nearest->textureCoordinate =
                    places[corners[0]] * (1 - b - c) + places[corners[1]] * b + places[corners[2]] * c;
            }
        }
    }
    return nearest;
}

} // namespace game
