// What was paid with real money: nobody gets more of it than others, whenever he pays.
#include "messages/login/Teams.h"
#include "messages/store/PlatformPurchases.h"
#include "server/accounts/Accounts.h"
#include "tests/support/SkipTime.h"
#include "tests/support/client/PlayedPayments.h"

namespace game {
namespace {

using PaidThings = PlayedPayments;

// A changed client begins many purchases, deletes its only character, and pays when it is gone. The next one
// gets all that.
TEST_F(PaidThings, PassNoLimitAfterADeletedCharacter) {
    std::vector<std::string> begun;
    for (int i = 0; i < 3; ++i) {
        NetMsg::BuyItemQuery request;
        request.storeId = "StarterPack";
        begun.push_back(player->ask(request).purchase->payload.get());
    }
    const auto account = player->there().account;
    player->theirs().team.level = 10;
    NetMsg::DeleteTeam deletion;
    deletion.teamId = player->team->Id();
    player->ask(deletion);
    skipDays(8);
    ASSERT_TRUE(player->ask(NetMsg::GetTeamList()).teamlist->empty());
    payFor(begun, 2, platformPurchases.of(*account));
}

} // namespace
} // namespace game
