/*
 * Sets up the mixer and the players for music and voices, keeps the volumes, and starts effects.
 * An effect goes from its id to a table row, from there to a cached clip, then to a handle of
 * sfxManager_, which is set and played. The static calls give null or full volume while there is
 * no Instance. Clips stay in audioClipDic_ with the time of their last use, so that old ones can
 * be dropped.
 */
#include "client/app/sound/SoundPlayer.h"

#include "client/app/sound/BGMusicPlayer.h"
#include "client/app/sound/Soundtrack.h"
#include "client/app/sound/VoicePlayer.h"
#include "client/assets/loading/AssetLoader.h"
#include "core/text/Format.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/presentation/SoundTable.h"
#include "engine/animation/Timeline.h"
#include "engine/assets/Assets.h"
#include "engine/loop/FrameLoop.h"

namespace game {

constinit Event<const std::string&> SoundPlayer::sfxWanted;

// --- The module ---

AudioMixerGroup* SoundPlayer::group(const char* name) const {
    // Also null without a mixer, so the check in DoInit catches a mixer that did not load as well
    // as a missing group.
    return mixer_ ? mixer_->group(name) : nullptr;
}

std::vector<Ref<VoicePlayer>> SoundPlayer::makeVoices(const char* name, int count) const {
    std::vector<Ref<VoicePlayer>> voices;
    // Names count from 1 and the list from 0: QuestVoice_1 is at index 0. All players of a list
    // share one group.
    for (int i = 1; i <= count; ++i) {
        voices.emplace_back(VoicePlayer::Builder(object(), format("{0}_{1}", name, i), group(name)));
    }
    return voices;
}

void SoundPlayer::onCreate() {
    // Must come first, because group() reads mixer_ for every player made below.
    mixer_ = Assets::load<AudioMixer>("VexaAudioMixers");
    bgMusicPlayer_ = BGMusicPlayer::Builder(object(), "BgmPlayer", group("Bgm"));
    ambientPlayer_ = BGMusicPlayer::Builder(object(), "AmbientPlayer", group("Bgm"));
    // questPlayer uses the indices 0 to 2, so there must be at least three.
    voiceQuestList_ = makeVoices("QuestVoice", 3);
    voiceSkillList_ = makeVoices("SkillVoice", 5);
    voiceNormalList_ = makeVoices("NormalVoice", 5);
    voiceNpcBool_ = VoicePlayer::Builder(object(), "NpcBool", group("NpcBool"));
}

Routine SoundPlayer::DoInit(TaskToken) {
    for (const char* const name : {"Bgm", "QuestVoice", "SkillVoice", "NormalVoice", "NpcBool"}) {
        if (!group(name)) throw Exception(format("VexaAudioMixers has no group {0}", name));
    }
    co_return;
}

void SoundPlayer::OnBattleStageInit(const FieldData& fieldData) {
    // In a tutorial dungeon no field music is started here, and what was playing is left alone.
    if (fieldData.type != BattleType::TutorialDungeon) Soundtrack::PlaySoundTrack(fieldData);
}
void SoundPlayer::OnBattleStageRelease(SceneType, const FieldData*) {
    sfxManager_.AllStop();
}
void SoundPlayer::onFrame() {
    sfxManager_.update(FrameLoop::deltaTime());
}

// --- Volumes ---

float SoundPlayer::SoundFxVolume() {
    if (!Instance) return 1;
    // Muting leaves the stored volume untouched, so unmuting brings back the old value.
    return Instance->muteFx_ ? 0 : Instance->defaultFxVolume_;
}
float SoundPlayer::SoundVoiceVolume() {
    if (!Instance) return 1;
    return Instance->muteVoice_ ? 0 : Instance->defaultVoiceVolume_;
}

void SoundPlayer::setDefaultMusicVolume(float volume) {
    defaultMusicVolume_ = volume;
    updateMusicVolume();
}
void SoundPlayer::setDefaultFxVolume(float volume) {
    defaultFxVolume_ = volume;
    sfxManager_.UpdateVolume();
}
void SoundPlayer::setDefaultVoiceVolume(float volume) {
    defaultVoiceVolume_ = volume;
    updateVoiceVolume();
}
void SoundPlayer::MuteMusic(bool onoff) {
    muteMusic_ = onoff;
    updateMusicVolume();
}
void SoundPlayer::MuteSoundVoice(bool onoff) {
    muteVoice_ = onoff;
    updateVoiceVolume();
}

void SoundPlayer::volumeControlWithTimeline(Timeline* director) {
    if (!director) return;
    // Gives the former timeline its own volume back before a new one is saved. This matters when
    // the same one comes twice: with its own volume 0.8 and voices at 0.5 it now stands at 0.4,
    // and without this step 0.4 would be saved as its own.
    endControlWithTimeline();
    timeline_ = director;
    timelineVolume_ = director->volume;
    updateVoiceVolume();
}
void SoundPlayer::endControlWithTimeline() {
    if (timeline_) timeline_->volume = timelineVolume_;
    timeline_ = nullptr;
}

// --- Effects ---

static const SoundData* findSound(const std::string& soundid) {
    const SoundTable* const table = Data::SoundTable();
    return table ? table->Get(soundid) : nullptr;
}

SfxHandle* SoundPlayer::PlaySfx(const std::string& soundid, bool loop) {
    // Raised before any check, so listeners also hear of ids that have no row and of requests made
    // without the module.
    sfxWanted(soundid);
    const SoundData* const row = Instance ? findSound(soundid) : nullptr;
    if (!row) return nullptr;
    return PlaySfx2D(Instance->getAudio(row->path, true), row->checkplaycount, row->count, row->delay, loop,
                     1, 1);
}
SfxHandle* SoundPlayer::PlaySfx(const SoundPath& path, float delay, bool loop, float volume, float pitch) {
    if (!Instance) return nullptr;
    // A file has no row with a limit, so the count for this clip is not checked; the manager's
    // other limits still hold.
    return PlaySfx2D(Instance->getAudio(path, true), false, 1, delay, loop, volume, pitch);
}
SfxHandle* SoundPlayer::PlaySfx2D(AudioClip* clip, bool checkPlayCount, int32_t count, float delay, bool loop,
                                  float volume, float pitch) {
    if (!Instance || !clip) return nullptr;
    // Sounds are counted by the clip's name, so two ids that use the same clip share one count.
    // Null here is normal and means that the sound is left out; callers must be ready for it.
    SfxHandle* const handle = Instance->sfxManager_.getHandle(clip->name(), checkPlayCount, count);
    if (!handle) return nullptr;
    handle->Set2D(*clip, delay, loop, volume, pitch);
    handle->play(0);
    return handle;
}

SfxHandle* SoundPlayer::PlaySfx3D(const std::string& soundid, const Vector3& position, bool loop,
                                  SceneObject* posTransform) {
    const SoundData* const row = Instance ? findSound(soundid) : nullptr;
    if (!row) return nullptr;
    // Unlike the flat one this takes the row's volume, raises no sfxWanted and leaves the row's
    // play count aside.
    return PlaySfx3D(row->path, position, row->delay, loop, row->volume, 1, posTransform);
}
SfxHandle* SoundPlayer::PlaySfx3D(const SoundPath& path, const Vector3& position, float delay, bool loop,
                                  float volume, float pitch, SceneObject* posTransform) {
    if (!Instance) return nullptr;
    return PlaySfx3D(Instance->getAudio(path, true), position, delay, loop, volume, pitch, posTransform);
}
SfxHandle* SoundPlayer::PlaySfx3D(AudioClip* clip, const Vector3& position, float delay, bool loop,
                                  float volume, float pitch, SceneObject* posTransform) {
    if (!Instance || !clip) return nullptr;
    SfxHandle* const handle = Instance->sfxManager_.getHandle(clip->name(), false, 1);
    if (!handle) return nullptr;
    handle->Set3D(*clip, position, delay, loop, volume, pitch, posTransform);
    handle->play(0);
    return handle;
}

// --- Sounds that have been loaded ---

AudioClip* SoundPlayer::getAudio(const SoundPath& path, bool useCache) {
    // Refused before the map is touched, so an empty path never gets an entry.
    if (path.isEmpty()) return nullptr;
    if (!useCache) return AssetLoader::LoadAudio(path);
    // Makes an entry when there is none. If loading fails, the entry stays without a clip and the
    // next request tries again.
    AudioClipUnit& unit = audioClipDic_[path];
    if (!unit.audioClip) unit.audioClip = AssetLoader::LoadAudio(path);
    // Renewed at every request and not just when loading, so a clip in regular use is not dropped
    // by ClearAudioClipsByMaxDuration.
    unit.lastGetTime = FrameLoop::realTime();
    return unit.audioClip;
}
AudioClip* SoundPlayer::getAudio(const std::string& soundid, bool useCache) {
    const SoundData* const row = findSound(soundid);
    return row ? getAudio(row->path, useCache) : nullptr;
}

void SoundPlayer::ClearAudioClipsByMaxDuration(float maxDuration) {
    std::erase_if(audioClipDic_, [=](const auto& each) {
        // With 60, a clip last asked for at 100 is dropped once the time is past 160; at exactly
        // 160 it stays.
        return FrameLoop::realTime() - each.second.lastGetTime > maxDuration;
    });
}

} // namespace game
