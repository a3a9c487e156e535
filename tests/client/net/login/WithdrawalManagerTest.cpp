/*
 * Checks that WithdrawalManager holds a withdrawal for one account, and that cancelling ends it
 * but leaves the apply time as it was.
 */
#include "client/net/login/WithdrawalManager.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(WithdrawalManager, HoldsOneForItsOwnAccountUntilItEnds) {
    TestEngine engine;
    Component* scene = SceneObject::create("LoginScene")->add<Component>();
    scene->start(ModuleManager::AddModule<WithdrawalManager>());
    WithdrawalManager& manager = *WithdrawalManager::Instance;
    // User 0 must not match while nothing is held, or an unset number would count as withdrawing.
    EXPECT_FALSE(manager.isWithdrawalMode() || manager.isWithdrawalUser(0));
    WithdrawalInfo info;
    info.userNid = 5;
    manager.setWithdrawalInfo(std::make_shared<WithdrawalInfo>(info));
    manager.setWithdrawalApplyTime(100);
    EXPECT_TRUE(manager.isWithdrawalMode() && manager.isWithdrawalUser(5) && !manager.isWithdrawalUser(6));
    manager.cancelWithdrawalAccount();
    EXPECT_FALSE(manager.isWithdrawalMode());
    EXPECT_EQ(manager.getWithdrawalApplyTime(), 100);
}

} // namespace
} // namespace game
