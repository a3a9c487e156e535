#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/scene/Model.h"

namespace game {

// The clips of a figure that the Sculptor made. Bones turn, and the first one, "Bip01", also moves. All
// speeds up and slows down from key to key.
class Moves {
public:
    // At times in seconds: where a bone is turned, in degrees, or how far the first one leaves its place.
    // Positive angles about x lead what hangs backwards and what stands forwards.
    using Keys = std::vector<std::pair<float, Vector3>>;
    struct Turn {
        std::string_view bone;
        Keys angles;
    };

    // How each bone rests: that is what it does in a clip that leaves it out.
    Moves(std::map<std::string_view, Vector3> rest, const Vector3& firstBoneAt)
        : rest_(std::move(rest)), start_(firstBoneAt) {}

    Motion& add(std::string name, std::vector<Turn> turns, const Keys& path = {{0, {}}});
    const Vector3& rest(std::string_view bone) const { return rest_.at(bone); }

    std::vector<ModelContent::Clip> clips;

private:
    std::map<std::string_view, Vector3> rest_;
    Vector3 start_;
};

} // namespace game
