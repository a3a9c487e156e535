#include <cmath>

#include "engine/sculpt/Sculptor.h"
#include "tools/SampleAssets/SampleModel.h"

// What grows and lies in fields.
namespace game {

static const SampleModel ironVein("resources/iron_vein/IronVein", [] {
    Sculptor s;
    s.crease = 12;
    for (int i = 0; i < 4; ++i) {
        const float number = static_cast<float>(i), size = 1 - 0.17f * number;
        s.at({0.42f * std::sin(number * 2.2f) * (i > 0), -0.05f, 0.42f * std::cos(number * 2.2f) * (i > 0)},
             {0, number * 47, 0}, size);
        s.loft({{0, 0.5f, 0.45f}, {0.35f, 0.45f, 0.4f, 0.05f}, {0.75f, 0.2f, 0.18f, 0.1f, 0.05f}}, 6,
               rgb(0x77737E));
        s.loft({{0.2f, 0.47f, 0.16f, 0.06f}, {0.34f, 0.46f, 0.14f, 0.06f}}, 6, rgb(0xC98A5E)); // the ore
    }
    return s.model("Vein");
});

static ModelContent makeHerbs(const Color& leaves, const Color& blossoms) {
    Sculptor s;
    for (int i = 0; i < 9; ++i) {
        const float angle = static_cast<float>(i) * 2.4f, away = 0.06f + 0.02f * static_cast<float>(i);
        s.at({std::sin(angle) * away, 0, std::cos(angle) * away}, {0, angle * 57.3f, 0});
        s.leaf({{-0.05f, 0, 0}, {-0.07f, 0.2f, 0.08f}, {0, 0.42f, 0.2f}, {0.07f, 0.2f, 0.08f}, {0.05f, 0, 0}},
               shade(leaves, 0.85f + 0.04f * static_cast<float>(i % 4)));
        if (i % 3 != 0) continue;
        s.limb({}, {0, 0.42f, 0}, 0.012f, 0.012f, leaves, 4);
        s.ball({0, 0.48f, 0}, {0.17f, 0.12f, 0.17f}, blossoms, 6, 3);
    }
    return s.model("Herbs");
}
static const SampleModel healingHerbs("resources/herbs/HealingHerbs",
                                      [] { return makeHerbs(rgb(0x4F9E4A), rgb(0xF48FB1)); });
static const SampleModel ogreHerbs("resources/herbs/OgreHerbs",
                                   [] { return makeHerbs(rgb(0x3F6F6A), rgb(0x9FA8F4)); });

} // namespace game
