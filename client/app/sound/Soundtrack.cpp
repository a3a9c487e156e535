/*
 * Holds a tune and ambient tracks and feeds them to SoundPlayer from a routine. The static calls
 * name the shared instance, fill it through Set or SetFieldData, and then call Play, which starts
 * the routine over. That routine starts the tune, then waits by real time for each ambient track's
 * turn.
 */
#include "client/app/sound/Soundtrack.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/assets/loading/AssetLoader.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/presentation/SoundTable.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Soundtrack, Component, clipPaths, playRandom, playOnAwake)

// --- The shared one ---

Soundtrack& Soundtrack::GetSoundTrackInstance(const std::string& name) {
    if (!instance_) {
        instance_ = SceneObject::create(name)->add<Soundtrack>();
        instance_->object()->keepAcrossScenes();
    }
    // The object's name is the track's name: trackName reads it, and SoundPlayer compares with it
    // to tell what is playing.
    instance_->object()->name = name;
    return *instance_;
}

Soundtrack& Soundtrack::PlaySoundTrack(const std::string& trackName, Clips clips, bool bRandom) {
    Soundtrack& shared = GetSoundTrackInstance(trackName);
    shared.Set(std::move(clips), bRandom);
    shared.Play();
    return shared;
}
Soundtrack& Soundtrack::PlaySoundTrack(const std::string& trackName, const std::vector<SoundPath>& paths,
                                       bool bRandom) {
    Clips clips;
    for (const SoundPath& path : paths) clips.emplace_back(AssetLoader::LoadAudio(path));
    return PlaySoundTrack(trackName, std::move(clips), bRandom);
}
Soundtrack& Soundtrack::PlaySoundTrack(const FieldData& fieldData) {
    Soundtrack& shared = GetSoundTrackInstance(fieldData.id);
    shared.SetFieldData(fieldData);
    shared.Play();
    return shared;
}

// --- What it plays ---

const std::string& Soundtrack::trackName() const {
    return object()->name;
}

void Soundtrack::Set(Clips bgms, bool randomPlay) {
    // Clips that were not found are dropped here, so callers may pass on whatever loading gave
    // them.
    std::erase(bgms, nullptr);
    ambientTracks_ = std::move(bgms);
    randomPlay_ = randomPlay;
    // Everything from the former content is reset, so a caller who wants lastClipLoop must set it
    // after this.
    lastClipLoop = false;
    ambientInterval_ = 0;
    bgmTrack_ = nullptr;
    bgmLoop_ = false;
}

static AudioClip* findMusic(const std::string& soundid) {
    const SoundData* const row = Data::SoundTable() ? Data::SoundTable()->Get(soundid) : nullptr;
    return row ? AssetLoader::LoadAudio(row->path) : nullptr;
}

void Soundtrack::SetFieldData(const FieldData& fieldData) {
    Clips ambients;
    for (const std::string& each : fieldData.ambients) ambients.emplace_back(findMusic(each));
    // Must come before the lines below, as it clears the interval, the tune and its loop.
    Set(std::move(ambients), true);
    ambientInterval_ = fieldData.ambientInterval;
    bgmLoop_ = fieldData.bgmLoop;
    if (fieldData.bgmid.empty()) return;
    bgmTrack_ = findMusic(fieldData.bgmid);
    if (!bgmTrack_) Logger::Warning(format("[SoundTrack] BGM Not found =======> {0}", fieldData.bgmid));
}

// --- Playing ---

void Soundtrack::onEnable() {
    // Hands its clips to the shared soundtrack under its own object's name; its own routine is not
    // started.
    if (playOnAwake && !clipPaths.empty()) PlaySoundTrack(trackName(), clipPaths, playRandom);
}

void Soundtrack::Play() {
    // Ends the old routine before a new one begins, or both would go on choosing tracks.
    Stop();
    ambientIndex_ = -1;
    if (SoundPlayer::Instance) SoundPlayer::Instance->SetSoundtrack(*this);
    routine_ = startForLife(play());
}

Routine Soundtrack::play() {
    double nextTrackTime = FrameLoop::realTime();
    if (bgmTrack_) {
        if (SoundPlayer::Instance) SoundPlayer::Instance->PlayMusicBySoundtrack(bgmTrack_, bgmLoop_);
        // Ambient tracks join a looping tune after one interval, but wait for the end of one that
        // does not loop. With an interval of 20 and a tune of 90 they begin at 20 or at 90;
        // without a tune, at once.
        nextTrackTime += bgmLoop_ ? ambientInterval_ : bgmTrack_->length();
    }
    while (!ambientTracks_.empty()) {
        co_await until([=] { return FrameLoop::realTime() >= nextTrackTime; });
        const Ref<AudioClip> track = ambientTracks_[getNextAmbientIndex()];
        // isRepeated looks at ambientIndex_, so the index must have been chosen first. A track
        // that repeats is asked for again after each length, and SoundPlayer lets it go on.
        if (SoundPlayer::Instance) SoundPlayer::Instance->PlayAmbientBySoundtrack(track, isRepeated());
        nextTrackTime = FrameLoop::realTime() + ambientInterval_ + (track ? track->length() : 0);
        // Gives way for a frame even when interval and length are both 0, so the loop cannot spin
        // within one frame.
        co_await nextFrame();
    }
}

bool Soundtrack::isRepeated() const {
    const auto last = static_cast<int32_t>(ambientTracks_.size()) - 1;
    // Any pause between tracks rules out repeating, since a looping clip would leave no silence.
    return ambientInterval_ == 0 && (last == 0 || (lastClipLoop && !randomPlay_ && ambientIndex_ == last));
}

std::size_t Soundtrack::getNextAmbientIndex() {
    const auto count = static_cast<int32_t>(ambientTracks_.size());
    if (randomPlay_) return ambientIndex_ = MersenneTwister::Range(0, count);
    // Three tracks go 0, 1, 2, 0, or 0, 1, 2, 2 with lastClipLoop. The list must not be empty,
    // which the loop in play() ensures.
    if (!lastClipLoop || ambientIndex_ != count - 1) ambientIndex_ = (ambientIndex_ + 1) % count;
    return ambientIndex_;
}

} // namespace game
