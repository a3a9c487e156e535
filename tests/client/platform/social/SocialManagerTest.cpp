/*
 * Runs the requests of a social network and waits in frames for their callbacks. The manager has
 * to be prepared by Init before its default network is used. A callback gets the result and
 * answers whether it has dealt with it: after a failure, false brings up the notice window and
 * true keeps it away.
 */
#include "client/platform/social/SocialManager.h"

#include <gtest/gtest.h>

#include "client/platform/social/SocialFacebookForPC.h"
#include "client/ui/messages/NoticeWindow.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(SocialManager, HasFriendsWhoAreMadeUp) {
    TestClient client;
    int ready = 0;
    // The second call does not wait for the first, and still both callbacks have to come.
    for (int i = 0; i < 2; ++i) SocialManager::instance().Init([&] { ++ready; });
    EXPECT_TRUE(client.until([&] { return ready == 2; }, 1));

    SocialProvider& network = SocialManager::Default();
    // Runs one request, given as a pointer to a member, and is true only if it reports success
    // within two seconds.
    const auto done = [&](void (SocialProvider::*request)(SocialProvider::ResultCallback)) {
        bool isDone = false;
        (network.*
         request)([&](SocialErrorType result) { return isDone = result == SocialErrorType::Success; });
        return client.until([&] { return isDone; }, 2);
    };
    EXPECT_FALSE(network.IsLoggedIn());
    EXPECT_TRUE(done(&SocialProvider::Register) && network.IsLoggedIn());
    EXPECT_TRUE(done(&SocialProvider::LoadFriends));
    ASSERT_EQ(network.Friends().size(), 199u);
    EXPECT_EQ(network.Friends().back().UserId, "199");
    // Friends who have the game have teams, and the others have none.
    for (const SocialUser& each : network.Friends()) EXPECT_EQ(each.Installed, !each.TeamNames.empty());
    EXPECT_TRUE(done(&SocialProvider::Logout) && !network.IsLoggedIn());
    EXPECT_TRUE(done(&SocialProvider::Register) && network.IsLoggedIn());
    // Without a callback the logout still takes effect.
    network.Logout();
    EXPECT_TRUE(client.until([&] { return !network.IsLoggedIn(); }, 2));
    SocialManager::instance().Init([&] { ++ready; });
    // No frame has passed since Init, so the callback was called at once.
    EXPECT_EQ(ready, 3) << "all is prepared";
}

TEST(SocialManager, AFailureIsToldUnlessSomebodyHasDoneSo) {
    struct Broken : SocialFacebookForPC {
        Request OnRegister() override { co_return SocialErrorType::Failed; }
    };
    TestClient client;
    auto* const network = SceneObject::create("network")->add<Broken>();
    // The order matters: a notice brought up by false would still be open when true is tried.
    for (const bool isTold : {true, false}) {
        network->Register([=](SocialErrorType) { return isTold; });
        client.frames(2);
        const auto* const notice = Scenes::find<NoticeWindow>();
        EXPECT_EQ(notice && notice->IsActive(), !isTold);
        if (!isTold) EXPECT_EQ(notice->Notice_Label->text, "code.socialprovider.cs.2");
    }
}

} // namespace
} // namespace game
