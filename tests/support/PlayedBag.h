/*
 * Gives a test one player whose inventory exists at the client and at the server, and puts the
 * same things into both. After clicks have sent their requests, agrees() compares the two
 * inventories byte by byte. The game is declared before the player because the player is built
 * with it.
 */
#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "client/ui/toasts/Toast.h"
#include "engine/objects/Scenes.h"
#include "tests/support/BothSides.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/client/Told.h"

namespace game {

// A player with a bag that the server knows as well, without a battle.
class PlayedBag : public testing::Test {
protected:
    TestClient client;
    TestGame game;
    TestPlayer player{game, "Hunter", "Crusader", 12};

    // On both sides.
    std::shared_ptr<ItemSchema> give(const char* name, uint64_t id, ItemFlag flag = ItemFlag::None) {
        // Each side gets an object of its own. With a shared one, a change made by one side would
        // show on the other and agrees() could not tell.
        for (TeamInfo* each : bothSides(player)) {
            const auto item = makeItem(name, id);
            item->flag = static_cast<int32_t>(flag);
            each->inventory.addItem(item);
        }
        return player.team->findItem(id);
    }
    std::shared_ptr<MaterialSchema> giveStack(const char* name, int32_t num) {
        player.theirs().inventory.addMaterial(itemNumber(name), num);
        return addMaterial(name, num);
    }
    // Whether both sides still have the same.
    bool agrees() const { return bytesOf(player.team->inventory) == bytesOf(player.theirs().inventory); }

    void click(Component* control) {
        client.frames(2);
        Toast::SkipToast();
        client.click(control);
        client.wait(0.5f);
    }
};

} // namespace game
