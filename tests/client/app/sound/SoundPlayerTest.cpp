/*
 * Checks effects, voices and music by running the engine frame by frame and looking at the audio
 * sources below the SoundPlayer object. Effects are followed through their handles, voices and
 * music through named child sources. The fixture starts the modules that the player works with,
 * and the derived fixtures add what voices and music need. Time passes only through wait, so the
 * limits in the tests are counted in frames and depend on the lengths of the sample clips.
 */
#include "client/app/sound/SoundPlayer.h"

#include "client/app/modules/ModuleManager.h"
#include "client/app/options/OptionManager.h"
#include "client/app/sound/AudioListenerManager.h"
#include "client/app/sound/Soundtrack.h"
#include "client/app/storage/ClientSaveData.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/presentation/SoundTable.h"
#include "data/presentation/VoiceClipVolumeTable.h"
#include "data/texts/DialogTable.h"
#include "engine/animation/Timeline.h"
#include "engine/assets/Assets.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

class SoundPlayerTest : public testing::Test {
protected:
    // The program folder is set first, so that the modules and clips find the sample files. Each
    // module is started as soon as it is added, and the last line makes sure that all of them are
    // ready.
    SoundPlayerTest() {
        Folders::program = sampleDataDir().parent_path();
        add<AudioListenerManager>();
        add<SoundPlayer>();
        add<OptionManager>();
        EXPECT_TRUE(ModuleManager::Initialized());
    }

    template <class Module>
    static void add() {
        ModuleManager::instance().start(ModuleManager::AddModule<Module>());
    }
    static SoundPlayer& player() { return *SoundPlayer::Instance; }
    static AudioClip* clip(const char* name) {
        return Assets::load<AudioClip>(std::string("sounds/") + name);
    }
    // One of the voices and music players.
    static AudioSource& source(const char* name) {
        return *player().object()->child(name)->get<AudioSource>();
    }
    // Silence gives an empty text, so one comparison tells both whether a source plays and what it
    // plays.
    static std::string heard(const char* name) {
        return source(name).playing() ? source(name).played()->name() : "";
    }
    // Counts the whole tree below the player, music and voices included, so tests of effects must
    // not start either.
    static int soundsHeard() {
        int count = 0;
        for (const auto* each : player().object()->allInTree<AudioSource>()) count += each->playing();
        return count;
    }
    // Thirty frames make a second, and the number is rounded: 0.07 seconds become 2 frames and
    // 0.14 become 4.
    void wait(float seconds) { engine.frames(static_cast<int>(std::lround(seconds * 30))); }

    TestEngine engine;
    const SampleData data;
};

// --- Effects ---

TEST_F(SoundPlayerTest, TheSameSoundNeedsTimeBetween) {
    EXPECT_TRUE(SoundPlayer::PlaySfx("levelup"));
    wait(0.07f);
    // Two frames after the first play the same sound is refused, while another one is not held
    // back. After four frames it is allowed again, which makes three sounds in all: levelup twice
    // and btn once.
    EXPECT_FALSE(SoundPlayer::PlaySfx("levelup"));
    EXPECT_TRUE(SoundPlayer::PlaySfx("btn"));
    wait(0.07f);
    EXPECT_TRUE(SoundPlayer::PlaySfx("levelup"));
    EXPECT_FALSE(SoundPlayer::PlaySfx("no such sound"));
    EXPECT_EQ(soundsHeard(), 3);
    wait(3);
    EXPECT_EQ(soundsHeard(), 0);
}

