#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Ref.h"

namespace game {

class AudioMixer;

// Sounds whose volume is set together: music, voices.
class AudioMixerGroup : public Object {
public:
    const std::string name;

    float volume() const; // now

private:
    friend class AudioMixer;
    explicit AudioMixerGroup(std::string name) : name(std::move(name)) {}

    float from_ = 1, to_ = 1;    // before and after the last change
    double begin_ = 0, end_ = 0; // of that change, in real time
};

// Groups of sounds, and named sets of volumes for them, such as one for the time in which somebody speaks.
class AudioMixer : public Object {
public:
    struct Level {
        std::string group;
        float volume = 1;
    };
    struct Snapshot {
        std::string name;
        std::vector<Level> levels; // groups that it does not name have the volume 1
    };

    std::string name;

    // The first snapshot holds at the start.
    AudioMixer(std::string name, const std::vector<std::string>& groups, std::vector<Snapshot> snapshots);

    // None when there is none of that name.
    AudioMixerGroup* group(std::string_view name) const;
    // Passes to another set of volumes over some seconds. An unknown one changes nothing and is logged.
    void change(std::string_view snapshot, float seconds);

private:
    std::vector<std::unique_ptr<AudioMixerGroup>> groups_;
    std::vector<Snapshot> snapshots_;
};

} // namespace game
