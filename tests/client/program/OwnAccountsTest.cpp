/*
 * Writes two guest accounts into a folder with one game, lets takeAccountsAlong work on that
 * folder and reads it again with a second game. An account whose number follows from its device
 * and the guest key is then found under this machine's device, while one with a foreign number is
 * not among its teams.
 */
#include "tools/Client/OwnAccounts.h"

#include <gtest/gtest.h>

#include "client/login/processes/PlatformProcess.h"
#include "client/platform/PlatformUtil.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "state/TeamInfo.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

TEST(OwnAccounts, ComeAlongToAnotherMachine) {
    const TestEngine engine;
    const TempFolder folder;
    const auto numberOn = [](const std::string& device) {
        return localUserNid({.accountType_authed = AccountType::Guest,
                             .accountId = device,
                             .guestKey = PlatformUtil::getGuestKey()});
    };
    {
        // This game ends with the block, before takeAccountsAlong and the second game turn to the
        // same folder.
        TestGame game(folder.path);
        const TestPlayer hunter(game, "Hunter", "Crusader", 1, 1), sister(game, "Sister", "Crusader", 1, 2);
        // Both name the same old device, but 7 is not what localUserNid was asked for, so only
        // Hunter may come along.
        for (const auto& [player, number] :
             {std::pair(&hunter, numberOn("old machine")), std::pair(&sister, uint64_t{7})}) {
            Account& account = *game.server.accounts.ownerOf(player->team->Id());
            account.guestDevice = "old machine";
            account.guestNumber = number;
        }
    }
    takeAccountsAlong(folder.path);
    TestGame game(folder.path);
    const std::string& here = PlatformUtil::deviceId();
    const auto his = game.server.accounts.guest(here, numberOn(here));
    ASSERT_EQ(his->teams.size(), 1u);
    EXPECT_EQ(his->teams[0]->Name(), "Hunter");
}

} // namespace
} // namespace game
