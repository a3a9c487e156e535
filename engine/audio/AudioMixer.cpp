#include "engine/audio/AudioMixer.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "core/math/MathHelper.h"
#include "engine/loop/FrameLoop.h"

namespace game {

float AudioMixerGroup::volume() const {
    const double now = FrameLoop::realTime();
    return now >= end_ ? to_
                       : MathHelper::Lerp(from_, to_, static_cast<float>((now - begin_) / (end_ - begin_)));
}

AudioMixer::AudioMixer(std::string name, const std::vector<std::string>& groups,
                       std::vector<Snapshot> snapshots)
    : name(std::move(name)), snapshots_(std::move(snapshots)) {
    for (const std::string& each : groups) groups_.emplace_back(new AudioMixerGroup(each));
    if (!snapshots_.empty()) change(snapshots_[0].name, 0);
}

AudioMixerGroup* AudioMixer::group(std::string_view name) const {
    const auto found = std::ranges::find(groups_, name, &AudioMixerGroup::name);
    return found == groups_.end() ? nullptr : found->get();
}

void AudioMixer::change(std::string_view snapshot, float seconds) {
    const auto found = std::ranges::find(snapshots_, snapshot, &Snapshot::name);
    if (found == snapshots_.end()) {
        return Logger::Error("The mixer " + name + " has no volumes named " + std::string(snapshot));
    }
    for (const auto& each : groups_) {
        const auto level = std::ranges::find(found->levels, each->name, &Level::group);
        each->from_ = each->volume();
        each->to_ = level == found->levels.end() ? 1 : level->volume;
        each->begin_ = FrameLoop::realTime();
        each->end_ = each->begin_ + seconds;
    }
}

} // namespace game
