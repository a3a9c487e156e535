/*
 * Checks in what order and after what time UILinkActionManager plays the elements of one type, and
 * that the scale and shake actions put a control back as they found it. LinkSign stands for a real
 * action and writes its name into the log when begin() is called. The manager has to be started as
 * a module before a sign is made, because signs register themselves when they are switched on.
 */
#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/widgets/links/UILinkActionElement.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using LinkUIType = UILinkActionManager::LinkUIType;

// Tells when it is played.
class LinkSign : public UILinkActionElement {
public:
    std::function<void()> played;

protected:
    void begin() override { played(); }
};

class UILinkActions : public testing::Test {
protected:
    UILinkActions() { ModuleManager::instance().start(ModuleManager::AddModule<UILinkActionManager>()); }
    LinkSign& sign(const std::string& name, float delay) {
        // The holder is made inactive so that type and delay are set before the sign becomes
        // active and registers.
        auto* const holder = new SceneObject(name, nullptr, false);
        auto* const made = holder->add<LinkSign>();
        made->curType = LinkUIType::Select_NoWear;
        made->delayTime = delay;
        made->played = [=, this] { log += name + " "; };
        holder->setActive(true);
        return *made;
    }
    std::string within(float time) {
        engine.wait(time);
        // Hands over the log and empties it, so each call reports just its own stretch of time.
        return std::exchange(log, "");
    }
    static void play() { UILinkActionManager::Instance->actionUILink(LinkUIType::Select_NoWear); }

    TestEngine engine;
    std::string log;
};

TEST_F(UILinkActions, PlayOneAfterTheOther) {
    // Playing with nothing registered has to pass without effect.
    play();
    // They are made out of order and sorted by delay. Each delay counts from the one before:
    // "second" comes at 0.5 and "last" at 0.5 + 1 = 1.5, which is why nothing is heard up to 1.4.
    // Registering "first" twice must not play it twice.
    LinkSign& last = sign("last", 1);
    sign("second", 0.5f);
    LinkSign& first = sign("first", -1);
    UILinkActionManager::Instance->registerUILink(first); // again
    play();
    EXPECT_EQ(within(0.4f), "first ");
    EXPECT_EQ(within(0.2f), "second ");
    EXPECT_EQ(within(0.8f), "");
    EXPECT_EQ(within(0.2f), "last ");

    play();
    last.object()->setActive(false);
    // "second" is still active but is not played either, though 3 is well past its turn.
    EXPECT_EQ(within(3), "first ") << "one that goes ends the row";
}

TEST_F(UILinkActions, LeaveTheControlAsItWas) {
    SceneObject* const control = SceneObject::create("control");
    control->setLocalPosition({5, 6, 0});
    auto* const pulse = control->add<UILinkAction_Scale>();
    pulse->animCurve = Curve::Parse("0 0, 0.5 0.2, 1 0");
    pulse->ActionUI();
    float most = 0;
    // The condition stays false on purpose, so the whole 1.1 seconds run while the greatest scale
    // is noted. The curve peaks at 0.2 and is added to 1, hence 1.2.
    engine.until([&] { return most = std::max(most, control->localScale().x), false; }, 1.1f);
    EXPECT_NEAR(most, 1.2f, 0.01f);
    EXPECT_EQ(control->localScale(), Vector3::one);

    auto* const shake = control->add<UILinkAction_Shake>();
    shake->shakeOffset = {3, 0};
    shake->ActionUI();
    engine.frames(3);
    EXPECT_NE(control->localPosition().x, 5);
    // An offset of 0 in y must leave that axis alone.
    EXPECT_EQ(control->localPosition().y, 6);
    control->setActive(false);
    EXPECT_EQ(control->localPosition(), Vector3(5, 6, 0)) << "however it ends";

    control->setActive(true);
    pulse->playTime = 0;
    pulse->ActionUI();
    EXPECT_EQ(control->localScale(), Vector3::one) << "without a time it is over at once";
}

} // namespace
} // namespace game
