#pragma once

#include "engine/sculpt/Sculptor.h"

namespace game {

// What a person looks like below the clothes. Lengths in metres.
struct Build {
    Color skin = rgb(0xFFD0A8), clothes = rgb(0x6B7FA8), trousers = rgb(0x54617E), boots = rgb(0x5B3B26),
          hands = rgb(0xFFD0A8), eyes = rgb(0x2A1F2D);
    float leg = 0.44f, torso = 0.46f, arm = 0.36f;
    float hips = 0.2f, chest = 0.23f, belly = 0.21f, limb = 0.085f;
    float head = 0.58f, eyeSize = 1;
};

// How somebody stands at rest.
struct Stance {
    Vector3 leftUpperArm{0, 0, -14}, rightUpperArm{4, 0, 14};
    Vector3 leftForearm{-55, 0, 0}, rightForearm{-70, 0, 0};
    float weight = 1;  // heavy ones are slower
    float stride = 1;  // in a robe steps are short
    int32_t steps = 0; // how they sound: the left one's number in SoundTable, "run" and so on
};

// Somebody on the usual bones, to be dressed. He faces along z.
class Person : public Sculptor {
public:
    enum class Body { Whole, None }; // clothes of their own have only the bones
    explicit Person(const Build& build, Body body = Body::Whole);

    void addHair(const Color& color, bool underHat = false);
    // Below the hips, all around.
    void addSkirt(float length, float width, const Color& color);
    void addBelt(const Color& color);

    // Who can stand (Idle), Walk, Run, Ride, strike (Slash), Shoot, Cast, be hurt (Hit) and Die.
    ModelContent finish(const Stance& stance = {});

    const Build build;

private:
    void addArmBones(const std::string& name, float side);
    void addLegBones(const std::string& name, float side);
    void addTrunk();
    void addLimbs(const std::string& name, float side);
    void addHead();
};

} // namespace game
