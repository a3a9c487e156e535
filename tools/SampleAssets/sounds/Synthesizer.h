#pragma once

#include <cstdint>
#include <vector>

namespace game {

// What a note is played on. All of them are soft.
enum class Voice {
    Bell,  // a clear tone that rings out
    Pluck, // a string or a wooden key
    Flute, // a tone that swells a little and stays
    Pad,   // many of them, far away
    Horn,  // a full one, for warnings and victories
    Thud,  // something heavy falls: the pitch sinks
    Wind,  // air: a step, a blade, a breath
    Growl  // a throat
};

struct Note {
    Voice voice;
    float start;  // seconds
    float length; // seconds
    float pitch;  // a key of the piano: 60 is the C in the middle. Wind is brighter with a higher one.
    float volume = 1;
    float slide = 0; // keys by which it rises or falls on its way
};

// Sounds as single samples, -1 to 1.
struct Recording {
    static constexpr int32_t frequency = 22050; // samples a second

    // All notes together, as loud as everything else. What goes round is quieter and ends as it begins: what
    // rings on at its end is heard at its beginning.
    static Recording play(const std::vector<Note>& notes, float loopLength = 0);

    float length() const { return static_cast<float>(samples.size()) / frequency; }
    float loudness() const; // of its loudest moment

    std::vector<float> samples;
};

} // namespace game
