/*
 * Builds a person from the measures of a Build: first the bones, then, unless Body::None is asked
 * for, trunk, limbs and head. Other methods add hair, skirts and belts in multiples of the same
 * measures, and finish() makes a model with moves of it. The bone set by on() stays current after
 * a method returns, so the order of calls decides where a caller's next shape goes.
 */
#include "tools/SampleAssets/people/Person.h"

#include <utility>

#include "tools/SampleAssets/people/PersonMoves.h"

namespace game {

Person::Person(const Build& b, Body body) : build(b) {
    // With a leg's length below the hips, this leaves the middle of the foot 0.07 above zero.
    // Parents are added before their children.
    addBone("Bip01", "", {0, b.leg + 0.07f, 0});
    addBone("Bip01 Spine", "Bip01", {0, 0.08f, 0});
    addBone("Bip01 Head", "Bip01 Spine", {0, b.torso, 0.01f});
    const std::pair<const char*, float> sides[] = {{"Bip01 L ", -1.0f}, {"Bip01 R ", 1.0f}};
    for (const auto& [name, side] : sides) addArmBones(name, side);
    addBone("Bone_Rhand", "Bip01 R Hand", {}); // for tools
    for (const auto& [name, side] : sides) addLegBones(name, side);
    // Comes after the bones, so worn pieces have the same ones as the body.
    if (body == Body::None) return;
    addTrunk();
    for (const auto& [name, side] : sides) addLimbs(name, side);
    addHead();
}

void Person::addArmBones(const std::string& name, float side) {
    const float shoulder = build.chest + build.limb * 0.5f;
    addBone(name + "UpperArm", "Bip01 Spine", {side * shoulder, build.torso - 0.1f, 0});
    // addLimbs() ends the upper arm at this same offset, 0.03 out and half an arm down; change
    // both together or the elbow gapes.
    addBone(name + "Forearm", name + "UpperArm", {side * 0.03f, -build.arm / 2, 0});
    addBone(name + "Hand", name + "Forearm", {0, -build.arm / 2, 0});
}
void Person::addLegBones(const std::string& name, float side) {
    addBone(name + "Thigh", "Bip01", {side * build.hips * 0.58f, 0, 0});
    addBone(name + "Calf", name + "Thigh", {0, -build.leg / 2, 0});
}

void Person::addTrunk() {
    const Build& b = build;
    on("Bip01 Spine");
    // Starts 0.14 below the spine bone, and so 0.06 below the hips, to cover the tops of the legs.
    loft({{-0.14f, b.hips * 0.8f, b.hips * 0.65f},
          {-0.04f, b.hips * 1.05f, b.hips * 0.9f},
          {b.torso * 0.35f, b.belly, b.belly * 0.85f, 0, b.belly * 0.06f},
          {b.torso * 0.75f, b.chest, b.chest * 0.8f},
          {b.torso * 0.95f, b.chest * 0.72f, b.chest * 0.6f},
          {b.torso * 1.05f, b.chest * 0.3f, b.chest * 0.3f}},
         8, b.clothes);
}

void Person::addLimbs(const std::string& name, float side) {
    const Build& b = build;
    const float knee = b.leg / 2, elbow = b.arm / 2;
    on(name + "UpperArm");
    limb({}, {side * 0.03f, -elbow, 0}, b.limb * 1.05f, b.limb * 0.9f, b.clothes);
    on(name + "Forearm");
    limb({}, {0, -elbow, 0}, b.limb * 0.9f, b.limb * 0.95f, b.clothes);
    on(name + "Hand");
    ball({0, -b.limb * 0.5f, 0}, Vector3::one * (b.limb * 2.3f), b.hands, 6, 3);
    on(name + "Thigh");
    limb({}, {0, -knee, 0}, b.limb * 1.3f, b.limb * 1.15f, b.trousers);
    on(name + "Calf");
    limb({}, {0, -knee, 0}, b.limb * 1.2f, b.limb * 1.2f, b.boots);
    ball({0, -knee, b.limb * 0.6f}, {b.limb * 2.7f, b.limb * 1.9f, b.limb * 4}, b.boots, 7, 3);
}

// Adds a head with eyes that look ahead, each with a light in it, and cheeks.
void Person::addHead() {
    const float h = build.head;
    on("Bip01 Head");
    // Holds for the shapes that follow, so the old value is kept and put back at the end.
    const float usual = std::exchange(dark, 0.04f); // a bright face
    loft({{0, h * 0.2f, h * 0.2f, 0, h * 0.03f},
          {h * 0.12f, h * 0.4f, h * 0.38f, 0, h * 0.03f},
          {h * 0.36f, h * 0.53f, h * 0.47f},
          {h * 0.62f, h * 0.52f, h * 0.47f},
          {h * 0.85f, h * 0.36f, h * 0.34f},
          {h * 0.97f, 0, 0}},
         10, build.skin);
    isDetail = true;
    for (const float side : {-1.0f, 1.0f}) {
        at({side * h * 0.2f, h * 0.4f, h * 0.445f}, {0, side * 20, 0}, h);
        ball({}, Vector3(0.1f, 0.19f, 0.06f) * build.eyeSize, build.eyes, 6, 3);
        // Here x is not multiplied by side, so both eyes catch the light on the same side.
        ball({0.015f, 0.04f, 0.028f}, Vector3(0.035f, 0.05f, 0.02f) * build.eyeSize, rgb(0xFFFFFF), 4, 2);
        at({side * h * 0.32f, h * 0.27f, h * 0.395f}, {0, side * 36, 0}, h);
        ball({}, {0.13f, 0.07f, 0.04f}, mix(build.skin, rgb(0xF07060), 0.45f), 5, 2);
    }
    // Drops the turn and the scale, which is why the nose multiplies by h itself.
    at({});
    ball({0, h * 0.3f, h * 0.48f}, Vector3::one * (h * 0.1f), shade(build.skin, 0.94f), 5, 2);
    isDetail = false;
    dark = usual;
}

void Person::addHair(const Color& color, bool underHat) {
    on("Bip01 Head");
    at({0, 0, -build.head * 0.06f}, {-14, 0, 0}, build.head);
    const Ring nape{0.32f, 0.5f, 0.46f, 0, -0.08f}, ears{0.6f, 0.58f, 0.55f};
    if (underHat) { // it would grow through
        loft({nape, ears, {0.7f, 0.3f, 0.3f}}, 9, color);
    } else {
        loft({nape, ears, {0.86f, 0.44f, 0.44f}, {1.04f, 0.1f, 0.1f}}, 9, color);
    }
    for (const float side : {-0.28f, 0.0f, 0.26f}) { // a fringe
        // The 150 degrees make the strands point down and forward over the brow.
        at(Vector3(side, 0.74f, 0.38f) * build.head, {150, side * 60, side * 40}, build.head);
        loft({{0, 0.16f, 0.08f}, {0.2f, 0, 0}}, 5, color);
    }
}

// Leaves Bip01 current. The width counts in hips: 1.4 with hips of 0.19 puts the hem 0.266 out to
// each side.
void Person::addSkirt(float length, float width, const Color& color) {
    const float hips = build.hips;
    on("Bip01");
    loft({{-length, hips * width, hips * width * 0.9f}, {0.08f, hips * 1.06f, hips * 0.93f}}, 8, color);
}

// Leaves Bip01 Spine current.
void Person::addBelt(const Color& color) {
    const float hips = build.hips;
    on("Bip01 Spine");
    loft({{-0.02f, hips * 1.16f, hips * 1.02f}, {0.05f, hips * 1.14f, hips}}, 8, color);
}

ModelContent Person::finish(const Stance& stance) {
    // The moves need to know where the hips are, such as 0.79 high for a leg of 0.72. Worn pieces
    // call model() instead and get no moves here.
    const Vector3 hips = placeOf("Bip01");
    ModelContent person = model("Body");
    person.clips = makePersonMoves(stance, hips);
    return person;
}

} // namespace game
