/*
 * Builds a jointed human figure out of boxes, with its skeleton and four clips. makeFigure walks
 * the table of limbs once, and each row gives a bone, a box bound to that bone and the bind pose
 * that belongs to it. The number of a row is therefore also the number of its node, its joint and
 * its bind pose. makeClips describes movements as angles by bone name, and makeMotion turns them
 * into tracks, so the names in the clips must match those in the table.
 */
#include <algorithm>
#include <map>

#include "tools/SampleAssets/Models.h"

namespace game {

namespace {

// These values are places in two lists of makeFigure, the materials and the triangles of the
// shape, so their order must match the materials there.
enum Surface { clothes, skin, leather };

// A bone below another one, and the box that it moves; places as the bone sees them.
struct Limb {
    const char* name;
    const char* parent;
    // Counted from the parent bone, whereas the center of the box is counted from this one.
    Vector3 position;
    Vector3 center, size; // no size for no box
    Surface surface;
};

const Limb limbs[] = {
    {"Bip01", "", {0, 0.93f, 0}, {0, 0.05f, 0}, {0.32f, 0.2f, 0.2f}, clothes},
    {"Bip01 Spine", "Bip01", {0, 0.15f, 0}, {0, 0.22f, 0}, {0.4f, 0.45f, 0.22f}, clothes},
    {"Bip01 Neck", "Bip01 Spine", {0, 0.45f, 0}, {0, 0.03f, 0}, {0.1f, 0.08f, 0.1f}, skin},
    {"Bip01 Head", "Bip01 Neck", {0, 0.06f, 0}, {0, 0.105f, 0.01f}, {0.19f, 0.21f, 0.2f}, skin},
    {"Bip01 L UpperArm", "Bip01 Spine", {-0.26f, 0.4f, 0}, {0, -0.13f, 0}, {0.1f, 0.3f, 0.12f}, clothes},
    {"Bip01 L Forearm", "Bip01 L UpperArm", {0, -0.28f, 0}, {0, -0.12f, 0}, {0.08f, 0.25f, 0.09f}, skin},
    {"Bip01 L Hand", "Bip01 L Forearm", {0, -0.25f, 0}, {0, -0.05f, 0}, {0.07f, 0.11f, 0.09f}, skin},
    {"Bip01 R UpperArm", "Bip01 Spine", {0.26f, 0.4f, 0}, {0, -0.13f, 0}, {0.1f, 0.3f, 0.12f}, clothes},
    {"Bip01 R Forearm", "Bip01 R UpperArm", {0, -0.28f, 0}, {0, -0.12f, 0}, {0.08f, 0.25f, 0.09f}, skin},
    {"Bip01 R Hand", "Bip01 R Forearm", {0, -0.25f, 0}, {0, -0.05f, 0}, {0.07f, 0.11f, 0.09f}, skin},
    {"Bip01 L Thigh", "Bip01", {-0.1f, 0, 0}, {0, -0.21f, 0}, {0.15f, 0.44f, 0.17f}, clothes},
    {"Bip01 L Calf", "Bip01 L Thigh", {0, -0.43f, 0}, {0, -0.2f, 0}, {0.12f, 0.42f, 0.14f}, leather},
    {"Bip01 L Foot", "Bip01 L Calf", {0, -0.42f, 0}, {0, -0.04f, 0.05f}, {0.12f, 0.08f, 0.26f}, leather},
    {"Bip01 R Thigh", "Bip01", {0.1f, 0, 0}, {0, -0.21f, 0}, {0.15f, 0.44f, 0.17f}, clothes},
    {"Bip01 R Calf", "Bip01 R Thigh", {0, -0.43f, 0}, {0, -0.2f, 0}, {0.12f, 0.42f, 0.14f}, leather},
    {"Bip01 R Foot", "Bip01 R Calf", {0, -0.42f, 0}, {0, -0.04f, 0.05f}, {0.12f, 0.08f, 0.26f}, leather},
};

void addBox(Shape& shape, std::vector<uint32_t>& triangles, const Vector3& center, const Vector3& size,
            uint16_t bone) {
    // Each side has four corners of its own, 24 in a box, because corners shared between sides
    // could not have a flat normal for each.
    for (int side = 0; side < 6; ++side) {
        Vector3 normal, across, up;
        const int axis = side / 2;
        // Sides 0 and 1 look along x, 2 and 3 along y, 4 and 5 along z, the even ones in the
        // positive direction.
        normal[axis] = side % 2 ? -1 : 1;
        across[(axis + 1) % 3] = 1;
        // Taking up from across and normal turns it round along with the normal. The corners below
        // therefore run the same way round on all six sides, seen from outside.
        up = Vector3::Cross(across, normal);
        const auto first = static_cast<uint32_t>(shape.vertices.size());
        for (const auto& [x, y] : {std::pair{-1.0f, -1.0f}, {-1.0f, 1.0f}, {1.0f, 1.0f}, {1.0f, -1.0f}}) {
            // Normal, across and up together give a corner of a cube from -1 to 1, which half the
            // size stretches: a box 0.4 wide ends 0.2 to each side of its center.
            shape.vertices.push_back(center + Vector3::Scale(normal + across * x + up * y, size / 2));
            shape.normals.push_back(normal);
            // One bone has the whole share, so a box moves stiffly with its limb and does not bend
            // at the joints.
            shape.weights.push_back({{bone}, {1}});
        }
        for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(first + corner);
    }
}

// --- Clips ---

// How a bone turns: angles in degrees at times in seconds. Positive ones about x lead a hanging limb
// backwards.
struct Turn {
    const char* bone;
    // There must be at least one key, with the times rising: the last one is taken for the end of
    // the track. A single key holds one pose.
    std::vector<std::pair<float, Vector3>> angles;
};

// Makes a rotation track for each turn and a position track for the hips. Bones and lists of times
// are kept once in the motion, and tracks refer to them by index.
Motion makeMotion(const std::vector<Turn>& turns, const std::vector<std::pair<float, Vector3>>& hips) {
    Motion motion;
    const auto addTrack = [&](const char* bone, Motion::Property property, const auto& keys,
                              const auto& add) {
        std::vector<float> times;
        Motion::Track track{.property = property};
        for (const auto& [time, value] : keys) {
            times.push_back(time);
            add(track.values, value);
        }
        // When the search finds nothing, the index equals the size of the list, which is just
        // where the new entry then goes. The index must therefore be taken before adding.
        track.bone = static_cast<uint32_t>(std::ranges::find(motion.bones, bone) - motion.bones.begin());
        if (track.bone == motion.bones.size()) motion.bones.emplace_back(bone);
        // Tracks with exactly the same times share one list, as the limbs of a run made by swing
        // do.
        track.times = static_cast<uint32_t>(std::ranges::find(motion.times, times) - motion.times.begin());
        if (track.times == motion.times.size()) motion.times.push_back(times);
        // The clip lasts as long as its longest track.
        motion.length = std::max(motion.length, times.back());
        motion.tracks.push_back(std::move(track));
    };
    for (const Turn& turn : turns) {
        addTrack(turn.bone, Motion::Property::Rotation, turn.angles, [](auto& values, const Vector3& angles) {
            // Four numbers for a key, in the order x, y, z, w, which ModelWriter relies on when it
            // mirrors them.
            const Quaternion to = Quaternion::Euler(angles);
            values.insert(values.end(), {to.x, to.y, to.z, to.w});
        });
    }
    addTrack("Bip01", Motion::Property::Position, hips, [](auto& values, const Vector3& offset) {
        // The track holds whole positions and not offsets, so the resting place is added: -0.01 in
        // the idle clip becomes a height of 0.92. Without it the hips would drop to the ground.
        const Vector3 to = limbs[0].position + offset;
        values.insert(values.end(), {to.x, to.y, to.z});
    });
    return motion;
}

// A limb that swings to and fro during a step of each foot.
Turn swing(const char* bone, float one, float other) {
    // The last key repeats the first, so the clip can start again without a jump.
    return {bone, {{0, {one, 0, 0}}, {0.35f, {other, 0, 0}}, {0.7f, {one, 0, 0}}}};
}

std::vector<ModelContent::Clip> makeClips() {
    // Breathing, two seconds long: the spine and arms move by 2 degrees and the hips sink by a
    // centimetre, and the end is the same as the start.
    Motion idle = makeMotion({{"Bip01", {{0, {}}}},
                              {"Bip01 Spine", {{0, {}}, {1, {2, 0, 0}}, {2, {}}}},
                              {"Bip01 L UpperArm", {{0, {0, 0, -6}}, {1, {2, 0, -8}}, {2, {0, 0, -6}}}},
                              {"Bip01 R UpperArm", {{0, {0, 0, 6}}, {1, {2, 0, 8}}, {2, {0, 0, 6}}}},
                              {"Bip01 R Forearm", {{0, {-10, 0, 0}}}},
                              {"Bip01 L Thigh", {{0, {}}}},
                              {"Bip01 R Thigh", {{0, {}}}},
                              {"Bip01 L Calf", {{0, {}}}},
                              {"Bip01 R Calf", {{0, {}}}}},
                             {{0, {}}, {1, {0, -0.01f, 0}}, {2, {}}});
    // Arms swing against the legs: at 0 the left thigh is in front at -40 while the left arm is
    // behind at 40. The hips rise in the middle of each step, at 0.175 and 0.525.
    Motion run =
        makeMotion({{"Bip01", {{0, {}}}},
                    {"Bip01 Spine", {{0, {8, -8, 0}}, {0.35f, {8, 8, 0}}, {0.7f, {8, -8, 0}}}},
                    swing("Bip01 L Thigh", -40, 35),
                    swing("Bip01 R Thigh", 35, -40),
                    swing("Bip01 L Calf", 15, 60),
                    swing("Bip01 R Calf", 60, 15),
                    swing("Bip01 L UpperArm", 40, -35),
                    swing("Bip01 R UpperArm", -35, 40),
                    {"Bip01 L Forearm", {{0, {-60, 0, 0}}}},
                    {"Bip01 R Forearm", {{0, {-60, 0, 0}}}}},
                   {{0, {}}, {0.175f, {0, 0.06f, 0}}, {0.35f, {}}, {0.525f, {0, 0.06f, 0}}, {0.7f, {}}});
    // Steps sound when a thigh is farthest in front, the left one at 0 and the right one at 0.35.
    // The arguments must be int32_t, the type that ModelWriter writes out.
    run.events = {{0, "footsound", 0}, {0.35f, "footsound", 1}};
    // The arm goes up until 0.25 and comes down by 0.4, with the spine turning from one side to
    // the other. The body lunges forward at the same moment, then everything returns to its start
    // at 0.7.
    Motion slash = makeMotion(
        {{"Bip01", {{0, {}}}},
         {"Bip01 Spine", {{0, {}}, {0.25f, {-10, 25, 0}}, {0.4f, {20, -25, 0}}, {0.7f, {}}}},
         {"Bip01 R UpperArm",
          {{0, {0, 0, 6}}, {0.25f, {-170, 0, 0}}, {0.4f, {-45, 0, -20}}, {0.7f, {0, 0, 6}}}},
         {"Bip01 R Forearm", {{0, {-10, 0, 0}}, {0.25f, {-50, 0, 0}}, {0.4f, {}}, {0.7f, {-10, 0, 0}}}},
         {"Bip01 L Thigh", {{0, {}}, {0.4f, {-25, 0, 0}}, {0.7f, {}}}},
         {"Bip01 R Thigh", {{0, {}}, {0.4f, {20, 0, 0}}, {0.7f, {}}}}},
        {{0, {}}, {0.4f, {0, -0.05f, 0.1f}}, {0.7f, {}}});
    // Falls over backwards and, unlike the other clips, ends in a different pose than it began.
    // The hips end 0.93 - 0.8 = 0.13 above the ground.
    Motion die =
        makeMotion({{"Bip01", {{0, {}}, {0.3f, {-15, 0, 0}}, {0.9f, {-88, 0, 0}}, {1.2f, {-90, 0, 0}}}},
                    {"Bip01 Spine", {{0, {}}, {0.3f, {15, 0, 0}}, {1.2f, {}}}},
                    {"Bip01 L UpperArm", {{0, {}}, {0.9f, {0, 0, -70}}, {1.2f, {0, 0, -75}}}},
                    {"Bip01 R UpperArm", {{0, {}}, {0.9f, {0, 0, 70}}, {1.2f, {0, 0, 75}}}},
                    {"Bip01 L Calf", {{0, {}}, {0.3f, {50, 0, 0}}, {1.2f, {10, 0, 0}}}},
                    {"Bip01 R Calf", {{0, {}}, {0.3f, {40, 0, 0}}, {1.2f, {}}}}},
                   {{0, {}}, {0.3f, {0, -0.15f, 0}}, {0.9f, {0, -0.8f, -0.3f}}, {1.2f, {0, -0.8f, -0.3f}}});
    return {{"Idle", idle}, {"Run", run}, {"Slash", slash}, {"Die", die}};
}

} // namespace

ModelContent makeFigure(const Color& color) {
    ModelContent model;
    const auto material = [](const char* name, const Color& color) {
        return MaterialContent{.name = name, .values = {{Material::mainColor, color}}};
    };
    model.materials = {material("Clothes", color), material("Skin", {0.85f, 0.65f, 0.5f, 1}),
                       material("Leather", {0.35f, 0.22f, 0.12f, 1})};
    ModelContent::Part& body = model.parts.emplace_back();
    body.shape.name = "Body";
    // One list of triangles for each material. It must have its size before the loop, which picks
    // a list by the limb's surface.
    body.shape.triangles.resize(model.materials.size());
    body.materials = {clothes, skin, leather};
    // The node that bears the mesh. It is added after the bones, so that these keep the numbers 0
    // to 15 which the weights use.
    ModelContent::Node carrier{.name = "Body", .part = 0};
    std::map<std::string, Vector3> places; // of the bones, as the figure stands
    for (const Limb& limb : limbs) {
        // The first limb finds no parent and becomes a root with -1.
        const auto parent = std::ranges::find(model.nodes, limb.parent, &ModelContent::Node::name);
        const auto bone = static_cast<uint16_t>(model.nodes.size());
        // Limbs aren't turned at rest, so adding up the positions is enough to find where a bone
        // stands in the model.
        const Vector3 at = places[limb.parent] + limb.position;
        places[limb.name] = at;
        addBox(body.shape, body.shape.triangles[limb.surface], at + limb.center, limb.size, bone);
        // Undoes the bone's place at rest. As there is no rotation, the inverse is a plain shift
        // by the negative position; a limb with a resting rotation would need a real inverse here.
        body.shape.bindPoses.push_back(
            {{{{1, 0, 0, -at.x}, {0, 1, 0, -at.y}, {0, 0, 1, -at.z}, {0, 0, 0, 1}}}});
        const auto above =
            parent == model.nodes.end() ? -1 : static_cast<int32_t>(parent - model.nodes.begin());
        model.nodes.push_back({.name = limb.name, .parent = above, .position = limb.position});
        carrier.bones.push_back(bone);
    }
    // Must follow the last box, because the writer takes the limits of the positions from these
    // bounds.
    body.shape.updateBounds();
    model.nodes.push_back(std::move(carrier));
    model.clips = makeClips();
    return model;
}

} // namespace game