TEST_F(SoundPlayerTest, ThereIsAnEndToHowMuchIsHeard) {
    const auto play = [&](bool isLimited) {
        // Four frames are enough for the same clip to be accepted again, so a refusal below comes
        // from the number of sounds and not from the time between them.
        wait(0.14f);
        return Ref(SoundPlayer::PlaySfx2D(clip("levelup"), isLimited, 3, 0, true, 1, 1));
    };
    Ref<SfxHandle> handles[3];
    for (auto& each : handles) each = play(true);
    // With three limited sounds playing, a fourth is still accepted, but the third has to end for
    // it. The wait that follows gives it time to do so.
    EXPECT_TRUE(play(true));
    wait(0.4f);
    EXPECT_TRUE(handles[0] && handles[1] && !handles[2]) << "the last one has made room";
    while (soundsHeard() < 31) ASSERT_TRUE(play(false));
    // Unlimited sounds fill up what is left until 31 are heard, and the next request gets no
    // handle.
    EXPECT_FALSE(play(false));
    player().setDefaultFxVolume(0.4f);
    // A new default volume reaches sounds that are already playing, not just later ones.
    EXPECT_EQ(handles[0]->source().volume, 0.4f);
    // Leaving the stage ends all effects, including those that were not limited.
    player().OnBattleStageRelease(SceneType{}, nullptr);
    wait(0.4f);
    EXPECT_EQ(soundsHeard(), 0);
}

TEST_F(SoundPlayerTest, AHandleIsGoodForOnePlay) {
    const Ref<SfxHandle> ended = SoundPlayer::PlaySfx("btn");
    // For a sound that does not loop, this stop lets it play to its end. For the loop further
    // down, the same call leads to silence within 0.4 seconds.
    ended->Stop(false);
    wait(0.04f);
    EXPECT_EQ(soundsHeard(), 1) << "it ends by itself";
    wait(2);
    EXPECT_FALSE(ended);
    const Ref<SfxHandle> next = SoundPlayer::PlaySfx("levelup", true);
    EXPECT_FALSE(ended) << "though the next one is heard from the same place";
    wait(5);
    EXPECT_EQ(soundsHeard(), 1);
    next->Stop(false);
    wait(0.4f);
    EXPECT_EQ(soundsHeard(), 0);

    // The sound is due after one second and is stopped before that. Waiting 1.2 seconds goes past
    // the moment at which it would have begun.
    Ref<SfxHandle> late = SoundPlayer::PlaySfx(SoundPath("sounds/btn.wav"), 1, true, 0.5f, 0);
    ASSERT_TRUE(late);
    SfxHandle::StopSafe(late);
    wait(1.2f);
    EXPECT_TRUE(!late && soundsHeard() == 0) << "stopped before it began";
}

TEST_F(SoundPlayerTest, ADelayBelowZeroTakesNothingOff) {
    const float length = clip("levelup")->length();
    // If the negative delay were added to the playing time, length - length would be 0 and the
    // handle would be gone at once. Half way through the clip it must still be there.
    const Ref<SfxHandle> sound = SoundPlayer::PlaySfx(SoundPath("sounds/levelup.wav"), -length, false, 1, 1);
    wait(length / 2);
    EXPECT_TRUE(sound);
}

TEST_F(SoundPlayerTest, WhatIsFarAwayFallsSilent) {
    SceneObject* const wolf = SceneObject::create("wolf");
    const Ref<SfxHandle> howl = SoundPlayer::PlaySfx3D("levelup", {}, true, wolf);
    // Moves the wolf and runs one frame, since the sound takes over position and volume during the
    // update.
    const auto volumeAt = [&](float distance) {
        wolf->setPosition({0, 0, distance});
        engine.frames(1);
        return howl->source().volume;
    };
    EXPECT_EQ(volumeAt(29), 1);
    EXPECT_EQ(howl->source().object()->position(), Vector3(0, 0, 29));
    OptionManager::options.sfx.set(50);
    // The option of 50 halves the full volume. At a distance of 30 the sound falls silent, and
    // coming back to 10 does not wake it.
    EXPECT_EQ(volumeAt(20), 0.5f);
    EXPECT_EQ(volumeAt(30), 0);
    EXPECT_EQ(volumeAt(10), 0) << "for good";
}

// --- Voices ---

class VoicesTest : public SoundPlayerTest {
protected:
    // Voices are heard with the value 2. With 1 both quest and skill voices stay silent, whatever
    // the volume option says.
    VoicesTest() { ClientSaveData::AssetDownloadOption.set(2); }
    const SoundPath roar{"sounds/voice/OgreRoar.wav"}, rise{"sounds/levelup.wav"};
};

