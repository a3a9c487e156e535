#pragma once

#include <string_view>
#include <vector>

namespace game {

// A value over time, drawn through keys.
struct Curve {
    // The tangents are the change of the value per second, before the key and after it.
    struct Key {
        float time = 0;
        float value = 0;
        float inTangent = 0;
        float outTangent = 0;

        bool operator==(const Key&) const = default;
    };

    std::vector<Key> keys; // by time

    // From a text of keys, each as "time value" or "time value inTangent outTangent": "0 0, 0.5 1, 2 0". Keys
    // without tangents are joined by straight lines. Throws FormatException.
    static Curve Parse(std::string_view text);

    // Before the first key the first value, after the last key the last one; 0 without keys.
    float at(float time) const;
    // The time of the last key.
    float length() const { return keys.empty() ? 0 : keys.back().time; }

    bool operator==(const Curve&) const = default;
};

} // namespace game
