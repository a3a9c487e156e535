#pragma once

#include <any>
#include <cstdint>
#include <string>
#include <vector>

#include "core/generic/Enum.h"
#include "engine/assets/Asset.h"

namespace game {

// How objects below a model move over a time, and what is called by name meanwhile. A plain value: any thread
// may read one from a file.
struct Motion {
    // Sent to the components beside the one that plays it.
    struct Event {
        float time = 0;
        std::string name;
        std::any argument; // a number as int32_t or float, a std::string, an asset as Ref, or none
    };

    GAME_NESTED_ENUM(Property, Position, Rotation, Scale)
    // What is between two keys: the first one's value, the straight way, or a cubic through tangents.
    GAME_NESTED_ENUM(Line, Steps, Straight, Cubic)

    // One property of one bone.
    struct Track {
        uint32_t bone = 0;  // its place in `bones`
        uint32_t times = 0; // of its keys, the place in `times`
        Property property = Property::Position;
        Line line = Line::Straight;
        // For each key x, y, z or, of a rotation, x, y, z, w; with Cubic the tangent before, the value and
        // the tangent behind, by the second.
        std::vector<float> values;
    };

    float length = 0;                      // seconds
    std::vector<std::string> bones;        // names of objects
    std::vector<std::vector<float>> times; // each rising and not empty; tracks with the same ones share them
    std::vector<Track> tracks;
    std::vector<Event> events; // by time
};

// The same as something that is loaded and unloaded.
class AnimationClip : public Asset, public Motion {
public:
    // Binary glTF, as a model: the clip that is named like the file, else the first one.
    static constexpr std::string_view extensions[] = {"anim", "glb"};
    static Motion read(const AssetFile& file);
    explicit AnimationClip(Motion motion = {}) : Motion(std::move(motion)) {}
};

} // namespace game
