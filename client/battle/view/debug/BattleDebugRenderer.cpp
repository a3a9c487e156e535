/*
 * Draws lines, circles and boxes into the scene for developers and keeps a list of them by id.
 * Each shape is a scene object of its own with a line and a countdown, and it destroys itself when
 * its time is up. The renderer holds only references, which become empty then, so it passes over
 * such entries and clears them out when the next shape is added.
 */
#include "client/battle/view/debug/BattleDebugRenderer.h"

#include <cmath>

#include "core/math/PlaneGeometry.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"

namespace game {

// Lifts circles and boxes a little above height 0. The points of a line are taken as given.
constexpr float aboveGround = 0.1f;

BattleDebugPrimitive& BattleDebugPrimitive::create(const char* name, std::vector<Vector3> points) {
    // One counter serves all shapes, so an id is unique among them and can be the key in the
    // renderer's map.
    static int32_t idGenerator = 0;
    SceneObject* const object = SceneObject::create(name);
    auto* const line = object->add<Line>();
    line->points = std::move(points);
    line->startWidth = line->endWidth = 0.1f;
    auto* const made = object->add<BattleDebugPrimitive>();
    made->id = ++idGenerator;
    return *made;
}

BattleDebugPrimitive& BattleDebugPrimitive::CreateLine(const Vector3& org, const Vector3& end) {
    return create("Line", {org, end});
}

BattleDebugPrimitive& BattleDebugPrimitive::CreateCircle(float x, float z, float range) {
    std::vector<Vector3> points;
    for (int i = 0; i <= 20; ++i) {
        // Twenty steps of 18 degrees: i = 0 gives 18, i = 19 gives 360, and i = 20 gives 18 again.
        // The last point thus equals the first exactly, and the circle is closed.
        const float angle = 18 * MathHelper::Deg2Rad * static_cast<float>(i % 20 + 1);
        points.emplace_back(x + std::sin(angle) * range, aboveGround, z + std::cos(angle) * range);
    }
    return create("Circle", std::move(points));
}

BattleDebugPrimitive& BattleDebugPrimitive::CreateBox(float x, float z, float width, float height,
                                                      float angle, bool alignLongBox) {
    // Half of what the width has beyond 40. For width 60 and height 10 the shift is 10, so the box
    // runs from -20 to 40; up to width 40 it stays centred.
    const float longer = width > height ? std::max((width - 40) * 20 / 40, 0.0f) : 0;
    const float shift = alignLongBox ? longer : 0, h = height / 2;
    const float left = shift - width / 2, right = shift + width / 2;
    std::vector<Vector3> points{{left, 0, -h}, {left, 0, h}, {right, 0, h}, {right, 0, -h}, {left, 0, -h}};
    // Turned first and moved afterwards, so the box turns about (x, z), which is not its middle
    // when it is shifted.
    for (Vector3& each : points) each = MathHelper::RotateVector(each, angle) + Vector3(x, aboveGround, z);
    return create("Box", std::move(points));
}

void BattleDebugPrimitive::onFrame() {
    if ((duration_ -= FrameLoop::deltaTime()) <= 0) object()->destroy();
}

BattleDebugRenderer& BattleDebugRenderer::instance() {
    if (auto* const found = Scenes::find<BattleDebugRenderer>()) return *found;
    return *SceneObject::create("BattleDebugRenderer")->add<BattleDebugRenderer>();
}

void BattleDebugRenderer::DrawLine(const Vector3& org, const Vector3& end, const Color& color) {
    BattleDebugPrimitive& line = BattleDebugPrimitive::CreateLine(org, end);
    // Both ends get the colour. Circles and boxes keep the line's own.
    line.object()->get<Line>()->colors = {color, color};
    add(line);
}

void BattleDebugRenderer::add(BattleDebugPrimitive& primitive) {
    // Shapes that have ended are dropped here, so the map does not grow with each one ever drawn.
    std::erase_if(dictPrimitive_, [](const auto& each) { return !each.second; });
    dictPrimitive_[primitive.id] = &primitive;
}

std::vector<BattleDebugPrimitive*> BattleDebugRenderer::primitives() const {
    std::vector<BattleDebugPrimitive*> all;
    for (const auto& [id, each] : dictPrimitive_) {
        if (each) all.push_back(each);
    }
    return all;
}

} // namespace game
