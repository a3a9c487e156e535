/*
 * Builds links with different settings and asks whether their button shows. Platform, stage, time
 * and level must each allow it, and a click opens the address in the browser. The clock is set by
 * hand, so the limits can be met to the second.
 */
#include "client/ui/web/WebLinkAction.h"

#include "tests/support/TestClient.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

TEST(WebLinkAction, IsThereForSomePlayersAndTimes) {
    TestClient client;
    TestClock clock(TestClock::utc(2026, 5, 1, 10));
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const auto shows = [&](const std::function<void(WebLinkAction&)>& author) {
        // The holder begins inactive, so that author can set the fields before the link first
        // wakes and decides.
        auto* const holder = new SceneObject("link", client.canvas(), false);
        auto* const link = holder->add<WebLinkAction>();
        link->linkBtn = SceneObject::create("button", holder);
        link->ApplyToAllStages = true;
        author(*link);
        holder->setActive(true);
        return link->linkBtn->activeSelf();
    };
    using Link = WebLinkAction;
    EXPECT_TRUE(shows([](Link&) {}));
    EXPECT_FALSE(shows([](Link& link) { link.ApplyToAllStages = false; }));
    EXPECT_FALSE(shows([](Link& link) { link.ApplyToAllPlatforms = false; }));
    // A start without an end counts as over, while a link with neither has no limit of time.
    EXPECT_FALSE(shows([&](Link& link) { link.startUSec = now; })) << "it ended long ago";
    EXPECT_FALSE(shows([&](Link& link) { link.endUSec = now - 1; }));
    // The last second still belongs to the link; one second later it is hidden.
    EXPECT_TRUE(shows([&](Link& link) { link.endUSec = now; }));

    Session::getTeamInfo()->team.level = 4;
    Ref<Link> link;
    EXPECT_FALSE(shows([&](Link& made) {
        link = &made;
        made.useCheckLevel = true;
        made.checkLevel = 5;
        made.linkUrl = "https://page.test/";
    }));
    Session::getTeamInfo()->team.level = 5;
    // The level alone changed, and the link sees it by itself once a second has gone by.
    clock.set(TestClock::utc(2026, 5, 1, 10, 0, 1));
    client.frames(1);
    ASSERT_TRUE(link->linkBtn->activeSelf());
    client.click(link->linkBtn);
    EXPECT_EQ(client.device.browser.opened, std::vector<std::string>{"https://page.test/"});
}

} // namespace
} // namespace game
