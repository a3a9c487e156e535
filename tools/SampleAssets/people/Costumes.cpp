#include "engine/sculpt/Sculptor.h"
#include "tools/SampleAssets/SampleModel.h"

// What new characters may choose for themselves. All classes wear the same: it hangs on a bone, and the bone
// is where its model begins.
namespace game {

static const Color gold = rgb(0xF2B93B);

static const SampleModel redCape("costumes/redcape/RedCape", [] {
    const Color cloth = rgb(0xC23A34);
    Sculptor s;
    s.at({0, 0.42f, -0.2f}, {9, 0, 0});
    s.loft({{-0.78f, 0.36f, 0.045f, 0, -0.13f},
            {-0.45f, 0.31f, 0.05f, 0, -0.06f},
            {-0.15f, 0.25f, 0.05f, 0, -0.01f},
            {0.02f, 0.19f, 0.045f}},
           9, cloth);
    s.at({}, {});
    s.loft({{0.38f, 0.25f, 0.23f}, {0.45f, 0.2f, 0.19f}}, 10, shade(cloth, 0.85f)); // its collar
    s.ball({0, 0.4f, 0.23f}, Vector3::one * 0.07f, gold, 6, 4);
    return s.model("Cape");
});

// One wing of feathers, each a bit longer than the one below it.
static void addWing(Sculptor& s, float side, const Color& inner, const Color& tip) {
    constexpr int feathers = 6;
    for (int i = 0; i < feathers; ++i) {
        const float part = static_cast<float>(i) / (feathers - 1);
        const float length = 0.34f + 0.4f * part, angle = -50 + 95 * part;
        s.at({side * 0.08f, 0.3f, -0.24f - 0.012f * static_cast<float>(i)}, {0, side * 22, side * angle});
        const auto at = [&](float along, float up) { return Vector3(side * length * along, length * up, 0); };
        s.leaf(
            {at(0, -0.04f), at(0.45f, -0.13f), at(0.9f, -0.08f), at(1, 0.02f), at(0.5f, 0.1f), at(0, 0.05f)},
            mix(inner, tip, part));
    }
}

static ModelContent makeWings(const Color& inner, const Color& tip) {
    Sculptor s;
    s.dark = 0.05f;
    addWing(s, -1, inner, tip);
    addWing(s, 1, inner, tip);
    return s.model("Wings");
}
static const SampleModel featherWings("costumes/featherwings/FeatherWings",
                                      [] { return makeWings(rgb(0xE4ECF8), rgb(0xFFFFFF)); });
static const SampleModel ravenWings("costumes/ravenwings/RavenWings",
                                    [] { return makeWings(rgb(0x2B2740), rgb(0x5B4E8C)); });

// A lantern at the belt, which glows.
static const SampleModel lantern("costumes/lantern/Lantern", [] {
    const Color iron = rgb(0x5A4A3A);
    Sculptor s;
    s.at({-0.27f, -0.12f, 0.08f});
    s.loft({{0.09f, 0.012f, 0.012f}, {0.16f, 0.012f, 0.012f}}, 4, iron);
    s.loft({{0.05f, 0.075f, 0.075f}, {0.1f, 0.02f, 0.02f}}, 6, iron);
    s.loft({{-0.12f, 0.07f, 0.07f}, {-0.09f, 0.07f, 0.07f}}, 6, iron);
    s.glows = true;
    s.dark = 0;
    s.loft({{-0.09f, 0.052f, 0.052f}, {0.05f, 0.06f, 0.06f}}, 6, rgb(0xFFD27A));
    return s.model("Lantern");
});

} // namespace game
