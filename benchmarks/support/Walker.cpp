/*
 * Builds a figure of boxes, one for each bone, all in one skinned part, with a clip that swings
 * every bone. makeWalker goes from parent to child and adds the box, bind pose and node of a bone
 * in the same pass, so one index means the same bone in all these lists. makeWalk numbers its
 * tracks by the same order of names.
 */
#include "benchmarks/support/Walker.h"

#include <cmath>

namespace game {

namespace {

constexpr int boneCount = 20;

// Four limbs below the hips, which are the first bone; each has the others below one another.
int32_t parentOf(int32_t bone) {
    // Bones 1 to 4 hang on bone 0, and each later one on the bone four before it: 17, 13, 9, 5 and
    // 1 are one limb. Bone 0 would get itself, so makeWalker handles it apart.
    return bone < 5 ? 0 : bone - 4;
}

// Adds a box with soft edges: its sides share their corners, as those of most models do.
void addBox(Shape& shape, const Vector3& center, uint16_t bone) {
    const auto first = static_cast<uint32_t>(shape.vertices.size());
    for (int corner = 0; corner < 8; ++corner) {
        // Each bit of the corner's number chooses a side: 5 is binary 101, so x and z are 1 and y
        // is -1.
        const Vector3 way(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, corner & 4 ? 1 : -1);
        shape.vertices.push_back(center + way * 0.1f);
        shape.normals.push_back(Vector3::Normalize(way));
        shape.weights.push_back({{bone}, {1}});
    }
    constexpr uint32_t sides[][4] = {{0, 2, 3, 1}, {5, 7, 6, 4}, {4, 6, 2, 0},
                                     {1, 3, 7, 5}, {2, 6, 7, 3}, {4, 0, 1, 5}};
    for (const auto& side : sides) {
        // Two triangles share the first and third corner of a side: {0, 2, 3, 1} gives 0, 2, 3 and
        // 0, 3, 1.
        for (const int corner : {0, 1, 2, 0, 2, 3}) shape.triangles[0].push_back(first + side[corner]);
    }
}

Motion makeWalk(const std::vector<std::string>& bones) {
    Motion walk;
    walk.length = 1;
    walk.bones = bones;
    std::vector<float>& times = walk.times.emplace_back();
    for (int i = 0; i <= 30; ++i) times.push_back(static_cast<float>(i) / 30);
    for (uint32_t bone = 0; bone < bones.size(); ++bone) {
        Motion::Track& track = walk.tracks.emplace_back();
        track.bone = bone;
        track.property = Motion::Property::Rotation;
        for (const float time : times) {
            // The bone's number shifts the phase by one radian each, so the bones do not swing in
            // step.
            const Quaternion turn =
                Quaternion::Euler(30 * std::sin(time * 6 + static_cast<float>(bone)), 0, 0);
            track.values.insert(track.values.end(), {turn.x, turn.y, turn.z, turn.w});
        }
    }
    Motion::Track& hips = walk.tracks.emplace_back();
    // The height stays within 0.05 of 1, which is where makeWalker puts bone 0.
    for (const float time : times) hips.values.insert(hips.values.end(), {0, 1 + std::sin(time * 6) / 20, 0});
    return walk;
}

} // namespace

ModelContent makeWalker() {
    ModelContent model;
    model.materials = {{.name = "skin", .values = {{Material::mainColor, Color{0.9f, 0.7f, 0.5f, 1}}}}};
    ModelContent::Part& body = model.parts.emplace_back();
    body.shape.triangles.resize(1);
    body.materials = {0};
    std::vector<Vector3> places;
    std::vector<std::string> names;
    ModelContent::Node carrier{.name = "body", .part = 0};
    for (int32_t bone = 0; bone < boneCount; ++bone) {
        const int limb = bone % 4; // two legs and two arms
        // Bone 1 is limb 1 and starts at 0.2 beside the hips; bone 5 is the same limb, 0.25 lower.
        // Limbs 2 and 3 start 0.6 higher and go up by 0.15.
        const Vector3 step = bone < 5 ? Vector3(limb % 2 ? 0.2f : -0.2f, limb < 2 ? 0 : 0.6f, 0)
                                      : Vector3(0, limb < 2 ? -0.25f : 0.15f, 0);
        const Vector3 at = bone == 0 ? Vector3(0, 1, 0) : places[parentOf(bone)] + step;
        places.push_back(at);
        names.push_back("bone" + std::to_string(bone));
        addBox(body.shape, at, static_cast<uint16_t>(bone));
        // No bone is turned at rest, so the inverse of its pose is just a shift by its negated
        // place.
        body.shape.bindPoses.push_back(
            {{{{1, 0, 0, -at.x}, {0, 1, 0, -at.y}, {0, 0, 1, -at.z}, {0, 0, 0, 1}}}});
        model.nodes.push_back({.name = names.back(),
                               .parent = bone == 0 ? -1 : parentOf(bone),
                               .position = bone == 0 ? at : step});
        carrier.bones.push_back(bone);
    }
    body.shape.updateBounds();
    // Added after the bones, so that a bone's index is its node's index too and can serve as a
    // parent.
    model.nodes.push_back(std::move(carrier));
    model.clips = {{"walk", makeWalk(names)}};
    return model;
}

} // namespace game
