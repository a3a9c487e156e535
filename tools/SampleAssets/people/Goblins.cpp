/*
 * Makes three goblins from one body. makeGoblin() returns a Person of small measures with ears,
 * nose and loincloth, and each model adds what sets it apart before it calls finish(). The Person
 * keeps its current bone between calls, and makeGoblin() leaves it at Bip01, so what follows must
 * choose a bone first.
 */
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/people/Club.h"
#include "tools/SampleAssets/things/Weapons.h"

namespace game {

static const Color red = rgb(0xC8403A);

// Small and green, with long ears and a long nose.
static Person makeGoblin(const Color& skin) {
    Build b;
    // Clothes in the colour of the skin make trunk and arms look bare.
    b.skin = b.hands = b.clothes = skin, b.trousers = shade(skin, 0.88f), b.boots = shade(skin, 0.8f);
    b.leg = 0.26f, b.torso = 0.34f, b.arm = 0.34f, b.hips = 0.15f, b.chest = 0.17f, b.belly = 0.18f;
    b.limb = 0.06f, b.head = 0.5f;
    Person p(b);
    const float h = b.head;
    p.on("Bip01 Head");
    for (const float side : {-1.0f, 1.0f}) {
        // A turn of 76 degrees lays the ears almost flat to the sides, and its sign mirrors them.
        p.at({side * h * 0.46f, h * 0.42f, 0}, {0, side * 20, -side * 76}, h);
        p.loft({{0, 0.13f, 0.06f}, {0.25f, 0.17f, 0.05f}, {0.75f, 0, 0}}, 5, skin);
    }
    p.at({0, h * 0.3f, h * 0.46f}, {100, 0, 0}, h);
    p.loft({{0, 0.08f, 0.08f}, {0.26f, 0, 0}}, 5, shade(skin, 0.9f));
    p.addSkirt(0.14f, 1.4f, rgb(0x8A5A33));
    return p;
}

// Leaves Bip01 Head current, which the shaman's feathers rely on.
static void addBand(Person& p, const Color& color) {
    p.on("Bip01 Head");
    p.at({}, {}, p.build.head);
    p.loft({{0.66f, 0.53f, 0.5f}, {0.78f, 0.5f, 0.46f}}, 8, color);
}

static const SampleModel archer("monsters/goblinarcher/GoblinArcher", [] {
    Person p = makeGoblin(rgb(0x9CC84E));
    addBand(p, rgb(0x3F6FB0));
    p.on("Bip01 L Hand");
    addBow(p, 0.42f, rgb(0xA8672F));
    return p.finish();
});

// He carries what he throws, and burns with it.
static const SampleModel bomber("monsters/goblinbomber/GoblinBomber", [] {
    Person p = makeGoblin(rgb(0xC0B848));
    p.on("Bip01 Head"); // a pot for a helmet
    p.at({0, p.build.head * 0.6f, 0}, {-8, 0, 0}, p.build.head);
    p.loft({{0, 0.58f, 0.55f}, {0.05f, 0.58f, 0.55f}, {0.3f, 0.48f, 0.46f}, {0.42f, 0.2f, 0.2f}}, 9,
           rgb(0x6F7683));
    p.on("Bip01 R Hand");
    p.ball({0, -0.14f, 0.06f}, Vector3::one * 0.26f, rgb(0x3A3540), 8, 5);
    // The fuse runs from the bomb to just below the spark.
    p.limb({0, -0.04f, 0.12f}, {0.02f, 0.06f, 0.16f}, 0.014f, 0.014f, rgb(0xE9D9B4), 4);
    p.glows = true;
    p.ball({0.02f, 0.08f, 0.17f}, Vector3::one * 0.06f, rgb(0xFFB030), 5, 3);
    // Cleared, as it would hold for later shapes too.
    p.glows = false;
    return p.finish();
});

static const SampleModel shaman("monsters/goblinshaman/GoblinShaman", [] {
    Person p = makeGoblin(rgb(0x7FBF6A));
    const float h = p.build.head;
    addBand(p, red);
    for (const float side : {-1.0f, 0.0f, 1.0f}) { // feathers
        p.at(Vector3(side * 0.25f, 0.75f, -0.1f) * h, {-10, 0, -side * 25}, h);
        p.loft({{0, 0.04f, 0.04f}, {0.25f, 0.1f, 0.04f}, {0.6f, 0, 0}}, 4,
               side == 0 ? rgb(0xF2C14E) : rgb(0x3FB0A0));
    }
    p.on("Bip01 R Hand"); // a staff with a skull
    // Turned by 72 degrees, the staff points forward and a little up; the skull at 0.56 sits past
    // its end at 0.5.
    p.at({0, -0.05f, 0}, {72, 0, 0});
    p.loft({{-0.4f, 0.02f, 0.02f}, {0.5f, 0.03f, 0.03f}}, 5, rgb(0x7A4E2D));
    p.ball({0, 0.56f, 0}, Vector3::one * 0.17f, rgb(0xF4F0E0), 6, 4);
    return p.finish();
});

} // namespace game
