/*
 * Checks decoding and playing of sound by the samples that come out. The decoder gets Ogg Vorbis
 * files encoded here in memory, while the playing tests start a looping clip, let the window run
 * and measure the loudest sample of what it recorded. The window must exist before the music
 * starts in these tests.
 */
#include <vorbis/vorbisenc.h>

#include <cstdlib>

#include "engine/assets/Assets.h"
#include "engine/audio/AudioSource.h"
#include "engine/screen/sound/Samples.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/FullDisk.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// The loudest sample of what came out of the loudspeakers.
int loudest(const std::vector<uint8_t>& wave) {
    const Samples samples = Samples::decode(AudioClip::read(wave));
    int loudest = 0;
    // Widened to int first, as the magnitude of -32768 does not fit into 16 bits.
    for (const int16_t each : samples.values) loudest = std::max(loudest, std::abs(int{each}));
    return loudest;
}

// So much silence as an Ogg Vorbis file.
std::vector<uint8_t> silence(int seconds) {
    constexpr int frequency = 48000;
    vorbis_info info;
    vorbis_info_init(&info);
    // One channel with variable bitrate. Silence then shrinks to very little, so the file stays
    // tiny however long it plays.
    vorbis_encode_init_vbr(&info, 1, frequency, 0);
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    std::vector<uint8_t> file;
    ogg_page page;
    const auto add = [&](const unsigned char* bytes, long size) {
        file.insert(file.end(), bytes, bytes + size);
    };
    // Takes ogg_stream_pageout, which gives pages once enough has gathered, or ogg_stream_flush,
    // which gives out what there is. Both return 0 when no page is left.
    const auto write = [&](auto takePage) {
        while (takePage(&stream, &page) != 0) {
            add(page.header, page.header_len);
            add(page.body, page.body_len);
        }
    };
    ogg_packet packets[3];
    // A Vorbis stream begins with three header packets: identification, comments and setup.
    vorbis_analysis_headerout(&state, &comment, &packets[0], &packets[1], &packets[2]);
    for (ogg_packet& each : packets) ogg_stream_packetin(&stream, &each);
    // Flushed so that the sound starts on a page of its own, as the format demands.
    write(ogg_stream_flush);
    for (int i = 0; i <= seconds; ++i) {
        // One round for each second and one more, in which writing 0 samples tells the encoder
        // that the stream ends. Without it the last blocks would not come out.
        const int count = i < seconds ? frequency : 0; // none is the end
        if (count > 0) std::fill_n(vorbis_analysis_buffer(&state, count)[0], count, 0.0f);
        vorbis_analysis_wrote(&state, count);
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            // No packet is taken here, because the bitrate management collects the block and hands
            // out its packets below. The first header's variable can be used again, as the stream
            // has copied its contents.
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            while (vorbis_bitrate_flushpacket(&state, &packets[0]) != 0) {
                ogg_stream_packetin(&stream, &packets[0]);
            }
        }
        write(ogg_stream_pageout);
    }
    write(ogg_stream_flush);
    // Taken down in the reverse order of setup: the block needs the state, and the state needs the
    // info.
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return file;
}

TEST(Sound, CannotBeLongerThanItsFileExplains) {
    // 2 seconds * 48000 samples * 1 channel = 96000.
    EXPECT_EQ(Samples::decode(AudioClip::read(silence(2))).values.size(), 96'000u);
    // This would be 9.6 million samples out of a file of very few bytes, which the decoder refuses
    // by an exception.
    EXPECT_THROW(Samples::decode(AudioClip::read(silence(200))), FormatException);
}

AudioSource& playMusic() {
    Folders::program = sampleDataDir().parent_path();
    auto* source = SceneObject::create("source")->add<AudioSource>();
    source->clip = Assets::load<AudioClip>("sounds/levelup");
    source->loop = true;
    source->play();
    return *source;
}

TEST(Sound, IsHeardUnlessItIsMute) {
    int loudness[2];
    // The flag is also the index of its result. Each round has a fresh engine and window, so that
    // nothing of the loud round is heard in the mute one.
    for (const bool mute : {false, true}) {
        TestEngine engine;
        TestWindow window(engine);
        if (!window) GTEST_SKIP() << "no display";
        playMusic().mute = mute;
        loudness[mute] = loudest(window.listen());
    }
    EXPECT_GT(loudness[false], 2000);
    EXPECT_LT(loudness[true], 10);
}

TEST(Sound, IsHeardAgainAfterItsDeviceWasLost) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    playMusic();
    const auto seconds = [&](int count) {
        // 20 frames of 50 milliseconds make a second. The time really passes, as sound plays by
        // the clock and not by frames.
        for (int i = 0; i < 20 * count; ++i) {
            window.show(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
        }
    };
    {
        // Lives only in this block, so that the two seconds after it run with a device that works
        // again.
        const FullDisk noDevice; // that of tests is a file
        seconds(1);
    }
    seconds(2);
    EXPECT_GT(loudest(window.listen()), 2000);
}

} // namespace
} // namespace game
