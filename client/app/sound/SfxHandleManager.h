#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/app/sound/SfxHandle.h"

namespace game {

// Plays effect sounds, but not too many of them at once. What they are heard from is used again.
class SfxHandleManager {
public:
    static constexpr float TimeInverval = 0.1f; // seconds before the same sound may begin again
    static constexpr std::size_t MaxPlayCount = 30;

    // What they are heard from is made below the player's object.
    explicit SfxHandleManager(const Component& player) : player_(player) {}

    // For a sound of that name, to be set and played. None while there are more than MaxPlayCount, and when
    // the same one has just begun. With checkPlayCount no more than `count` of them are heard: the last one
    // makes room.
    SfxHandle* getHandle(const std::string& clipName, bool checkPlayCount, std::size_t count);
    std::size_t getPlayCount(const std::string& clipName) const;
    void AllStop();
    void UpdateVolume(); // the player's option has changed
    void update(float deltaTime);

private:
    AudioSource& takeSource();

    const Component& player_;
    std::vector<std::unique_ptr<SfxHandle>> handles_; // in play, oldest first
    std::vector<Ref<AudioSource>> unused_;
};

} // namespace game
