/*
 * Touches the screen through the pointer input and watches the effects that ScreenEffectMgr puts
 * on its ScreenEffectUI layer. The fixture starts the manager as a module, and shown lists the
 * elements now active. Both tests rely on elements becoming inactive again when they are done.
 */
#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/widgets/touches/ScreenEffectMgr.h"
#include "tests/support/PressKey.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

class ScreenEffects : public testing::Test {
protected:
    ScreenEffects() { ModuleManager::instance().start(ModuleManager::AddModule<ScreenEffectMgr>()); }

    static ScreenEffectUI& layer() { return *Scenes::find<ScreenEffectUI>(); }
    static std::vector<ScreenEffectEle*> shown() { return layer().object()->allInTree<ScreenEffectEle>(); }
    void touch(Vector2 at) {
        Input::movePointer(at);
        pressKey(Key::pointer);
        client.frames(1);
    }

    TestClient client;
};

TEST_F(ScreenEffects, ComeWhereThePlayerTouches) {
    touch({300, 200});
    ASSERT_EQ(shown().size(), 1u);
    const Vector2 at = Rect::of(*shown()[0]->object()).center();
    EXPECT_NEAR(at.x, 300, 1);
    EXPECT_NEAR(at.y, 200, 1);
    EXPECT_TRUE(Pointer::hits({300, 200}).empty()) << "nothing of it is in the way";
    EXPECT_TRUE(client.until([] { return shown().empty(); }, 1));

    touch({300, 200});
    // Turning the effects off clears the one still running and also keeps the next touch from
    // making another.
    ScreenEffectMgr::Instance->turnOnOff(false);
    client.frames(1);
    touch({300, 200});
    EXPECT_TRUE(shown().empty());
}

TEST_F(ScreenEffects, ComeInTurnAsOftenAsTheirNumber) {
    // The argument true includes the hidden elements, as they are before their first use. With the
    // longer time none of them ends by itself during the test.
    for (ScreenEffectEle* const each : layer().object()->allInTree<ScreenEffectEle>(true)) each->liveTime = 1;
    // Eleven effects are asked for but ten are seen, so the last one takes over an element already
    // in use.
    for (int i = 0; i < 11; ++i) layer().showEffect({10.f * static_cast<float>(i), 0});
    EXPECT_EQ(shown().size(), 10u);
}

} // namespace
} // namespace game
