/*
 * Checks how a holder gets its component: by searching the scene, by making a plain object or by
 * loading a template, as its two options say. Holders of one type are independent of each other,
 * but may end up with the same component.
 */
#include "client/app/helpers/Singleton.h"

#include <gtest/gtest.h>

#include "engine/ui/ScrollView.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class Stage : public Component {};

TEST(Singleton, FindsOrMakesItsComponentAsOftenAsItMay) {
    TestEngine engine;
    using Find = SingletonFindOption;
    using Create = SingletonCreateOption;
    Singleton<Stage> once(Find::FindOnce, Create::DontCreate);
    Singleton<Stage> always(Find::FindAlways, Create::DontCreate);
    Singleton<Stage> own(Find::DontFind, Create::CreateSimple);

    auto* found = SceneObject::create("found")->add<Stage>();
    EXPECT_EQ(once.GetInstance(), found);
    EXPECT_EQ(always.GetInstance(), found);
    EXPECT_EQ(own.GetInstance()->object()->path(), "Stage");

    // Clear destroys the component and does not just forget it, so the other holder that had found
    // it loses it too.
    once.Clear();
    EXPECT_FALSE(always.HasInstance());
    EXPECT_EQ(once.GetInstance(), nullptr); // it has searched
    EXPECT_EQ(always.GetInstance(), own.GetInstance());

    Singleton<Stage> given(Find::FindOnce, Create::DontCreate);
    given.SetInstance(SceneObject::create("given")->add<Stage>());
    EXPECT_TRUE(given.GetInstance());
    given.Clear();
    // The component of own is still in the scene, so null shows that the one search is used up.
    EXPECT_EQ(given.GetInstance(), nullptr); // that was the first look

    own.GetInstance()->object()->setActive(false);
    EXPECT_FALSE(own.IsActive());
    own.Clear();
    EXPECT_NE(own.GetInstance(), nullptr); // a new one
}

TEST(Singleton, MakesItsComponentFromATemplate) {
    TestEngine engine;
    Templates::addFile("Ui/Notice", "notice: ScrollView\n  vertical false\n");
    Singleton<ScrollView> notice(SingletonFindOption::FindOnce, SingletonCreateOption::LoadTemplate,
                                 "Ui/Notice");
    EXPECT_FALSE(notice.GetInstance()->vertical);
}

} // namespace
} // namespace game
