#pragma once

#include <cstdint>
#include <string>

namespace game {

// What client and servers must have in common to read each other's packets. An installation that changes it
// does so before the first codec is made.
struct CodecSettings {
    static CodecSettings& current();

    int32_t packetStart = 7; // the cipher's step
    std::string packetKey = "tR8#wK";

    // Data files are stored plain, so these are only held ready.
    int32_t fileStart = 11;
    std::string fileKey = "Zp4!mQv9_";
};

} // namespace game
