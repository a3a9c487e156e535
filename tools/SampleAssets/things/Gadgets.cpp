/*
 * Builds the flags, the whirl of light and the two gathering tools from simple shapes. Each model
 * is a function that fills a Sculptor and returns its content under a short name, tied to an asset
 * path by a static SampleModel. The two flags share makeFlag and differ only in their cloth.
 */
#include "engine/sculpt/Sculptor.h"
#include "tools/SampleAssets/SampleModel.h"

// What stands in fields for some kinds of battles, and the tools of those who gather.
namespace game {

// Statics of one file are set up from top to bottom, so these stand above the models that use
// them.
static const Color wood = rgb(0x8A5E3C), iron = rgb(0xAEB6C2);

static ModelContent makeFlag(const Color& cloth) {
    Sculptor s;
    s.loft({{0, 0.34f, 0.34f}, {0.12f, 0.28f, 0.28f}}, 8, rgb(0x9AA0A8));
    s.limb({0, 0.1f, 0}, {0, 2.3f, 0}, 0.05f, 0.04f, wood);
    s.ball({0, 2.34f, 0}, Vector3::one * 0.14f, rgb(0xF2B93B), 6, 4);
    for (int i = 0; i < 4; ++i) { // it waves
        // Depth swings between 0 and 0.09, and next is the z of the following strip, so neighbours
        // meet in one fold.
        const float x = 0.28f * static_cast<float>(i), z = i % 2 ? 0.09f : 0, next = i % 2 ? 0 : 0.09f;
        // The lower edge climbs by 0.06 a strip, from 1.45 at the pole to 1.69 at the tip; low +
        // 0.06 is where the next strip begins.
        const float low = 1.45f + 0.06f * static_cast<float>(i);
        s.leaf({{x, 2.2f, z}, {x + 0.28f, 2.16f, next}, {x + 0.28f, low + 0.06f, next}, {x, low, z}},
               shade(cloth, i % 2 ? 0.88f : 1.05f));
    }
    return s.model("Flag");
}
static const SampleModel flag("Gadget/flag_01", [] { return makeFlag(rgb(0xD8483C)); });
static const SampleModel plainFlag("Gadget/flag_02",
                                   [] { return makeFlag(rgb(0xE8E6DC)); }); // to be coloured

// A whirl of light a metre to each side, to be turned around its height.
static const SampleModel whirl("things/Whirl", [] {
    Sculptor s;
    s.glows = s.isDetail = true;
    s.dark = 0;
    for (const float size : {1.0f, 0.72f, 0.46f, 0.2f}) {
        // Smaller discs lie higher, from 0 for the largest to 0.08 for the smallest, or the larger
        // ones would cover them.
        const float up = 0.1f * (1 - size);
        s.loft({{up - 0.03f, size, size * 0.8f}, {up, size, size * 0.8f}}, 11,
               mix(rgb(0xF6D8FF), rgb(0x5A1FB0), size), size * 4);
    }
    return s.model("Whirl");
});

static const SampleModel pick("weapon/Item_Mining/Item_Mining", [] {
    Sculptor s;
    s.at({0, -0.05f, 0.02f}, {78, 0, 0});
    s.loft({{-0.25f, 0.028f, 0.028f}, {0.7f, 0.034f, 0.034f}}, 6, wood);
    s.limb({0, 0.64f, 0}, {0, 0.54f, 0.36f}, 0.05f, 0.01f, iron);
    s.limb({0, 0.64f, 0}, {0, 0.54f, -0.36f}, 0.05f, 0.01f, iron);
    return s.model("Pick");
});

static const SampleModel rod("weapon/Fishing_Tackle/FishingTackle01", [] {
    Sculptor s;
    s.at({0, -0.05f, 0.02f}, {60, 0, 0});
    s.loft({{-0.2f, 0.026f, 0.026f}, {1.7f, 0.008f, 0.008f}}, 6, wood);
    s.ball({0, 0.12f, -0.06f}, Vector3::one * 0.1f, iron, 6, 4);
    // The line starts at the tip of the rod. Tilted by 60 degrees with it, the way from there,
    // -0.6 in y and 1.1 in z, becomes about -1.25 and 0.03, so it hangs almost straight down.
    s.limb({0, 1.7f, 0}, {0, 1.1f, 1.1f}, 0.004f, 0.004f, rgb(0xF4F0E0), 3);
    return s.model("Rod");
});

} // namespace game
