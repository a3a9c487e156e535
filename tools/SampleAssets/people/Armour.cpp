/*
 * Makes coats, gloves and boots of three kinds, one for each hero. Each maker starts a Person with
 * the hero's Build and Body::None, which has the bones but no shapes, so the model holds the worn
 * piece alone. Sizes are multiples of the measures that also shape the body in Person.cpp, and a
 * bit larger where a piece lies close, or the body would show through. The tables pair item paths
 * with functions that call a maker with worn or fine colours.
 */
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/people/Heroes.h"

// What heroes wear over their own clothes. It hangs on the same bones, and so it moves with them. Worn pieces
// are plain, fine ones have gold.
namespace game {

static const Color gold = rgb(0xF2B93B), brown = rgb(0x6A4327), red = rgb(0xC8403A);
// The space at the end is part of the bone names: with "Forearm" it gives "Bip01 L Forearm". Loops
// turn each into a std::string, since + can't join two char pointers.
static const char* const arms[] = {"Bip01 L ", "Bip01 R "};

// --- Gloves and boots of all kinds ---

static ModelContent makeGloves(const Build& build, const Color& color, const Color& cuff) {
    Person p(build, Person::Body::None);
    const float limb = build.limb;
    for (const std::string side : arms) {
        p.on(side + "Forearm");
        p.limb({0, -0.04f, 0}, {0, -build.arm * 0.4f, 0}, limb * 1.15f, limb * 1.3f, cuff);
        p.on(side + "Hand");
        p.ball({0, -limb * 0.5f, 0}, Vector3::one * (limb * 2.6f), color, 6, 3);
    }
    return p.model("Gloves");
}

// Shaft and foot both hang on the calf, as legs have no bone for the foot. The shaft's 1.35 to
// 1.45 limbs go over the leg's 1.2, and the wider cuff covers its top at the knee.
static ModelContent makeBoots(const Build& build, const Color& color, const Color& cuff) {
    Person p(build, Person::Body::None);
    const float limb = build.limb, knee = build.leg / 2;
    for (const std::string side : arms) {
        p.on(side + "Calf");
        p.loft({{-knee, limb * 1.35f, limb * 1.35f}, {-0.02f, limb * 1.45f, limb * 1.45f}}, 6, color);
        p.loft({{-0.05f, limb * 1.6f, limb * 1.6f}, {0.02f, limb * 1.6f, limb * 1.6f}}, 6, cuff);
        p.ball({0, -knee, limb * 0.6f}, {limb * 3, limb * 2.2f, limb * 4.3f}, color, 7, 3);
    }
    return p.model("Boots");
}

// --- Plate ---

static ModelContent makePlate(const Color& steel, const Color& cloth, const Color& trim) {
    Person p(Heroes::crusader(), Person::Body::None);
    const Build& b = p.build;
    p.addSkirt(0.14f, 1.45f, cloth);
    p.on("Bip01 Spine");
    p.loft({{b.torso * 0.3f, b.belly * 1.08f, b.belly * 0.98f},
            {b.torso * 0.72f, b.chest * 1.12f, b.chest * 0.95f, 0, 0.01f},
            {b.torso * 0.94f, b.chest * 0.8f, b.chest * 0.7f}},
           8, steel);
    p.addBelt(brown);
    // The buckle sits at mid-height of the belt, which reaches from -0.02 to 0.05 on the same
    // bone.
    p.box({0, 0.015f, b.hips}, {0.09f, 0.08f, 0.04f}, trim);
    for (const std::string side : arms) {
        // Compares text, not pointers, as side is a std::string. The left arm is at negative x, so
        // the shift goes outwards on both.
        const float out = side == arms[0] ? -0.02f : 0.02f;
        p.on(side + "UpperArm");
        p.ball({out, 0.03f, 0}, {0.27f, 0.2f, 0.26f}, steel, 8, 4);
        p.loft({{-0.035f, 0.13f, 0.125f, out}, {0, 0.14f, 0.135f, out}}, 8, trim);
    }
    return p.model("Coat");
}

// Defined before the table, as the statics of a file are set up in order. Worn coats have trim in
// the colour of their steel.
static const Color dull = rgb(0x9AA6B8), bright = rgb(0xC4D2E8);
static const SampleModel plate[] = {
    {"items/wornplatecoat/WornPlateCoat", [] { return makePlate(dull, red, dull); }},
    {"items/wornplategloves/WornPlateGloves", [] { return makeGloves(Heroes::crusader(), brown, dull); }},
    {"items/wornplateboots/WornPlateBoots", [] { return makeBoots(Heroes::crusader(), dull, dull); }},
    {"items/fineplatecoat/FinePlateCoat", [] { return makePlate(bright, rgb(0x3F5FB0), gold); }},
    {"items/fineplategloves/FinePlateGloves", [] { return makeGloves(Heroes::crusader(), bright, gold); }},
    {"items/fineplateboots/FinePlateBoots", [] { return makeBoots(Heroes::crusader(), bright, gold); }}};

// --- Leather ---

static ModelContent makeLeather(const Color& cloth, const Color& belt) {
    Person p(Heroes::shadowArrow(), Person::Body::None);
    const Build& b = p.build;
    p.addSkirt(0.16f, 1.4f, cloth);
    p.addBelt(belt);
    p.on("Bip01 Spine");
    p.loft({{b.torso * 0.7f, b.chest * 1.3f, b.chest * 1.12f},
            {b.torso * 0.92f, b.chest, b.chest * 0.9f},
            {b.torso * 1.08f, b.chest * 0.5f, b.chest * 0.5f}},
           8, shade(cloth, 0.9f));
    // Turned by 8 degrees and with its hem set back by 0.1, the cape ends about 0.19 further
    // behind than it starts.
    p.at({0, b.torso * 0.9f, -b.chest * 0.85f}, {8, 0, 0}); // a cape
    p.loft({{-0.62f, 0.29f, 0.05f, 0, -0.1f}, {-0.3f, 0.24f, 0.05f, 0, -0.04f}, {0, 0.15f, 0.04f}}, 8, cloth);
    return p.model("Coat");
}

static const Color teal = rgb(0x22909C), hide = rgb(0x8A5A33), night = rgb(0x1F5F7A);
static const SampleModel leather[] = {
    {"items/wornleathercoat/WornLeatherCoat", [] { return makeLeather(teal, hide); }},
    {"items/wornleathergloves/WornLeatherGloves",
     [] { return makeGloves(Heroes::shadowArrow(), hide, hide); }},
    {"items/wornleatherboots/WornLeatherBoots",
     [] { return makeBoots(Heroes::shadowArrow(), rgb(0x5B3B26), hide); }},
    {"items/fineleathercoat/FineLeatherCoat", [] { return makeLeather(night, gold); }},
    {"items/fineleathergloves/FineLeatherGloves",
     [] { return makeGloves(Heroes::shadowArrow(), night, gold); }},
    {"items/fineleatherboots/FineLeatherBoots",
     [] { return makeBoots(Heroes::shadowArrow(), night, gold); }}};

// --- Robes ---

static ModelContent makeRobe(const Color& cloth, const Color& hem) {
    Person p(Heroes::darkWizard(), Person::Body::None);
    const Build& b = p.build;
    p.on("Bip01 Spine");
    p.loft({{b.torso * 0.74f, b.chest * 1.18f, b.chest},
            {b.torso * 0.96f, b.chest * 0.8f, b.chest * 0.72f},
            {b.torso * 1.04f, b.chest * 0.66f, b.chest * 0.6f}},
           8, hem);
    p.on("Bip01");
    // The lower robe hangs on Bip01 and so doesn't bend with the spine. Hem and cloth overlap
    // between -0.345 and -0.34, which leaves no gap.
    p.loft({{-0.4f, b.hips * 1.75f, b.hips * 1.65f}, {-0.34f, b.hips * 1.7f, b.hips * 1.6f}}, 10, hem);
    p.loft({{-0.345f, b.hips * 1.7f, b.hips * 1.6f}, {0.08f, b.hips * 1.05f, b.hips * 0.92f}}, 10, cloth);
    p.loft({{0.05f, b.hips * 1.14f, b.hips}, {0.12f, b.hips * 1.12f, b.hips}}, 8, hem);
    for (const std::string side : arms) { // wide sleeves
        p.on(side + "Forearm");
        // Ends at 0.52 of the arm, just past the hand bone, and widens to 0.15 there from 0.085 at
        // the elbow.
        p.loft({{-b.arm * 0.52f, 0.15f, 0.15f}, {0.02f, 0.085f, 0.085f}}, 7, cloth);
    }
    return p.model("Coat");
}

static const Color violet = rgb(0x6A4BA8), plum = rgb(0x8A2F7A), linen = rgb(0xE9DCC0);
static const SampleModel robes[] = {
    {"items/wornrobecoat/WornRobeCoat", [] { return makeRobe(violet, linen); }},
    {"items/wornrobegloves/WornRobeGloves", [] { return makeGloves(Heroes::darkWizard(), violet, linen); }},
    {"items/wornrobeboots/WornRobeBoots",
     [] { return makeBoots(Heroes::darkWizard(), rgb(0x3A2C4E), violet); }},
    {"items/finerobecoat/FineRobeCoat", [] { return makeRobe(plum, gold); }},
    {"items/finerobegloves/FineRobeGloves", [] { return makeGloves(Heroes::darkWizard(), plum, gold); }},
    {"items/finerobeboots/FineRobeBoots", [] { return makeBoots(Heroes::darkWizard(), plum, gold); }}};

} // namespace game
