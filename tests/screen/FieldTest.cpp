// A field as players see it.
#include "client/battle/view/Combatant.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

TEST(FieldScreen, ShowsAFight) {
    PlayedField play("WolfMeadow", "DarkWizard", 5);
    const TestTexts texts;
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.walkTo(play.nearest("Wolf")->getPos() + Vector3(-7, 0, -1));
    play.client.click(play.control().autoBattle);
    play.client.frames(50);
    window.look("field");
}

} // namespace
} // namespace game