TEST_F(VoicesTest, OnlyThoseHearThemWhoWantThem) {
    const std::vector<SoundPath> step{roar};
    // The call returns the length of what will be spoken, so zero or less means that nothing is
    // heard.
    const auto isHeard = [&] { return SoundPlayer::PlayQuestVoice(step, DialogType::Left) > 0; };
    EXPECT_TRUE(isHeard());
    OptionManager::options.voice.set(0);
    EXPECT_FALSE(isHeard());
    OptionManager::options.voice.set(50);
    EXPECT_TRUE(isHeard());
    EXPECT_EQ(source("QuestVoice_1").volume, 0.5f);
    ClientSaveData::AssetDownloadOption.set(1);
    EXPECT_FALSE(isHeard());
    SoundPlayer::PlaySkillVoice(roar);
    EXPECT_EQ(heard("SkillVoice_1"), "");
}

TEST_F(VoicesTest, ADialogueSpeaksInTurnWhileAllElseIsFainter) {
    auto volumes = std::make_unique<VoiceClipVolumeTable>();
    // The clip's volume of 50 counts as a factor of 0.5, which turns the default voice volume of
    // 0.8 into 0.4.
    addRow(*volumes, roar.assetname()).clipVolume = 50;
    Data::SetTable(typeid(VoiceClipVolumeTable), std::move(volumes));
    const AudioMixerGroup& music = *source("BgmPlayer").group;

    // The empty path between the two clips is skipped: it adds nothing to the length and does not
    // break off the dialogue.
    const float length = SoundPlayer::PlayQuestVoice({roar, SoundPath(), rise}, DialogType::Balloon);
    const float roarLength = clip("voice/OgreRoar")->length();
    EXPECT_FLOAT_EQ(length, roarLength + clip("levelup")->length());
    EXPECT_EQ(heard("QuestVoice_3"), "ogreroar");
    player().setDefaultVoiceVolume(0.8f);
    EXPECT_FLOAT_EQ(source("QuestVoice_3").volume, 0.4f) << "the clip's own volume stays";
    wait(roarLength + 0.1f);
    EXPECT_EQ(heard("QuestVoice_3"), "levelup");
    EXPECT_LT(music.volume(), 0.5f);

    SoundPlayer::PlayQuestVoice({rise}, DialogType::RightTop_);
    EXPECT_EQ(heard("QuestVoice_2"), "levelup");
    // This ends the voice at the right but not the balloon, so the music group must stay faint. It
    // returns to full volume only after the balloon has been stopped too.
    SoundPlayer::EndQuestStep();
    wait(0.2f);
    EXPECT_LT(music.volume(), 0.5f) << "one is left";
    SoundPlayer::StopCurVoice(DialogType::Balloon);
    wait(0.2f);
    EXPECT_EQ(music.volume(), 1);
    EXPECT_EQ(heard("QuestVoice_3"), "");
}

TEST_F(VoicesTest, HeroesSpeakInTurn) {
    SoundPlayer::PlayNomalVoice(roar, false, 0);
    SoundPlayer::PlayNomalVoice(rise, true, 0);
    EXPECT_EQ(heard("NormalVoice_2"), "levelup") << "in place of the roar";
    // The sources are taken in turn, five in all. After NormalVoice_2, four more plays come round
    // to NormalVoice_1 and stop just short of the levelup.
    for (int i = 0; i < 4; ++i) SoundPlayer::PlayNomalVoice(roar, false, 0);
    EXPECT_EQ(heard("NormalVoice_1"), "ogreroar");
    EXPECT_EQ(heard("NormalVoice_2"), "levelup");
    SoundPlayer::PlaySkillVoice(roar);
    SoundPlayer::PlaySkillVoice(rise);
    // Stops the normal voices and leaves the skill voices speaking, which have sources of their
    // own.
    SoundPlayer::StopVoiceAll();
    EXPECT_EQ(heard("NormalVoice_1"), "");
    EXPECT_EQ(heard("SkillVoice_1"), "ogreroar");
    EXPECT_EQ(heard("SkillVoice_2"), "levelup");
}

