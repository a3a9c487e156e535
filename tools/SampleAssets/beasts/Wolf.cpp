/*
 * Builds a wolf from the default breed: head, brows and ears come from Beast, while the ruff and
 * the tail are shaped here before finish().
 */
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/beasts/Beast.h"

namespace game {

static const SampleModel wolf("monsters/wolf/Wolf", [] {
    Beast b({});
    b.addHead();
    b.addAngryBrows(); // which make it no dog
    b.addEars(0.2f, 0.075f);
    b.on("Bip01 Spine"); // a ruff of thick fur
    for (int i = 0; i < 7; ++i) {
        // Runs from -1 to 1 over the seven tufts; squared, it lowers the outer ones from 0.2 to
        // 0.08.
        const float side = (static_cast<float>(i) - 3) / 3;
        b.at({side * 0.17f, 0.2f - side * side * 0.12f, 0.2f}, {-62, side * 40, -side * 50});
        b.loft({{0, 0.075f, 0.05f}, {0.22f, 0, 0}}, 4, b.breed.dark);
    }
    b.on("Bip01 Tail");
    b.at({}, {-118, 0, 0});
    b.loft({{0, 0.03f, 0.03f}, {0.16f, 0.085f, 0.085f}, {0.36f, 0.075f, 0.075f}, {0.52f, 0, 0}}, 6,
           b.breed.coat);
    b.isDetail = true;
    b.loft({{0.34f, 0.078f, 0.078f}, {0.53f, 0, 0}}, 6, b.breed.light);
    return b.finish();
});

} // namespace game
