/*
 * Builds swords, bows, staffs and shields in the frame of the hand that holds them. One function
 * for each kind takes colours and sizes, and each pair of worn and fine models calls it with
 * different values. addBow is the exception: it only adds to a Sculptor it is given, so the caller
 * can add more parts and names the model itself.
 */
#include "tools/SampleAssets/things/Weapons.h"

#include "tools/SampleAssets/SampleModel.h"

// What heroes hold, as their hands see it. Worn ones are plain and small, fine ones have gold and stones.
namespace game {

static const Color gold = rgb(0xF2B93B), iron = rgb(0xAEB6C2), leather = rgb(0x4A2F20);

void addBow(Sculptor& s, float half, const Color& wood) {
    Vector3 last(0, 0.02f, -half);
    constexpr int pieces = 5;
    for (int i = 1; i <= pieces; ++i) {
        // Runs from -1 at one tip to 1 at the other; the pieces end at -0.6, -0.2, 0.2, 0.6 and 1.
        // The curve is a parabola that is back at 0.02 at both tips, where the string is tied. The
        // number of pieces is odd so that the third lies in the middle and can be the darker grip.
        const float part = 2 * static_cast<float>(i) / pieces - 1;
        const Vector3 next(0, 0.02f - half * 0.46f * (1 - part * part), half * part);
        s.limb(last, next, 0.024f, 0.024f, i == 3 ? shade(wood, 0.6f) : wood, 4);
        last = next;
    }
    s.limb({0, 0.02f, -half}, {0, 0.02f, half}, 0.006f, 0.006f, rgb(0xF4F0E0), 3);
}

static ModelContent makeSword(float length, const Color& blade, const Color& guard, float width) {
    Sculptor s;
    s.at({0, -0.05f, 0.02f}, {78, 0, -26}); // the same
    s.loft({{-0.14f, 0.025f, 0.025f}, {0.1f, 0.025f, 0.025f}}, 5, leather);
    s.ball({0, -0.16f, 0}, Vector3::one * 0.075f, guard, 5, 3);
    s.box({0, 0.12f, 0}, {0.07f, 0.055f, 0.3f * width}, guard);
    s.crease = 10;
    // length counts from the origin in the grip, not from the guard: a sword of 0.85 shows 0.71 of
    // blade. It narrows slowly up to 85 percent and then runs to a point. width widens blade and
    // guard along z and leaves the thickness alone.
    s.loft({{0.14f, 0.022f, 0.075f * width}, {length * 0.85f, 0.02f, 0.065f * width}, {length, 0, 0}}, 4,
           blade);
    return s.model("Sword");
}
static const SampleModel wornSword("items/wornsword/WornSword",
                                   [] { return makeSword(0.85f, rgb(0xC4CAD2), rgb(0x8A6A48), 0.85f); });
static const SampleModel fineSword("items/finesword/FineSword",
                                   [] { return makeSword(1.05f, rgb(0xE8F4FF), gold, 1.1f); });

static const SampleModel wornBow("items/wornbow/WornBow", [] {
    Sculptor s;
    addBow(s, 0.5f, rgb(0x8A5E3C));
    return s.model("Bow");
});
static const SampleModel fineBow("items/finebow/FineBow", [] {
    Sculptor s;
    addBow(s, 0.6f, rgb(0xC0622F));
    // The 0.6 must equal the half given to addBow, or the knobs leave the tips.
    for (const float end : {-1.0f, 1.0f}) s.ball({0, 0.02f, end * 0.6f}, Vector3::one * 0.07f, gold, 5, 3);
    return s.model("Bow");
});

static ModelContent makeStaff(const Color& wood, const Color& crystal, float size, bool isFine) {
    Sculptor s;
    s.at({0, -0.05f, 0}, {72, 0, -26}); // away from the face
    s.loft({{-0.62f, 0.025f, 0.025f}, {0.62f, 0.032f, 0.032f}}, 5, wood);
    s.loft({{0.6f, 0.03f, 0.03f}, {0.68f, 0.085f, 0.085f}, {0.72f, 0.07f, 0.07f}}, 6, isFine ? gold : iron);
    // Set after wood and holder, so that only the crystal glows.
    s.crease = 5;
    s.dark = 0;
    s.glows = true;
    // size stretches the crystal only above 0.7, so its foot stays inside the holder, which ends
    // at 0.72. At 0.85 the tip is at 0.938, at 1.25 it is at 1.05.
    s.loft({{0.7f, 0.02f, 0.02f},
            {0.7f + 0.12f * size, 0.085f * size, 0.085f * size},
            {0.7f + 0.28f * size, 0, 0}},
           5, crystal);
    return s.model("Staff");
}
static const SampleModel wornStaff("items/wornstaff/WornStaff",
                                   [] { return makeStaff(rgb(0x7A4E2D), rgb(0x7FF0FF), 0.85f, false); });
static const SampleModel fineStaff("items/finestaff/FineStaff",
                                   [] { return makeStaff(rgb(0x4A3560), rgb(0xFF9AE0), 1.25f, true); });

// A shield on the back of the left hand, before the lower arm.
static ModelContent makeShield(const Color& rim, const Color& field, float size) {
    Sculptor s;
    // Turned by 90 degrees, the heights below point along -x, away from the hand.
    s.at({-0.13f, 0.06f, 0.04f}, {0, 0, 90}, size);
    s.crease = 30;
    s.loft({{0, 0.34f, 0.29f}, {0.03f, 0.36f, 0.31f}, {0.05f, 0.3f, 0.25f}}, 10, rim);
    // Starts at 0.04 with the width the rim has at 0.05, so it begins just inside the rim and
    // leaves no gap. The ball then covers its point at 0.1.
    s.loft({{0.04f, 0.3f, 0.25f}, {0.08f, 0.18f, 0.15f}, {0.1f, 0, 0}}, 10, field);
    s.ball({0, 0.1f, 0}, {0.13f, 0.08f, 0.13f}, rim, 6, 3);
    return s.model("Shield");
}
static const SampleModel wornShield("items/wornshield/WornShield",
                                    [] { return makeShield(iron, rgb(0xA0643C), 0.88f); });
static const SampleModel fineShield("items/fineshield/FineShield",
                                    [] { return makeShield(gold, rgb(0xC8403A), 1.05f); });

} // namespace game
