/*
 * Checks a countdown that shows a picture for the seconds left and asks for a tick with each.
 * SetStart() shows its object and SetStop() hides it.
 */
#include "client/ui/time/Countdown.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "core/generic/EventLink.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(Countdown, ShowsEachNumberForASecondWithATick) {
    TestEngine engine;
    std::vector<std::unique_ptr<Texture>> pictures;
    auto& countdown = SceneObject::create("countdown", engine.canvas())->need<Countdown>();
    for (int i = 0; i < 4; ++i) {
        pictures.push_back(std::make_unique<Texture>(Picture(10, 20)));
        countdown.sprite.push_back(pictures.back().get());
    }
    std::vector<std::string> sounds;
    const EventLink hearing(SoundPlayer::sfxWanted,
                            [&](const std::string& sound) { sounds.push_back(sound); });
    // The index of the picture shown, or 4, the size, if it is none of them.
    const auto number = [&] {
        const auto& all = countdown.sprite;
        return std::ranges::find(all, countdown.num->picture.get(), &Ref<Texture>::get) - all.begin();
    };
    countdown.object()->setActive(false);
    countdown.SetStart(6);
    EXPECT_TRUE(countdown.object()->activeSelf());
    std::vector<std::ptrdiff_t> shown;
    for (int second = 0; second < 7; ++second) {
        // Looks in the middle of each second, away from the moments of change.
        engine.frames(15);
        shown.push_back(number());
        engine.frames(15);
    }
    // The index is the seconds left less one, capped at 3: with 6, 5 and 4 left it is 3, with 3
    // left it is 2. In the seventh second the last picture stays and no tick is added.
    EXPECT_EQ(shown, (std::vector<std::ptrdiff_t>{3, 3, 3, 2, 1, 0, 0}));
    EXPECT_EQ(sounds, std::vector<std::string>(6, "count_down"));
    EXPECT_EQ(Rect::of(*countdown.num->object()).size(), Vector2(10, 20));
    countdown.SetStop();
    EXPECT_FALSE(countdown.object()->activeSelf());
}

} // namespace
} // namespace game
