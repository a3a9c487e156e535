#pragma once

#include "engine/sculpt/Sculptor.h"

namespace game {

// An animal's colours, and its lengths in metres.
struct Breed {
    Color coat = rgb(0x8A93A6), light = rgb(0xD8DCE4), dark = rgb(0x4A5060), eyes = rgb(0xFFC928),
          nose = rgb(0x1F1A24);
    float leg = 0.4f, body = 0.62f, girth = 0.2f, chest = 0.24f, limb = 0.055f;
    float head = 0.34f, snout = 0.2f;
    float neck = 0.16f; // how much higher than the back the head is
    float pace = 1;     // slow ones need more time for a step
    int32_t steps = 4;  // how they sound: the number of the first one among those of SoundTable, "run4"
};

// An animal on four legs and the usual bones. It looks along z.
class Beast : public Sculptor {
public:
    explicit Beast(const Breed& breed);

    void addHead(); // round, with a snout and eyes that look ahead
    void addEars(float height, float width);
    void addAngryBrows();

    // Which can stand (Idle), Walk, Run, Bite, be hurt (Hit) and Die.
    ModelContent finish();

    const Breed breed;

private:
    void addLegs();
};

} // namespace game
