#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"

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

// A plain value: any thread may read one from a file, which has a line for each group and snapshot:
//
//     group Bgm
//     group QuestVoice
//     snapshot Normal
//     snapshot QuestTalk Bgm 0.2
struct AudioMixerContent {
    struct Level {
        std::string group;
        float volume = 1;
    };
    struct Snapshot {
        std::string name;
        std::vector<Level> levels; // groups that it does not name have the volume 1
    };

    std::vector<std::string> groups;
    std::vector<Snapshot> snapshots;
};

// Groups of sounds, and named sets of volumes for them, such as one for the time in which somebody speaks.
class AudioMixer : public Asset {
public:
    static constexpr std::string_view extensions[] = {"mixer"};
    static AudioMixerContent read(const AssetFile& file);
    // The first snapshot holds at the start.
    explicit AudioMixer(AudioMixerContent content);

    // None when there is none of that name.
    AudioMixerGroup* group(std::string_view name) const;
    // Passes to another set of volumes over some seconds. An unknown one changes nothing and is logged.
    void change(std::string_view snapshot, float seconds);

private:
    std::vector<std::unique_ptr<AudioMixerGroup>> groups_;
    std::vector<AudioMixerContent::Snapshot> snapshots_;
};

} // namespace game
