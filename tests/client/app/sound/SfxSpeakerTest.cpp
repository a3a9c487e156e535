/*
 * Plays sample sounds through the static calls of SoundPlayer and looks at the audio sources and
 * handles that result. The first test watches the sources on the speaker's own object, the second
 * the references to handles, which turn false when a sound is over.
 */
#include "client/app/sound/SfxSpeaker.h"

#include <gtest/gtest.h>

#include "client/app/options/OptionManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(SfxSpeaker, PlaysWhatIsAskedForAndDropsTheOldest) {
    TestEngine engine;
    const SampleData data;
    Folders::program = sampleDataDir().parent_path();
    SceneObject* speaker = SceneObject::create("speaker");
    speaker->add<SfxSpeaker>();
    engine.frames(1);
    const auto heard = [&] {
        std::vector<std::string> names;
        for (const auto* source : speaker->all<AudioSource>()) {
            if (source->playing()) names.push_back(source->played()->name());
        }
        return names;
    };

    SoundPlayer::PlaySfx("no such sound");
    EXPECT_EQ(heard().size(), 0u);
    SoundPlayer::PlaySfx("levelup");
    EXPECT_EQ(heard().size(), 1u);
    // Nine sounds have now been asked for and eight are heard, all of one name. Since levelup was
    // played once, it must be the one that gave way.
    for (int i = 0; i < 8; ++i) SoundPlayer::PlaySfx("btn");
    EXPECT_EQ(heard(), std::vector<std::string>(8, heard().back()));
    EXPECT_TRUE(engine.until([&] { return heard().empty(); }, 3)) << "and is ready again";
}

TEST(SfxHandle, IsHeardUntilItEndsOrIsStopped) {
    TestEngine engine;
    const SampleData data;
    Folders::program = sampleDataDir().parent_path();
    const Ref<SfxHandle> once = SoundPlayer::PlaySfx3D("btn", {4, 0, 0}),
                         loop = SoundPlayer::PlaySfxLoop("btn");
    ASSERT_TRUE(once && loop);
    EXPECT_EQ(once->object()->position(), Vector3(4, 0, 0));
    EXPECT_TRUE(engine.until([&] { return !once; }, 3));
    // The loop outlasts 90 further frames, while the single sound has already ended by itself.
    engine.frames(90);
    ASSERT_TRUE(loop);
    loop->Stop();
    engine.frames(1);
    EXPECT_FALSE(loop);
    EXPECT_FALSE(SoundPlayer::PlaySfxLoop("no such sound"));
}

} // namespace
} // namespace game
