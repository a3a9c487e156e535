#include "client/battle/view/Combatant.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

// A wizard and an ogre, as players see them. README.md has the picture, docs/fight.jpg.
TEST(Fight, LooksLikeOne) {
    PlayedField play("OgreDen", "DarkWizard", 15);
    const TestTexts texts;
    play.walkTo(play.nearest("Ogre")->getPos() + Vector3(-5, 0, 1));
    play.client.click(play.control().autoBattle);
    const auto isHit = [&] {
        const Monster* const enemy = play.hero().mainTarget();
        return enemy && enemy->getCurHpRatio() < 1;
    };
    EXPECT_TRUE(play.client.until(isHit, 10));
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.client.frames(4);
    window.look("fight");
}

} // namespace
} // namespace game
