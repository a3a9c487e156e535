#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/people/Person.h"

namespace game {

static const SampleModel pedlar("npcs/pedlar/Pedlar", [] {
    Build b;
    b.clothes = rgb(0x2F7F78), b.trousers = rgb(0x7A5A3A), b.boots = rgb(0x4A3020);
    b.chest = 0.22f, b.belly = 0.22f;
    const Color felt = rgb(0xB5483C), brass = rgb(0xE3B94C), leather = rgb(0x8A5A33), canvas = rgb(0xD9C39A);
    Person p(b);
    p.addHair(rgb(0x3A2A22), true);
    p.on("Bip01 Head");
    p.at({}, {-6, 0, 0}, b.head); // a hat with a wide brim, and a feather
    p.loft({{0.74f, 0.86f, 0.82f}, {0.8f, 0.84f, 0.8f}}, 12, felt);
    p.loft({{0.8f, 0.5f, 0.47f}, {0.88f, 0.51f, 0.48f}}, 12, brass);
    p.loft({{0.88f, 0.5f, 0.47f}, {1.16f, 0.36f, 0.34f}}, 12, felt);
    p.at({b.head * 0.3f, b.head * 0.8f, 0}, {0, 0, -24}, b.head);
    p.loft({{0, 0.03f, 0.02f}, {0.3f, 0.09f, 0.03f}, {0.62f, 0.01f, 0.01f}}, 6, brass);
    p.on("Bip01 Spine");
    p.addSkirt(0.2f, 1.3f, rgb(0x2F7F78));
    p.addBelt(leather);
    // All that he has is on his back: a chest with a roll of cloth on top.
    p.box({0, b.torso * 0.55f, -b.belly * 1.75f}, {0.56f, 0.6f, 0.3f}, leather);
    p.box({0, b.torso * 0.55f, -b.belly * 1.75f - 0.15f}, {0.12f, 0.5f, 0.03f}, brass);
    p.box({0, b.torso * 0.55f + 0.38f, -b.belly * 1.75f}, {0.72f, 0.16f, 0.2f}, canvas);
    for (const float side : {-1.0f, 1.0f})
        p.box({side * b.chest * 0.6f, b.torso * 0.55f, b.belly * 0.93f}, {0.07f, b.torso * 0.8f, 0.04f},
              leather);
    return p.finish();
});

} // namespace game
