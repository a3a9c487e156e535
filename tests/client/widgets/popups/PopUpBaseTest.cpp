/*
 * Drives a popup frame by frame through closing, being asked for and being pooled. The fixture
 * hangs a hidden popup below the object above and adds one mark to closed for each closing, so a
 * test can count closings as well as look at isActive. Tests let time pass with client.frames.
 */
#include "client/widgets/popups/PopUpBase.h"

#include <gtest/gtest.h>

#include "client/widgets/popups/AutoInactiveUI.h"
#include "client/widgets/popups/DelayActiveManager.h"
#include "client/widgets/popups/PooledNoticeManager.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

class PopUpBaseTest : public testing::Test {
protected:
    PopUpBaseTest() {
        // OnClose has to come after the popup has become inactive; a call made before that spoils
        // the text compared with "x".
        popUp.OnClose = [this](PopUpBase& each) { closed += each.isActive() ? "too early" : "x"; };
    }
    TestClient client;
    SceneObject* above = SceneObject::create("above", client.canvas());
    PopUpBase& popUp = *(new SceneObject("popUp", above, false))->add<PopUpBase>();
    std::string closed;
};

TEST_F(PopUpBaseTest, ClosesAtOnceLaterOrNever) {
    popUp.DoShow();
    popUp.Close(-1);
    client.frames(90);
    EXPECT_TRUE(popUp.isActive());
    // The 90 frames with isClosingDelayPlay off do not count. Of the frames after them, 50 are too
    // few and 65 are enough.
    popUp.Close(2);
    popUp.isClosingDelayPlay = false;
    client.frames(90);
    EXPECT_TRUE(popUp.isActive()) << "its time stands still";
    popUp.isClosingDelayPlay = true;
    client.frames(50);
    EXPECT_TRUE(popUp.isActive());
    client.frames(15);
    EXPECT_EQ(closed, "x");
    popUp.DoShow();
    popUp.Close(0);
    EXPECT_EQ(closed, "xx");
}

TEST_F(PopUpBaseTest, ComesInTheNextFrameUnlessItIsClosedBefore) {
    above->add<DelayActiveManager>();
    const auto ask = [this] { popUp.object()->sendUp("SetTarget", &popUp); };
    ask();
    EXPECT_TRUE(popUp.isComing() && !popUp.isActive());
    client.frames(1);
    EXPECT_TRUE(!popUp.isComing() && popUp.isActive());
    popUp.DoClose();
    ask();
    // Closing before the next frame also withdraws the request, so the two frames that follow do
    // not bring the popup up.
    popUp.DoClose();
    client.frames(2);
    EXPECT_FALSE(popUp.isActive());
}

TEST_F(PopUpBaseTest, SomePartsHideThemselves) {
    SceneObject* const part = SceneObject::create("part", client.canvas());
    part->add<AutoInactiveUI>();
    client.frames(50);
    part->setActive(false);
    part->setActive(true);
    client.frames(50);
    EXPECT_TRUE(part->activeSelf()) << "the time counts anew";
    client.frames(15);
    EXPECT_FALSE(part->activeSelf());
}

TEST_F(PopUpBaseTest, ANoticeIsUsedAgainWhenItHasHidden) {
    PooledNoticeManager<PopUpBase> notices(popUp);
    std::vector<PopUpBase*> shown;
    const auto note = [&](PopUpBase& each) { shown.push_back(&each); };
    for (int32_t i = 0; i < 3; ++i) notices.Create(note);
    EXPECT_EQ(above->children().size(), 4u);
    EXPECT_FALSE(popUp.isActive()) << "the template itself is never shown";
    for (PopUpBase* const each : shown) each->DoClose();
    // The notice made first is taken first, and the children stay at 4: the template and three
    // notices.
    notices.Create(note);
    EXPECT_EQ(shown[3], shown[0]);
    EXPECT_EQ(above->children().size(), 4u);
}

} // namespace
} // namespace game
