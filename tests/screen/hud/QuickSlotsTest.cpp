/*
 * Fills two quick slots, halves the health of the hero and pictures the bar closed, opened and
 * being arranged. The state is set first and given forty frames to reach the widget; the clicks
 * then lead from one look to the next.
 */
#include "client/hud/shortcuts/ShortcutItemWidget.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

TEST(QuickSlots, HoldWhatTheHeroNeedsAtOnce) {
    PlayedField play("WolfMeadow", "Crusader", 10);
    TestWindow window(play.client);
    if (!window) GTEST_SKIP() << "no display";
    play.keepPeace();
    addMaterial("WolfStew", 3);
    int32_t slot = 2;
    for (const char* const thing : {"WolfStew", "HerbTea"}) {
        // The slot counts up after use: WolfStew goes to index 2 and HerbTea to index 3. Just the
        // stew was added to the bag here, three of it.
        ShortcutSlotDataMgr::setSlot(ShortcutSlotIdx{slot++}, itemNumber(thing));
    }
    // Health is halved on both sides, on play.hero() and on play.there(), so that they agree.
    for (Monster* const hero : {&play.hero(), &play.there()}) hero->setCurHp(hero->getMaxHp() / 2);
    play.client.frames(40);
    window.lookUprightToo("quickslots");
    ShortcutItemWidget& bar = *play.control().shortcutItemWidget;
    play.client.click(bar.ctrlBtn);
    play.client.frames(2);
    window.lookUprightToo("quickslots-potions");
    play.client.click(bar.Btn_Arrange);
    play.client.frames(3);
    window.lookUprightToo("quickslots-arrange");
}

} // namespace
} // namespace game
