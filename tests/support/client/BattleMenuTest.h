#pragma once

#include <gtest/gtest.h>

#include <string>

#include "client/hud/MainMenuWindow.h"
#include "client/modes/BattleMenu.h"
#include "engine/objects/Scenes.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/client/Told.h"

namespace game {

// A player in the village, who goes to battles by their menu.
class BattleMenuTest : public testing::Test {
protected:
    PlayedBattle play;

    BattleMenuTest() = default;
    BattleMenuTest(const char* race, int32_t level) : play(race, level) {}

    // The entry window behind a tile.
    template <class Window>
    Window& openBy(Ref<Button> BattleMenu::*tile) {
        MainMenuWindow& bar = *play.ui().mainMenuWindow();
        play.client.click(bar.tabBattleMenu);
        play.client.frames(2);
        play.client.click((bar.battleMenu.get()->*tile).get());
        play.client.frames(5);
        return *WindowManager::get<Window>(true);
    }
    // Whether the player reads that toast within 3 seconds.
    bool tells(const std::string& text) {
        return play.client.until([&] { return toast() == text; }, 3);
    }
};

} // namespace game
