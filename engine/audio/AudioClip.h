#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Ref.h"

namespace game {

// A sound: an Ogg Vorbis or WAV file, whose header tells how long it is.
class AudioClip : public Object {
public:
    const std::string name;
    const float length; // seconds
    const int32_t channels;
    const int32_t frequency;          // samples of each channel by the second
    const std::vector<uint8_t> bytes; // the whole file

    // None, with a line in the log, for bytes that are no such file.
    static std::unique_ptr<AudioClip> read(std::string name, std::vector<uint8_t> bytes);

private:
    struct Header {
        double length = 0;
        int32_t channels = 0;
        int32_t frequency = 0;
    };
    static Header readHeader(const std::vector<uint8_t>& bytes);
    static Header readVorbis(const std::vector<uint8_t>& bytes);
    static Header readWave(const std::vector<uint8_t>& bytes);

    AudioClip(std::string name, const Header& header, std::vector<uint8_t> bytes);
};

} // namespace game
