/*
 * Checks what a VideoClip shows while its film is missing, playing or lost, and where the film is
 * taken from. The first test stands in for the decoder with its own VideoReader and hands over
 * frames by setting the player's texture. The second publishes a small file as test content and
 * loads it through a bundle.
 */
#include "client/widgets/video/VideoClip.h"

#include <gmock/gmock.h>

#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"
#include "tests/support/web/TestContent.h"

namespace game {
namespace {

TEST(VideoClip, ShowsAPictureUntilItPlays) {
    // Declared before the engine, so that it is destroyed after it and its frame stays valid for
    // the clip. It notes the source that the player asks for.
    struct : VideoReader {
        Texture frame;
        std::string source;
        void prepare(VideoPlayer& player) override { source = player.source; }
    } reader;
    TestEngine engine;
    SceneObject* const object = SceneObject::create("clip");
    auto* const clip = object->add<VideoClip>();
    // Without a videoPlayer, Play does nothing that reaches the reader.
    clip->Play(RaceType("Hunter"));
    EXPECT_EQ(reader.source, "") << "there is nothing to play it";

    clip->videoPlayer = object->add<VideoPlayer>();
    clip->standBy = SceneObject::create("picture", object);
    clip->movieClip = SceneObject::create("film", object)->add<RawImage>();
    clip->Play(RaceType("Hunter"));
    EXPECT_EQ(reader.source, "cab_video/Hunter.mp4");
    engine.wait(2);
    EXPECT_TRUE(clip->standBy->activeSelf());
    EXPECT_FALSE(clip->movieClip->object()->activeSelf());

    // The first texture is what starts the film: the picture hides and the film takes over the
    // reader's frame. Taking the texture away brings the picture back.
    clip->videoPlayer->setTexture(&reader.frame);
    EXPECT_TRUE(engine.until([&] { return clip->videoPlayer->isPlaying(); }, 1));
    EXPECT_FALSE(clip->standBy->activeSelf());
    EXPECT_EQ(clip->movieClip->texture, &reader.frame);

    clip->videoPlayer->setTexture(nullptr);
    engine.frames(2);
    EXPECT_TRUE(clip->standBy->activeSelf()) << "no more of it can be read";
}

TEST(VideoClip, TakesAFilmFromABundle) {
    TestClient client;
    TestContent content;
    content.add("video/hunter.mp4", "A film");
    content.publish();
    auto* const clip = SceneObject::create("clip")->add<VideoClip>();
    clip->videoPlayer = clip->object()->add<VideoPlayer>();
    {
        const LogCapture log;
        clip->start(clip->LoadFromAssetBundle("video/Hunter.mp4"));
        EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("AssetBundle Manger is NULL!")));
    }
    ASSERT_TRUE(TestContent::connect());
    // The file was added as hunter.mp4 in small letters, so the load has to find it whatever the
    // letter case.
    clip->start(clip->LoadFromAssetBundle("video/Hunter.mp4"));
    ASSERT_TRUE(client.soon([&] { return clip->videoPlayer->clip; }));
    // The text "A film" has 6 bytes, so the whole content has arrived.
    EXPECT_EQ(clip->videoPlayer->clip->file()->size(), 6u);
    // A local file replaces the film of the bundle; the player must not keep its old clip beside
    // it.
    clip->LoadFromLocalFile("cab_video/Hunter.mp4");
    EXPECT_FALSE(clip->videoPlayer->clip);
}

} // namespace
} // namespace game
