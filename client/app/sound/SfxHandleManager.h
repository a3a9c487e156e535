#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "client/app/sound/SfxHandle.h"

namespace game {

// Plays effect sounds, but not too many of them at once. What they are heard from is used again, so that they
// begin without taking memory.
class SfxHandleManager {
public:
    static constexpr float TimeInverval = 0.1f;     // seconds before the same sound may begin again
    static constexpr std::size_t MaxPlayCount = 30; // a sound still begins while there are so many

    // What they are heard from is made below the player's object.
    explicit SfxHandleManager(const Component& player) : player_(player) {}

    // For a sound of that name, to be set and played. None while there are too many, and when the same one
    // has just begun. With checkPlayCount no more than `count` of them are heard: the last one makes room.
    SfxHandle* getHandle(const std::string& clipName, bool checkPlayCount, int32_t count);
    int32_t getPlayCount(std::string_view clipName) const; // so many of them are in play
    void AllStop();
    void UpdateVolume(); // the player's option has changed
    void update(float deltaTime);

private:
    struct Speaker {
        Ref<AudioSource> source;         // none before it is first needed
        std::optional<SfxHandle> handle; // while it is in play
    };
    AudioSource* makeSource() const;

    const Component& player_;
    std::array<Speaker, MaxPlayCount + 1> speakers_;
};

} // namespace game
