/*
 * Plays films through the widget and its decoder, from files in the test's own folder or from
 * memory. Writing a film, calling Play and waiting with engine.soon is the usual path, since
 * loading and decoding take a while. The widget shows either its stand-by picture or the film, and
 * the tests tell by this whether playing has begun. No window is needed.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <array>

#include "client/widgets/video/VideoClip.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "engine/screen/video/VideoDecoder.h"
#include "engine/screen/video/WindowVideos.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class VideoTest : public testing::Test {
protected:
    // Declared before the engine, so it exists when the engine starts and is destroyed after it.
    WindowVideos videos;
    TestEngine engine;
    const std::string film = FileUtil::readText(sampleDataDir() / "cab_video/Crusader.mp4");
    VideoClip* clip = nullptr;

    void SetUp() override {
        // Sends the widget's requests for this bundle to the folder into which write() puts the
        // films.
        FileSystemDataProvider::addAssetBundleFolder("cab_video", engine.device.folder.path / "films");
        SceneObject* const object = SceneObject::create("clip", engine.canvas());
        object->add<VideoPlayer>();
        clip = object->add<VideoClip>();
        clip->standBy = SceneObject::create("picture", object);
        clip->movieClip = SceneObject::create("film", object)->add<RawImage>();
    }
    // The registration is static and would otherwise still name this test's folder when the next
    // test runs.
    void TearDown() override { FileSystemDataProvider::addAssetBundleFolder("cab_video", ""); }
    void write(const std::string& name, const std::string& file) const {
        engine.device.folder.write("films/" + name + ".mp4", file);
    }
    bool isSeen() const { return clip->movieClip->object()->activeSelf() && !clip->standBy->activeSelf(); }
    // A copy, because the texture's bytes change with the next picture of the film.
    std::vector<uint8_t> picture() const {
        const auto bytes = clip->movieClip->texture->picture().bytes();
        return {bytes.begin(), bytes.end()};
    }
};

TEST_F(VideoTest, PlaysOverAndOverUntilTheNextOne) {
    for (const char* name : {"Crusader", "Hunter"}) write(name, film);
    clip->Play(RaceType("Crusader"));
    ASSERT_TRUE(engine.soon([this] { return isSeen(); }));
    const auto first = picture();
    // First a picture that differs, then the first one once more: only a film that has moved on
    // and started again gives both.
    EXPECT_TRUE(engine.soon([&] { return picture() != first; }));
    EXPECT_TRUE(engine.soon([&] { return picture() == first; })) << "it begins again";

    const Ref<Texture> before = clip->movieClip->texture;
    clip->Play(RaceType("Hunter"));
    EXPECT_FALSE(isSeen());
    // The reference turns false when its texture is destroyed. Play must drop the old film at
    // once, not when the next one is ready.
    EXPECT_FALSE(before);
    EXPECT_TRUE(engine.soon([this] { return isSeen(); }));
}

// Several pixels are drawn at once. Where a row is no multiple of them, the memory behind the picture was
// hurt.
TEST_F(VideoTest, DrawsNothingBesideAPictureOfAnyWidth) {
    std::vector<uint8_t> odd(film.begin(), film.end());
    std::ranges::copy(std::array<uint8_t, 3>{0, 1, 0}, odd.begin() + 49); // how wide its first picture is
    const auto decoder = VideoDecoder::open(std::make_shared<const std::vector<uint8_t>>(odd));
    const std::size_t size = std::size_t{4} * decoder->width() * decoder->height();
    // Four bytes a pixel, followed by 64 bytes that hold 7. Any write beyond the picture changes
    // one of these, whereas without them it would go unseen.
    std::vector<uint8_t> pixels(size + 64, 7);
    decoder->draw(0, pixels.data());
    EXPECT_THAT(std::vector(pixels.begin() + size, pixels.end()), testing::Each(7));
}

TEST_F(VideoTest, PlaysWhatIsLoadedAlready) {
    VideoAsset loaded(std::make_shared<const std::vector<uint8_t>>(film.begin(), film.end()));
    clip->videoPlayer->clip = &loaded;
    clip->videoPlayer->prepare();
    EXPECT_TRUE(engine.soon([this] { return clip->videoPlayer->isReady(); }));
}

TEST_F(VideoTest, LeavesThePictureOfWhatCannotBePlayed) {
    std::string blank = film; // it has an index, and no pictures
    // An MP4 box starts with 4 bytes of size and 4 of name. The range begins behind the name
    // "mdat" and ends before the size of the last "moov", so both boxes stay readable. Filling it
    // with as many zeros keeps each offset in the index right.
    const std::size_t begin = film.find("mdat") + 4, end = film.rfind("moov") - 4;
    blank.replace(begin, end - begin, end - begin, '\0');
    write("Empty", "");
    write("Cut", film.substr(0, film.size() / 2));
    write("Blank", blank);
    for (const std::string name : {"Missing", "Empty", "Cut", "Blank"}) {
        // Begins to listen before Play and anew for each name, so that a warning belongs to one
        // film.
        const LogCapture log(Logger::levelWarning);
        clip->Play(RaceType(name));
        EXPECT_TRUE(engine.soon([&] { return !log.lines().empty(); })) << name;
        // Time for a late picture or a second warning to appear: exactly one line may have come,
        // and it must name the file.
        engine.frames(60);
        EXPECT_FALSE(isSeen()) << name;
        EXPECT_THAT(log.lines(), testing::ElementsAre(testing::HasSubstr("cab_video/" + name + ".mp4")));
    }
}

} // namespace
} // namespace game
