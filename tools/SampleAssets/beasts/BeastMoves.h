/*
 * Lists the leg bones once, for Beast to build and BeastMoves to swing in a loop. The bite and the
 * death name upper bones directly, so renaming one here means renaming it there too.
 */
#pragma once

#include <string_view>
#include <vector>

#include "engine/sculpt/Moves.h"
#include "tools/SampleAssets/beasts/Beast.h"

namespace game {

struct Leg {
    std::string_view upper, lower; // their bones
    bool isLeft, isHind;
};
constexpr Leg legs[] = {{"Bip01 L Thigh", "Bip01 L Calf", true, true},
                        {"Bip01 R Thigh", "Bip01 R Calf", false, true},
                        {"Bip01 L UpperArm", "Bip01 L Forearm", true, false},
                        {"Bip01 R UpperArm", "Bip01 R Forearm", false, false}};

std::vector<ModelContent::Clip> makeBeastMoves(const Breed& breed, const Vector3& hips);

} // namespace game
