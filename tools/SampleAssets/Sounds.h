#pragma once

#include <cstdint>
#include <vector>

namespace game {

// A part of a sound: a tone that fades away, or a hiss for a frequency of 0.
struct Tone {
    float start;     // seconds
    float length;    // seconds
    float frequency; // Hz
    float volume;    // 0 to 1
};

// The WAV file of some tones together.
std::vector<uint8_t> makeSound(const std::vector<Tone>& tones);

} // namespace game
