/*
 * Plays one sound twice, once aloud and once mute, and measures what was written to the sound
 * file. Each round has its own engine and window, since listening closes the window.
 */
#include <cstdlib>

#include "engine/assets/Assets.h"
#include "engine/audio/AudioSource.h"
#include "engine/screen/Samples.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// The loudest sample of what came out of the loudspeakers.
int loudest(const std::vector<uint8_t>& wave) {
    const Samples samples = Samples::decode(AudioClip::read(wave));
    int loudest = 0;
    // Widened to int first, as 32768, the size of the lowest sample, does not fit into 16 bits.
    for (const int16_t each : samples.values) loudest = std::max(loudest, std::abs(int{each}));
    return loudest;
}

TEST(Sound, IsHeardUnlessItIsMute) {
    // The index is the mute flag: 0 for aloud, 1 for mute.
    int loudness[2];
    for (const bool mute : {false, true}) {
        TestEngine engine;
        TestWindow window(engine);
        if (!window) GTEST_SKIP() << "no display";
        Folders::program = sampleDataDir().parent_path();
        auto* source = SceneObject::create("source")->add<AudioSource>();
        source->clip = Assets::load<AudioClip>("sounds/LevelUp");
        // Keeps the sound going for as long as the window listens.
        source->loop = true;
        source->mute = mute;
        source->play();
        loudness[mute] = loudest(window.listen());
    }
    EXPECT_GT(loudness[false], 2000);
    EXPECT_LT(loudness[true], 10);
}

} // namespace
} // namespace game
