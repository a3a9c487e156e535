// Where the texts of the sample game's lessons stand.
#include <gtest/gtest.h>

#include <algorithm>

#include "client/app/modules/ModuleManager.h"
#include "client/guild/window/GuildInfoWindow.h"
#include "client/guild/window/GuildWindow.h"
#include "client/hud/tutorials/TutorialMainWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/bag/CharacterInfoWindow.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/details/ItemDetailWindow.h"
#include "client/net/stores/DataStore.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/options/ItemOptionWindow.h"
#include "data/items/ItemSlotType.h"
#include "engine/device/Screen.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

// Opens a window, forces a lesson on it and measures which share of the window the lesson's text
// box covers. The module is started and the checks are allowed in SetUp, before a window is
// opened.
class LessonTexts : public testing::Test {
protected:
    PlayedBattle play{"Crusader", 12};

    void SetUp() override {
        play.ui().start(ModuleManager::AddModule<TutorialMgr>());
        TutorialMgr::ableCheckTutorialType();
    }
    // The screen's size is shared by the whole process, so it is put back for the tests that
    // follow.
    void TearDown() override { Screen::resize(1280, 720); }

    // How much of what it points at the lesson's text hides, from 0 to 1, on the worse one of a wide and an
    // upright phone.
    float hides(const Component& where, TutorialInfoType lesson) const {
        // Opening a window can bring up lessons of its own. They get 15 frames to appear and are
        // ended one by one, as ending one may let the next in line come up. Otherwise the forced
        // lesson would have to wait behind them.
        play.client.frames(15);
        for (; TutorialMgr::isShowTutorial(); play.client.frames(15)) TutorialMgr::forceEndTutorial();
        TutorialMgr::ForceShowTutorial(where.object(), lesson);
        float worst = 0;
        for (const auto& [width, height] : {std::pair(1280, 720), std::pair(720, 1280)}) {
            // The size changes while the lesson is open, so the frames after it are for the text
            // to find its new place.
            Screen::resize(width, height);
            play.client.frames(25);
            worst = std::max(worst, hidesNow());
        }
        return worst;
    }
    static float hidesNow() {
        const auto* const window = Scenes::find<TutorialMainWindow>();
        // No window counts as wholly hidden, so a lesson that did not come up fails the limit
        // instead of passing with 0.
        if (!window) return 1;
        const TutorialInfoPage& page = *window->dataElement->page();
        const Rect &text = *page.textBoxRt, &point = Rect::of(*page.point);
        const Vector2 size = point.max() - point.min();
        // The shared width is the smaller right edge less the larger left one. A point from 0 to
        // 100 and a text from 80 to 200 share 100 - 80 = 20.
        const float width = std::min(text.max().x, point.max().x) - std::max(text.min().x, point.min().x);
        const float height = std::min(text.max().y, point.max().y) - std::max(text.min().y, point.min().y);
        // A negative side means that the two lie apart. Each side is raised to 0 before
        // multiplying, or two negative ones would make a positive area. With 20 of 100 in width
        // and the full height the share is 0.2, twice the limit used below.
        return std::max(width, 0.0f) * std::max(height, 0.0f) / (size.x * size.y);
    }
};

TEST_F(LessonTexts, LeaveInSightWhatTheyAreAbout) {
    EXPECT_LT(hides(*WindowManager::open<CharacterInfoWindow>(), TutorialInfoType::Info_05), 0.1f);
    // Closed before the next one opens, so that each lesson is measured with its own window.
    WindowManager::get<CharacterInfoWindow>(false)->Close();

    auto* const bag = WindowManager::open<CharacterWindow>();
    const auto weapon = mine().inventory.getEquipItem(ItemSlotType::Equip_Weapon);
    bag->showItemDetail(weapon);
    EXPECT_LT(hides(*Scenes::find<ItemDetailWindow>(), TutorialInfoType::Info_09_2), 0.1f);
    bag->Close();

    addMaterial("PowerStone", 1);
    const auto* const smith = WindowManager::open<ItemOptionWindow>(false, weapon);
    EXPECT_LT(hides(*smith, TutorialInfoType::Info_11_1), 0.1f);
    WindowManager::get<ItemOptionWindow>(false)->Close();

    // The filter has to be in place before the guild is joined, as it can only see what is
    // received afterwards.
    play.player.client.addReceiveFilter(&DataStore::init());
    play.joinGuild();
    EXPECT_LT(hides(*GuildWindow::open()->info, TutorialInfoType::Info_23), 0.1f);
}

} // namespace
} // namespace game
