/*
 * Reports when a sphere comes into view, leaves it or moves to another distance band. Each late
 * frame builds the six planes of the chosen camera, works out a state for every sphere and
 * compares it with the one remembered under the same index. Only differences are told, after all
 * spheres have been checked.
 */
#include "engine/scene/CullingGroup.h"

#include <algorithm>
#include <array>

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CullingGroup, Component, bands, optional(camera), optional(from))

namespace {

// The six sides of what a camera sees. What is inside has no negative distance to any.
class Frustum {
public:
    explicit Frustum(const Camera& camera) {
        const Matrix4 seen = camera.projection() * camera.view();
        for (int side = 0; side < 6; ++side) {
            const float sign = side % 2 ? -1 : 1;
            std::array<float, 4>& plane = sides_[side];
            // A drawn point has -w <= x <= w, and likewise y and z, so each plane is the last row
            // plus or minus one of the others. Sides 0 and 1 come from x, 2 and 3 from y, 4 and 5
            // from z.
            for (int i = 0; i < 4; ++i) plane[i] = seen.rows[3][i] + sign * seen.rows[side / 2][i];
            const float length = Vector3{plane[0], plane[1], plane[2]}.magnitude();
            // With normals of length 1 the plane gives distances in world units, which can be
            // compared with a radius.
            for (float& each : plane) each /= length;
        }
    }
    bool meets(const CullingGroup::Sphere& sphere) const {
        const Vector3& at = sphere.center;
        return std::ranges::all_of(sides_, [&](const auto& plane) {
            return plane[0] * at.x + plane[1] * at.y + plane[2] * at.z + plane[3] > -sphere.radius;
        });
    }

private:
    std::array<std::array<float, 4>, 6> sides_;
};

} // namespace

int CullingGroup::frameOrder() const {
    return FrameOrder::followers;
}

void CullingGroup::onLateFrame() {
    const Camera* eye = camera ? camera.get() : Camera::current();
    // Without a camera nothing is told and the last states remain.
    if (!eye) return;
    const Frustum frustum(*eye);
    const Vector3 origin = (from ? from.get() : eye->object())->position();
    // Added spheres start unseen in band 0, so one that is in that state on its first frame is not
    // told. Dropped ones vanish without a call.
    states_.resize(spheres.size());
    std::vector<std::pair<int32_t, State>> changed;
    for (std::size_t i = 0; i < spheres.size(); ++i) {
        const Sphere& sphere = spheres[i];
        const float distance = std::max(0.0f, Vector3::Distance(sphere.center, origin) - sphere.radius);
        State now;
        // Finds the first band that ends beyond the distance. With bands 10 and 20, 5 gives 0, 10
        // gives 1 and 25 gives 2, which is past the last. The bands must rise for this search.
        now.band = static_cast<int32_t>(std::ranges::upper_bound(bands, distance) - bands.begin());
        const bool isNear = bands.empty() || now.band < static_cast<int32_t>(bands.size());
        now.seen = isNear && frustum.meets(sphere);
        if (now == states_[i]) continue;
        states_[i] = now;
        changed.emplace_back(static_cast<int32_t>(i), now);
    }
    // Called after the loop, so a handler may change spheres or call forget() without disturbing
    // it.
    for (const auto& [index, state] : changed) onChanged(index, state.seen, state.band);
}

} // namespace game