TEST_F(VoicesTest, ToolsAreHeardWhateverThePlayerWants) {
    OptionManager::options.voice.set(0);
    // A missing file gives -1 and takes up no source, even though the voice option itself does not
    // matter here.
    EXPECT_EQ(SoundPlayer::PlayNomalVoiceByTool(SoundPath{"sounds/voice/nobody.wav"}, 1), -1);
    const int32_t first = SoundPlayer::PlayNomalVoiceByTool(roar, 0.5f);
    const int32_t second = SoundPlayer::PlayNomalVoiceByTool(roar, 0.5f);
    // The numbers run from 0 to 4 and start over, so 4 is followed by 0. The number 5 used below
    // lies outside: stopping it changes nothing, and it does not count as playing.
    EXPECT_EQ(second, (first + 1) % 5);
    SoundPlayer::StopNormalVoiceByTool(first);
    SoundPlayer::StopNormalVoiceByTool(5);
    EXPECT_FALSE(SoundPlayer::isNormalVoicePlayingByTool(first));
    EXPECT_TRUE(SoundPlayer::isNormalVoicePlayingByTool(second));
    EXPECT_FALSE(SoundPlayer::isNormalVoicePlayingByTool(5));
}

TEST_F(VoicesTest, ACutSceneIsAsLoudAsVoices) {
    auto* const first = SceneObject::create("first")->add<Timeline>();
    auto* const second = SceneObject::create("second")->add<Timeline>();
    first->volume = 0.5f;
    player().setDefaultVoiceVolume(0.8f);
    player().volumeControlWithTimeline(first);
    // The timeline's own volume is multiplied by that of the voices: 0.5 * 0.8 = 0.4. The original
    // 0.5 is kept, so that it can be given back when another timeline takes over.
    EXPECT_FLOAT_EQ(first->volume, 0.4f);
    player().MuteSoundVoice(true);
    EXPECT_EQ(first->volume, 0);
    player().volumeControlWithTimeline(second);
    EXPECT_EQ(first->volume, 0.5f) << "its own again";
    EXPECT_EQ(second->volume, 0);
    player().endControlWithTimeline();
    EXPECT_EQ(second->volume, 1);
}

// --- Music ---

class MusicTest : public SoundPlayerTest {
protected:
    // A field's music is heard from BgmPlayer, while its ambient sounds and the soundtracks
    // started by name use AmbientPlayer.
    std::string tune() const { return heard("BgmPlayer"); }
    std::string ambient() const { return heard("AmbientPlayer"); }
    static float volume() { return source("BgmPlayer").volume; }
    FieldData field{};

    MusicTest() {
        field.id = "Meadow";
        field.bgmid = "bgm_field";
        field.bgmLoop = true;
    }
};

TEST_F(MusicTest, FollowsTheField) {
    field.ambients = {"levelup", "no such sound"};
    field.ambientInterval = 20;
    player().OnBattleStageInit(field);
    EXPECT_EQ(tune(), "field");
    EXPECT_TRUE(player().IsPlayingSoundtrack("Meadow"));
    // The first ambient sound is due after 20 seconds, or 600 frames. This wait stops at 597, and
    // the next six frames go past it.
    wait(19.9f);
    EXPECT_EQ(ambient(), "");
    wait(0.2f);
    EXPECT_EQ(ambient(), "levelup");
    // The next interval counts from the end of the clip and not from its start, so the wait is the
    // clip's length plus a little less than 20 seconds.
    wait(clip("levelup")->length() + 19.8f);
    EXPECT_EQ(ambient(), "");
    wait(0.3f);
    EXPECT_EQ(ambient(), "levelup");

    field.bgmLoop = false;
    player().OnBattleStageInit(field);
    // The same music identifier leaves the running piece untouched, so the changed loop flag does
    // not reach the source.
    EXPECT_TRUE(source("BgmPlayer").loop) << "the same piece";

    field.bgmid = "bgm_village";
    field.type = BattleType::TutorialDungeon;
    player().OnBattleStageInit(field);
    EXPECT_EQ(tune(), "field") << "that one begins its music itself";
    field.type = BattleType::Field;
    player().OnBattleStageInit(field);
    EXPECT_TRUE(tune() == "village" && ambient().empty());
}

