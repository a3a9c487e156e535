/*
 * Reads groups and snapshots from lines of text and passes between sets of volumes. Nothing is
 * updated by the frame: change() gives each group a start, a goal and two times, and volume()
 * works out the present value from the real time whenever it is asked.
 */
#include "engine/audio/AudioMixer.h"

#include <algorithm>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/math/MathHelper.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "engine/loop/FrameLoop.h"

namespace game {

float AudioMixerGroup::volume() const {
    const double now = FrameLoop::realTime();
    // From 1 to 0.2 over 2 seconds, it gives 0.6 after 1 second. A change over 0 seconds has ended
    // at once, so the division by a span of 0 is never reached.
    return now >= end_ ? to_
                       : MathHelper::Lerp(from_, to_, static_cast<float>((now - begin_) / (end_ - begin_)));
}

AudioMixerContent AudioMixer::read(const AssetFile& file) {
    AudioMixerContent content;
    const std::string_view text(reinterpret_cast<const char*>(file.bytes.data()), file.bytes.size());
    for (const std::string_view line : split(text, '\n')) {
        const auto words = split(trim(line), ' ');
        // Counts on split() giving one empty word for an empty line; otherwise there would be no
        // words[0].
        if (words[0].empty() || words[0].starts_with('#')) continue;
        if (words[0] == "group" && words.size() == 2) {
            content.groups.emplace_back(words[1]);
        } else if (words[0] == "snapshot" && words.size() % 2 == 0) {
            // The count is even when every group has its volume: "snapshot QuestTalk Bgm 0.2" has
            // 4 words and makes one level. A group without a number makes it odd and throws below.
            auto& snapshot = content.snapshots.emplace_back();
            snapshot.name = words[1];
            for (std::size_t i = 2; i < words.size(); i += 2) {
                snapshot.levels.push_back({std::string(words[i]), parse<float>(words[i + 1])});
            }
        } else {
            throw FormatException("neither a group nor a snapshot: " + std::string(line));
        }
    }
    return content;
}

AudioMixer::AudioMixer(AudioMixerContent content) : snapshots_(std::move(content.snapshots)) {
    // The constructor is private and open only to this class as a friend, so make_unique could not
    // call it.
    for (const std::string& each : content.groups) groups_.emplace_back(new AudioMixerGroup(each));
    // Needs the groups to be there, since change() sets each of them. Without snapshots they keep
    // the volume 1.
    if (!snapshots_.empty()) change(snapshots_[0].name, 0);
}

AudioMixerGroup* AudioMixer::group(std::string_view name) const {
    const auto found = std::ranges::find(groups_, name, &AudioMixerGroup::name);
    return found == groups_.end() ? nullptr : found->get();
}

void AudioMixer::change(std::string_view snapshot, float seconds) {
    const auto found = std::ranges::find(snapshots_, snapshot, &AudioMixerContent::Snapshot::name);
    if (found == snapshots_.end()) {
        return Logger::Error("The mixer " + name() + " has no volumes named " + std::string(snapshot));
    }
    for (const auto& each : groups_) {
        const auto level = std::ranges::find(found->levels, each->name, &AudioMixerContent::Level::group);
        // Starts from what is heard now, so a change in the middle of another makes no jump. It
        // must come before the lines below, as volume() reads the values that they replace.
        each->from_ = each->volume();
        each->to_ = level == found->levels.end() ? 1 : level->volume;
        each->begin_ = FrameLoop::realTime();
        each->end_ = each->begin_ + seconds;
    }
}

} // namespace game
