#pragma once

#include <cstdint>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/assets/Asset.h"

namespace game {

// A sound as its file has it. A plain value: any thread may read one.
struct Sound {
    float length = 0; // seconds
    int32_t channels = 0;
    int32_t frequency = 0;      // samples of each channel by the second
    std::vector<uint8_t> bytes; // the whole file
};

// A sound that can be played.
class AudioClip : public Asset {
public:
    static constexpr std::string_view extensions[] = {"ogg", "wav"};
    static constexpr std::string_view missedAs = "sound";
    // Only the header is read. Throws for what is neither Ogg Vorbis nor WAV.
    static Sound read(const AssetFile& file) { return read(file.bytes); }
    static Sound read(std::vector<uint8_t> bytes);
    explicit AudioClip(Sound sound) : sound_(std::move(sound)) {}

    float length() const { return sound_.length; } // seconds
    const Sound& sound() const { return sound_; }

private:
    const Sound sound_;
};

} // namespace game
