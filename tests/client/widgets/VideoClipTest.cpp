/*
 * Takes one VideoClip through the states of its player: none at all, one without a texture, one
 * that plays and one that loses its texture again. The still picture and the film take turns on
 * screen, and a local reader notes which source it is asked to prepare.
 */
#include "client/widgets/video/VideoClip.h"

#include <gtest/gtest.h>

#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(VideoClip, ShowsAPictureUntilItPlays) {
    struct : VideoReader {
        Texture frame;
        std::string source;
        void prepare(VideoPlayer& player) override { source = player.source; }
    } reader;
    TestEngine engine;
    SceneObject* const object = SceneObject::create("clip");
    auto* const clip = object->add<VideoClip>();
    clip->Play(RaceType("Hunter"));
    EXPECT_EQ(reader.source, "") << "there is nothing to play it";

    clip->videoPlayer = object->add<VideoPlayer>();
    clip->standBy = SceneObject::create("picture", object);
    clip->movieClip = SceneObject::create("film", object)->add<RawImage>();
    clip->Play(RaceType("Hunter"));
    EXPECT_EQ(reader.source, "cab_video/Hunter.mp4");
    // The condition never holds, so this lets the whole limit of 2 pass. Without a texture the
    // picture must still stand there afterwards.
    engine.until([] { return false; }, 2);
    EXPECT_TRUE(clip->standBy->activeSelf());
    EXPECT_FALSE(clip->movieClip->object()->activeSelf());

    clip->videoPlayer->setTexture(&reader.frame);
    EXPECT_TRUE(engine.until([&] { return clip->videoPlayer->isPlaying(); }, 1));
    EXPECT_FALSE(clip->standBy->activeSelf());
    EXPECT_EQ(clip->movieClip->texture, &reader.frame);

    clip->videoPlayer->setTexture(nullptr);
    engine.frames(2);
    EXPECT_TRUE(clip->standBy->activeSelf()) << "no more of it can be read";
}

} // namespace
} // namespace game
