/*
 * Builds WAV and Ogg Vorbis files byte by byte, reads clips from them, and plays such a clip on a
 * source in a test engine. Time moves in frames of a thirtieth of a second, so the expected
 * positions follow from the number of frames run. Later tests put a mixer, a timeline and
 * listeners around the same source. Nothing here needs a sound file on disk.
 */
#include "engine/audio/AudioSource.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/animation/TimelineClips.h"
#include "engine/audio/AudioListener.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using Bytes = std::vector<uint8_t>;

// Takes a string_view so that text with zero bytes inside can be added; a plain literal ends at
// its first zero, hence the explicit lengths below.
void add(Bytes& bytes, std::string_view text) {
    bytes.insert(bytes.end(), text.begin(), text.end());
}
// The type of the number decides how many bytes are written, so callers cast to the width of the
// field. The bytes go out in the machine's own order, which must be little-endian to suit both
// formats.
void add(Bytes& bytes, std::integral auto number) {
    const auto* first = reinterpret_cast<const uint8_t*>(&number);
    bytes.insert(bytes.end(), first, first + sizeof(number));
}

// So many seconds of silence.
Bytes wave(double seconds) {
    // Two bytes for each of 8000 samples a second: 0.25 seconds give 2000 samples and 4000 bytes.
    const uint32_t size = static_cast<uint32_t>(seconds * 8000) * 2;
    Bytes bytes;
    add(bytes, "RIFF");
    add(bytes, size + 47);
    add(bytes, "WAVELIST");
    add(bytes, uint32_t{3}); // a part of odd size has a byte behind it
    add(bytes, std::string_view("abc\0", 4));
    add(bytes, "fmt ");
    add(bytes, uint32_t{16});
    // In order: PCM, one channel, 8000 samples and 16000 bytes a second, 2 bytes a sample, 16
    // bits.
    for (const int number : {1, 1}) add(bytes, static_cast<uint16_t>(number));
    for (const int number : {8000, 16000}) add(bytes, number);
    for (const int number : {2, 16}) add(bytes, static_cast<uint16_t>(number));
    add(bytes, "data");
    add(bytes, size);
    // The new bytes are zero, which is silence in signed 16-bit samples.
    bytes.resize(bytes.size() + size);
    return bytes;
}

// Writes a page with a single segment, whose length has to fit one byte. Content must stay below
// 255 bytes, since 255 would mean that the packet goes on in a further segment.
void addPage(Bytes& bytes, int64_t samples, uint32_t stream, const Bytes& content) {
    add(bytes, std::string_view("OggS\0\0", 6));
    add(bytes, samples);
    add(bytes, stream);
    add(bytes, uint64_t{0});
    add(bytes, uint8_t{1});
    add(bytes, static_cast<uint8_t>(content.size()));
    bytes.insert(bytes.end(), content.begin(), content.end());
}

Bytes vorbis(int64_t samples) {
    Bytes head;
    // The packet type, the name, four bytes of version and then the channel count, 2.
    add(head, std::string_view("\x01vorbis\0\0\0\0\x02", 12));
    add(head, int32_t{44100});
    Bytes bytes;
    addPage(bytes, 0, 7, head);
    addPage(bytes, samples / 2, 7, Bytes(100));
    addPage(bytes, samples, 7, Bytes(100));
    // In Ogg a position of -1 means that no packet ends on the page, so the length has to come
    // from the page before.
    addPage(bytes, -1, 7, Bytes(200));
    addPage(bytes, samples * 9, 8, Bytes(10)); // another stream
    return bytes;
}

TEST(AudioClip, TellsItsLengthFromItsHeader) {
    // 66150 samples at 44100 a second are 1.5 seconds. Taking the foreign stream's last page
    // instead would give nine times as much.
    const Sound speech = AudioClip::read(vorbis(44100 * 3 / 2));
    EXPECT_EQ(speech.length, 1.5f);
    EXPECT_EQ(speech.channels, 2);
    const Sound click = AudioClip::read(wave(0.25));
    EXPECT_EQ(click.length, 0.25f);
    EXPECT_EQ(click.frequency, 8000);
}

TEST(AudioClip, RefusesDamagedFiles) {
    const auto isRefused = [](const Bytes& file) {
        try {
            AudioClip::read(file);
            return false;
        } catch (const std::exception&) {
            return true;
        }
    };
    const Bytes good[] = {wave(0.01), vorbis(1000)};
    std::size_t refused = 0;
    for (const Bytes& file : good) {
        // Tries every shorter beginning of the file, the empty one included.
        for (std::size_t size = 0; size < file.size(); ++size) {
            refused += isRefused(Bytes(file.begin(), file.begin() + static_cast<std::ptrdiff_t>(size)));
        }
        // The first 60 bytes cover all of the WAV header, and of the Ogg file the first page and
        // the start of the second.
        for (std::size_t at = 0; at < std::min<std::size_t>(file.size(), 60); ++at) {
            Bytes spoilt = file;
            spoilt[at] ^= 0xFF;
            isRefused(spoilt); // it may be any sound, but nothing else goes wrong
        }
    }
    // The Ogg file has five pages, so four of its shortened copies end exactly behind a page.
    EXPECT_EQ(refused, good[0].size() + good[1].size() - 4)
        << "one that ends between two pages is still good";
    EXPECT_TRUE(isRefused({'h', 'e', 'l', 'l', 'o'}));
}

