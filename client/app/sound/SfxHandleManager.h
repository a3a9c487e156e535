#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "client/app/sound/SfxHandle.h"

namespace game {

// Plays effect sounds, but not too many of them at once. It uses their sources again, so that a sound can
// begin without new memory.
class SfxHandleManager {
public:
    static constexpr float TimeInverval = 0.1f;     // seconds before the same sound may begin again
    static constexpr std::size_t MaxPlayCount = 30; // a sound still begins while there are so many

    // Makes the sources below the object of `player`.
    explicit SfxHandleManager(const Component& player) : player_(player) {}

    // Returns a handle for the clip of that name, which the caller sets. None while there are too many
    // sounds, and when the same one has just begun. With checkPlayCount at most `count` sounds of this clip
    // are heard: the last one ends to make room.
    SfxHandle* getHandle(const std::string& clipName, bool checkPlayCount, int32_t count);
    int32_t getPlayCount(std::string_view clipName) const; // how many sounds of this clip are being played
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
