#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/app/sound/SfxHandleManager.h"
#include "core/assets/AssetPath.h"
#include "core/generic/Event.h"

namespace game {

class BGMusicPlayer;
class Soundtrack;
class Timeline;
class VoicePlayer;
enum class DialogType : int32_t;

// All that the player hears: music, effects and voices, each as loud as his options say. Effects and voices
// may be asked for at any time; without the module they are silent. Times are in seconds, volumes from 0
// to 1.
class SoundPlayer : public ModuleBase<SoundPlayer> {
public:
    // --- Effects, by their ids in SoundTable or by their files. They give none for an unknown one, and where
    // SfxHandleManager has no room. A volume or pitch of 0 is 1 ---

    static SfxHandle* PlaySfx(const std::string& soundid, bool loop = false);
    static SfxHandle* PlaySfx(const SoundPath& path, float delay, bool loop, float volume, float pitch);
    static SfxHandle* PlaySfx2D(AudioClip* clip, bool checkPlayCount, int32_t count, float delay, bool loop,
                                float volume, float pitch);
    // Heard from a place of the world, or from an object that they follow.
    static SfxHandle* PlaySfx3D(const std::string& soundid, const Vector3& position, bool loop = false,
                                SceneObject* posTransform = nullptr);
    static SfxHandle* PlaySfx3D(const SoundPath& path, const Vector3& position, float delay, bool loop,
                                float volume, float pitch, SceneObject* posTransform = nullptr);
    static SfxHandle* PlaySfx3D(AudioClip* clip, const Vector3& position, float delay, bool loop,
                                float volume, float pitch, SceneObject* posTransform = nullptr);
    // A flat one was asked for by its id, whether it is heard or not.
    static Event<const std::string& /*soundid*/> sfxWanted;

    // --- Voices, for players who have downloaded them and want to hear them ---

    static void PlayNomalVoice(const SoundPath& filePath, bool usePrev, float delay); // usePrev: in place of
                                                                                      // the last one
    static void PlaySkillVoice(const SoundPath& filePath);
    // For tools, whatever the player wants: gives which of the voices says it, -1 for none. It can be
    // stopped.
    static int32_t PlayNomalVoiceByTool(const SoundPath& filePath, float changeVolume);
    static void StopNormalVoiceByTool(int32_t playerPos);
    static bool isNormalVoicePlayingByTool(int32_t playerPos);
    static float PlayNpcBoolVoice(const SoundPath& filePath); // gives its length, 0 for silence
    // All of a dialogue's step, one after the other, and gives their length. Everything else is fainter until
    // EndQuestStep or StopCurVoice was called as often.
    static float PlayQuestVoice(const std::vector<SoundPath>& fileList, DialogType eType);
    static void EndQuestStep();
    static void StopCurVoice(DialogType eType);
    static void StopVoiceAll(); // but for those of skills and NPCs

    // --- Music: a Soundtrack chooses it ---

    bool IsPlayingSoundtrack(const std::string& trackName) const; // an empty name: there was none yet
    void continueSoundTrack();                                    // from its beginning
    bool IsPlayingMusic() const;
    void StopBgm();
    void StopAmbient();
    void StopBgmAndAmbient();
    void FadeOutMusic(float fadeOutDuration); // the next piece is as loud as ever
    void FadeMusic(float volume, float duration);
    void SetMusicVolumeRate(float rate, float duration); // it is fainter for a while

    // --- Volumes: those of the player's options, 0 while muted ---

    static float MusicVolume() { return Instance && Instance->muteMusic_ ? 0 : defaultMusicVolume_; }
    static float SoundFxVolume(); // 1 without the module, as the next one
    static float SoundVoiceVolume();
    void setDefaultMusicVolume(float volume);
    void setDefaultFxVolume(float volume);
    void setDefaultVoiceVolume(float volume);
    void MuteMusic(bool onoff);
    void MuteSoundFx(bool onoff) { muteFx_ = onoff; } // of flat ones those that begin from now on
    void MuteSoundVoice(bool onoff);
    // The sounds of a cut scene are as loud as voices, until it ends or another one comes.
    void volumeControlWithTimeline(Timeline* director);
    void endControlWithTimeline();

    // --- Sounds that have been loaded: they are found more quickly ---

    AudioClip* getAudio(const SoundPath& path, bool useCache);
    AudioClip* getAudio(const std::string& soundid, bool useCache);
    void reserveSound(const SoundPath& path) { getAudio(path, true); }
    void reserveSound(const std::string& soundid) { getAudio(soundid, true); }
    void clearClipCache() { audioClipDic_.clear(); }
    void ClearAudioClipsByMaxDuration(float maxDuration); // that nobody has asked for in that time

    void onCreate() override;
    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
    void OnBattleStageInit(const FieldData& fieldData) override;
    void OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData) override;
    void onFrame() override;

private:
    friend class Soundtrack;
    struct AudioClipUnit {
        Ref<AudioClip> audioClip;
        double lastGetTime;
    };

    AudioMixerGroup* group(const char* name) const;
    std::vector<Ref<VoicePlayer>> makeVoices(const char* name, int count) const;

    // What soundtracks ask for. Nothing begins while music is muted.
    void SetSoundtrack(Soundtrack& soundtrack);
    void PlayMusicBySoundtrack(AudioClip* clip, bool loop) { playMusic(*bgMusicPlayer_, clip, loop); }
    void PlayAmbientBySoundtrack(AudioClip* clip, bool repeats); // one that repeats already goes on
    void playMusic(BGMusicPlayer& player, AudioClip* clip, bool loop) const;
    Routine fadeBackAfter(float duration);
    void updateMusicVolume();

    static bool mayPlayVoice();
    static AudioClip* findVoice(const SoundPath& filePath); // none when it is not to be heard
    static VoicePlayer* normalVoice(int32_t playerPos);     // or none
    VoicePlayer& questPlayer(DialogType eType) const;
    static float PlayVoice(const SoundPath& filePath, DialogType eType, bool attach);
    void enterQuestTalk();
    void exitQuestTalk();
    void updateVoiceVolume();

    inline static float defaultMusicVolume_ = 0; // silent until the player's options are known
    float defaultFxVolume_ = 1.1f, defaultVoiceVolume_ = 1;
    bool muteMusic_ = false, muteFx_ = false, muteVoice_ = false;

    Ref<AudioMixer> mixer_;
    Ref<BGMusicPlayer> bgMusicPlayer_, ambientPlayer_;
    Ref<Soundtrack> soundtrack_; // that played last
    SfxHandleManager sfxManager_{*this};
    std::vector<Ref<VoicePlayer>> voiceQuestList_, voiceSkillList_, voiceNormalList_;
    Ref<VoicePlayer> voiceNpcBool_;
    std::size_t lastNormalOutputPos_ = 0, lastSkillOutputPos_ = 0;
    int32_t tempQuestVoiceCount_ = 0; // steps of dialogues that have not ended
    Ref<Timeline> timeline_;          // whose sounds are as loud as voices
    float timelineVolume_ = 1;        // its own
    std::unordered_map<SoundPath, AudioClipUnit, AssetPathComparer, AssetPathComparer> audioClipDic_;
};

} // namespace game