class AudioSourceTest : public testing::Test {
protected:
    TestEngine engine;
    // Members are constructed in the order they are declared, so the engine is there before the
    // scene object is made.
    AudioSource* source = SceneObject::create("speaker")->add<AudioSource>();
    // Owned by the fixture, while the source gets a plain pointer, so that a test can take the
    // clip away during playback.
    std::unique_ptr<AudioClip> clip = std::make_unique<AudioClip>(AudioClip::read(wave(1)));
    AudioSourceTest() {
        source->clip = clip.get();
        engine.frames(1);
    }
};

TEST_F(AudioSourceTest, RunsOnInSilence) {
    // The argument is a delay, during which the time is negative: 12 frames are 0.4 seconds, from
    // -0.5 to -0.1.
    source->play(0.5f);
    // Sound keeps its own time and goes on while the game's time stands still.
    FrameLoop::timeScale = 0;
    engine.frames(12);
    EXPECT_TRUE(source->playing());
    EXPECT_NEAR(source->time(), -0.1, 1e-4);
    engine.frames(18);
    EXPECT_NEAR(source->time(), 0.5, 1e-4);
    source->pitch = 2;
    // Three frames are 0.1 seconds and count double at this pitch, from 0.5 to 0.7. Five more pass
    // the clip's end at 1.
    engine.frames(3);
    EXPECT_NEAR(source->time(), 0.7, 1e-4);
    engine.frames(5);
    EXPECT_FALSE(source->playing());

    source->loop = true;
    source->play();
    // 18 frames at double pitch are 1.2 seconds, which leaves 0.2 in the second round.
    engine.frames(18);
    EXPECT_NEAR(source->time(), 0.2, 1e-4);
    source->pause();
    engine.frames(5);
    source->resume();
    EXPECT_NEAR(source->time(), 0.2, 1e-4);
    EXPECT_TRUE(source->playing());
    clip = nullptr; // its bundle was unloaded
    engine.frames(1);
    EXPECT_FALSE(source->playing());
}

TEST_F(AudioSourceTest, StopsWhenItIsSwitchedOff) {
    source->playOnEnable = true;
    source->object()->setActive(false);
    // Playing on an inactive object does nothing. It is playOnEnable that starts the sound once
    // the object becomes active.
    source->play();
    EXPECT_FALSE(source->playing());
    source->object()->setActive(true);
    EXPECT_TRUE(source->playing());
    source->object()->setActive(false);
    EXPECT_FALSE(source->playing());
}

TEST_F(AudioSourceTest, IsAsLoudAsItsGroupLetsIt) {
    // First come the groups, then named sets of volumes. A group that a set leaves out has full
    // volume, as Bgm does in Normal.
    AudioMixer mixer({{"Bgm", "QuestVoice"}, {{"Normal", {}}, {"QuestTalk", {{"Bgm", 0.2f}}}}});
    source->group = mixer.group("Bgm");
    source->volume = 0.5f;
    EXPECT_EQ(source->loudness(), 0.5f);
    mixer.change("QuestTalk", 0);
    EXPECT_FLOAT_EQ(source->loudness(), 0.1f);
    mixer.change("Normal", 0.2f);
    // Three frames are half of the 0.2 second change, so the group is at 0.6 and the source at 0.5
    // * 0.6 = 0.3.
    engine.frames(3);
    EXPECT_NEAR(source->loudness(), 0.3, 1e-4);
    engine.frames(4);
    EXPECT_EQ(source->loudness(), 0.5f);
    source->mute = true;
    EXPECT_EQ(source->loudness(), 0);
    EXPECT_FALSE(mixer.group("Sfx"));
    LogCapture log;
    mixer.change("Silent", 0);
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("has no volumes named Silent")));
}

TEST_F(AudioSourceTest, BelongsToATimeline) {
    Timeline* timeline = SceneObject::create("scene")->add<Timeline>();
    auto* voice = timeline->object()->add<SoundClip>();
    voice->sound = clip.get();
    voice->source = source;
    voice->volume = 0.5f;
    timeline->length = 2;
    timeline->volume = 0.5f;
    timeline->setTime(0.5);
    engine.frames(1);
    timeline->play();
    engine.frames(3);
    // The timeline starts at 0.5 and runs for 0.1 seconds. The tolerance allows about two frames
    // of difference between it and the sound.
    EXPECT_NEAR(source->time(), 0.6, 0.07);
    // The volumes of the clip and the timeline multiply: 0.5 * 0.5.
    EXPECT_EQ(source->loudness(), 0.25f);
    timeline->stop();
    EXPECT_FALSE(source->playing());
}

TEST_F(AudioSourceTest, IsHeardByTheFirstActiveListener) {
    AudioListener* first = SceneObject::create("ear")->add<AudioListener>();
    AudioListener* second = SceneObject::create("other")->add<AudioListener>();
    EXPECT_EQ(AudioListener::current(), first);
    first->object()->setActive(false);
    EXPECT_EQ(AudioListener::current(), second);
}

} // namespace
} // namespace game