TEST_F(MusicTest, PlaysPiecesInTurn) {
    // The null clip in the middle is passed over, and levelup follows the roar directly.
    const Soundtrack::Clips clips{clip("voice/ogreroar"), nullptr, clip("levelup")};
    Soundtrack& track = Soundtrack::PlaySoundTrack("Intro", clips, false);
    track.lastClipLoop = true;
    EXPECT_EQ(ambient(), "ogreroar");
    const auto next = [&] { wait(source("AmbientPlayer").played()->length() + 0.07f); };
    next();
    EXPECT_EQ(ambient(), "levelup");
    EXPECT_TRUE(source("AmbientPlayer").loop) << "from here on it goes round without a gap";
    next();
    EXPECT_EQ(ambient(), "levelup");
    EXPECT_GT(source("AmbientPlayer").time(), 0.1f);
    Soundtrack::PlaySoundTrack("Others", clips, false);
    next();
    next();
    // Without lastClipLoop the whole list goes round: after the roar and levelup it is the roar's
    // turn again.
    EXPECT_EQ(ambient(), "ogreroar");
}

TEST_F(MusicTest, SoundsAgainAfterAFadeOut) {
    OptionManager::options.bgm.set(80);
    Soundtrack::PlaySoundTrack(field);
    player().FadeOutMusic(1);
    wait(0.5f);
    // Half of the fade from 0.8 leaves 0.4. One frame changes the volume by about 0.027, which the
    // tolerance just covers.
    EXPECT_NEAR(volume(), 0.4f, 0.03f);
    wait(0.6f);
    EXPECT_TRUE(volume() == 0 && tune().empty());
    // The fade has stopped the piece and left the volume at zero, so continuing has to bring back
    // both.
    player().continueSoundTrack();
    EXPECT_FLOAT_EQ(volume(), 0.8f);
    EXPECT_EQ(tune(), "field");
    // The value is the volume itself and not a share of the option, which would have given 0.16.
    player().FadeMusic(0.2f, 0);
    EXPECT_FLOAT_EQ(volume(), 0.2f);

    player().SetMusicVolumeRate(0.5f, 1);
    // This one is a rate: 0.8 * 0.5 = 0.4 at once, and the old volume is back after the wait.
    EXPECT_FLOAT_EQ(volume(), 0.4f);
    wait(1.6f);
    EXPECT_FLOAT_EQ(volume(), 0.8f);
}

TEST_F(MusicTest, AnothersEndLeavesTheSharedOneAlone) {
    Templates::addFile("Scenes/Camp",
                       "fire: Soundtrack\n  clipPaths sounds/levelup.wav\n  playOnAwake true\n");
    SceneObject* const fire = Templates::make("Scenes/Camp", nullptr);
    fire->setActive(true);
    EXPECT_EQ(ambient(), "levelup");
    Soundtrack* const shared = &Soundtrack::GetSoundTrackInstance("Camp");
    // The soundtrack in the scene and the shared one are both tied to Camp. Destroying the first
    // must not drop the second, so asking again gives the same address.
    fire->destroyNow();
    EXPECT_EQ(&Soundtrack::GetSoundTrackInstance("Camp"), shared);
}

TEST_F(MusicTest, NothingBeginsWhileItIsMuted) {
    player().MuteMusic(true);
    OptionManager::options.bgm.set(70);
    // A piece asked for while muted is remembered but not begun. Unmuting brings back the volume,
    // set to 70 in the meantime, and the piece starts with continueSoundTrack.
    Soundtrack::PlaySoundTrack(field);
    EXPECT_TRUE(tune().empty() && volume() == 0);
    player().MuteMusic(false);
    EXPECT_FLOAT_EQ(volume(), 0.7f);
    player().continueSoundTrack();
    EXPECT_EQ(tune(), "field");

    player().MuteMusic(true);
    Soundtrack::PlaySoundTrack("Title", Soundtrack::Clips{clip("levelup")}, false);
    player().MuteMusic(false);
    EXPECT_EQ(ambient(), "");
    // Without that call the list still moves on in time, so the clip is heard once the length of
    // the missed play is over.
    wait(clip("levelup")->length() + 0.1f);
    EXPECT_EQ(ambient(), "levelup") << "the next time it is due";
}

} // namespace
} // namespace game
