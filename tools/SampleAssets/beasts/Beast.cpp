/*
 * Builds a four-legged animal from the lengths and colours of a breed. The constructor sets up the
 * bones and covers them with body, neck and legs; callers then put on a head, ears, brows or parts
 * of their own. finish() comes last: it turns the result into a model and gives it its moves. Many
 * places derive from the same few lengths, so one changed number shifts several parts.
 */
#include "tools/SampleAssets/beasts/Beast.h"

#include "tools/SampleAssets/beasts/BeastMoves.h"

namespace game {

Beast::Beast(const Breed& b) : breed(b) {
    const float half = b.body / 2;
    addBone("Bip01", "", {0, b.leg + b.girth * 0.7f, 0});
    addBone("Bip01 Spine", "Bip01", {});
    addBone("Bip01 Head", "Bip01 Spine", {0, b.neck, half + b.chest * 0.45f});
    addBone("Bip01 Tail", "Bip01", {0, b.girth * 0.4f, -half - b.girth * 0.5f});
    addLegs();
    on("Bip01 Spine");
    at({}, {90, 0, 0}); // the body lies: "up" is ahead, z is down
    // The first and last rings have no width, which closes the body at both ends. As z is down
    // here, the negative shifts raise the chest towards the neck.
    loft({{-half - b.girth * 0.75f, 0, 0},
          {-half - b.girth * 0.45f, b.girth * 0.7f, b.girth * 0.7f},
          {-half * 0.5f, b.girth, b.girth * 1.02f},
          {half * 0.2f, b.girth * 0.98f, b.girth, 0, -0.01f},
          {half * 0.8f, b.chest, b.chest * 1.1f, 0, -0.02f},
          {half + b.chest * 0.55f, b.chest * 0.7f, b.chest * 0.8f, 0, -b.neck * 0.4f},
          {half + b.chest * 0.8f, 0, 0, 0, -b.neck * 0.6f}},
         8, b.coat);
    // Back to the bone's own axes, since the neck is given with y up.
    at({});
    limb({0, b.neck * 0.25f, half * 0.8f}, {0, b.neck * 0.95f, half + b.chest * 0.4f}, b.chest * 0.8f,
         b.head * 0.42f, b.coat, 7);
}

void Beast::addLegs() {
    const Breed& b = breed;
    for (const Leg& leg : legs) {
        const float side = leg.isLeft ? -1 : 1, end = leg.isHind ? -1 : 1;
        // Hind legs hang from the hips and front legs from the spine, so they follow a turn of
        // their own half.
        addBone(leg.upper, leg.isHind ? "Bip01" : "Bip01 Spine",
                {side * b.girth * 0.62f, -b.girth * 0.35f, end * b.body * 0.43f});
        addBone(leg.lower, leg.upper, {0, -b.leg * 0.52f, 0});
        on(leg.upper);
        limb({0, 0.02f, 0}, {0, -b.leg * 0.5f, 0}, b.limb * 1.7f, b.limb, b.coat, 6);
        on(leg.lower);
        limb({}, {0, -b.leg * 0.56f, 0}, b.limb, b.limb * 0.9f, b.dark, 6);
        // The foot's middle ends up at 0.35 girth - 0.14 leg: 0.07 - 0.056 = 0.014 above the
        // ground for the default breed. A change of girth therefore moves the feet too.
        ball({0, -b.leg * 0.62f, b.limb * 0.5f}, {b.limb * 2.5f, b.limb * 1.6f, b.limb * 3.2f}, b.dark, 6, 3);
    }
}

void Beast::addHead() {
    const Breed& b = breed;
    const float h = b.head;
    on("Bip01 Head");
    ball({0, h * 0.2f, h * 0.15f}, {h * 1.05f, h * 0.92f, h * 0.98f}, b.coat, 9, 5);
    // 90 degrees would point the snout straight ahead; the 6 more let it dip.
    at({0, h * 0.06f, h * 0.42f}, {96, 0, 0});
    loft({{0, h * 0.34f, h * 0.28f}, {b.snout * 0.8f, h * 0.2f, h * 0.18f}, {b.snout, h * 0.14f, h * 0.12f}},
         7, b.light);
    at({});
    isDetail = true;
    ball({0, h * 0.1f, h * 0.44f + b.snout}, {h * 0.2f, h * 0.15f, h * 0.13f}, b.nose, 6, 3);
    for (const float side : {-1.0f, 1.0f}) {
        at({side * h * 0.27f, h * 0.34f, h * 0.55f}, {-10, side * 24, 0}, h);
        ball({}, {0.17f, 0.2f, 0.1f}, b.eyes, 6, 3);
        ball({0, 0, 0.035f}, {0.07f, 0.14f, 0.06f}, rgb(0x1A1420), 5, 3);
    }
    isDetail = false;
}

void Beast::addEars(float height, float width) {
    on("Bip01 Head");
    for (const float side : {-1.0f, 1.0f}) {
        // Place and turns about y and z change sign with the side, the turn about x does not: that
        // mirrors the ear.
        at({side * breed.head * 0.3f, breed.head * 0.52f, 0}, {-8, side * 14, -side * 16});
        loft({{0, width, width * 0.5f}, {height * 0.5f, width * 0.75f, width * 0.35f}, {height, 0, 0}}, 5,
             breed.dark);
    }
}

void Beast::addAngryBrows() {
    const float h = breed.head;
    on("Bip01 Head");
    for (const float side : {-1.0f, 1.0f}) {
        at({side * h * 0.25f, h * 0.47f, h * 0.58f}, {-20, side * 24, side * 24}, h);
        box({}, {0.34f, 0.11f, 0.14f}, breed.dark);
    }
}

ModelContent Beast::finish() {
    // The moves need the height of the hips to know how far a dying beast falls.
    const Vector3 hips = placeOf("Bip01");
    ModelContent beast = model("Body");
    beast.clips = makeBeastMoves(breed, hips);
    return beast;
}

} // namespace game
