/*
 * Exercises the parts that let interface objects be shown again and again: a pool, saved shapes,
 * guides, menu pages and particle effects. The tests build small objects by hand, let a component
 * act on them and look at the scene afterwards. Where something is to be removed, they advance a
 * frame before they check. The fixture sets the program folder to the parent of the sample data
 * before a test body starts.
 */
#include <gtest/gtest.h>

#include "client/ui/helpers/MenuContext.h"
#include "client/ui/helpers/ParticleReset.h"
#include "client/ui/helpers/ReusableResource.h"
#include "client/ui/helpers/TemplatePool.h"
#include "client/ui/helpers/UIGuide.h"
#include "engine/scene/Particles.h"
#include "engine/ui/Toggle.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class ReuseTest : public testing::Test {
protected:
    TestEngine engine;

    ReuseTest() { Folders::program = sampleDataDir().parent_path(); }
};

TEST_F(ReuseTest, APoolHandsOutWhatWasGivenBack) {
    auto* sample = SceneObject::create("sample", engine.canvas());
    auto* pool = TemplatePool::Create(sample, 1);
    SceneObject* first = pool->Get();
    // The pool began with one spare object, so a second Get has to make another.
    SceneObject* second = pool->Get(); // a new one
    EXPECT_NE(first, second);
    EXPECT_TRUE(first->active());
    first->setParent(engine.canvas());
    // Something foreign now hangs on the object. It must be gone after the return, or the next
    // user would get it too.
    UIGuide::Attach(first, false, UIGuide::GuideType::Touch);
    EXPECT_EQ(first->children().size(), 1u);
    pool->Pool(first);
    engine.frames(1);
    EXPECT_FALSE(first->active());
    EXPECT_TRUE(first->children().empty());
    EXPECT_EQ(pool->Get(), first);

    pool->Pool(first);
    pool->Pool(second);
    // The object given back last is destroyed while it lies in the pool; Get has to pass over it
    // and hand out the other.
    second->destroyNow();
    EXPECT_EQ(pool->Get(), first);
}

TEST_F(ReuseTest, AnObjectGetsItsFirstShapeBack) {
    auto* card = SceneObject::create("card");
    auto* corner = SceneObject::create("corner", card);
    auto* gone = SceneObject::create("gone", card);
    // Switched off before saving, and still the corner gets its position and rotation back.
    corner->setActive(false);
    corner->setLocalPosition({1, 2, 3});
    auto* resource = card->add<ReusableResource>();
    resource->SaveInitialState();
    card->setLocalScale({2, 2, 2});
    corner->setLocalPosition({});
    corner->setLocalRotation(Quaternion::Euler(0, 90, 0));
    // A part destroyed after the saving must not keep the others from being restored.
    gone->destroyNow();
    resource->RestoreInitialState();
    EXPECT_EQ(card->localScale(), Vector3::one);
    EXPECT_EQ(corner->localPosition(), Vector3(1, 2, 3));
    EXPECT_EQ(corner->localRotation(), Quaternion::identity);
}

TEST_F(ReuseTest, AnElementHasOneGuideAtMost) {
    auto* button = SceneObject::create("button", engine.canvas());
    Rect::of(*button).anchoredPosition = {30, 40};
    button->setLocalScale({2, 2, 2});
    UIGuide::Attach(button, false, UIGuide::GuideType::Touch);
    // Attaching again replaces the first guide, even with one of another type.
    auto* guide = UIGuide::Attach(button, false, UIGuide::GuideType::Drag);
    engine.frames(1);
    ASSERT_EQ(button->children().size(), 1u);
    SceneObject* effect = button->children()[0];
    // The button is scaled by 2, yet the guide below it comes out at 1, so it undoes the scale of
    // its parent.
    EXPECT_EQ(effect->scale(), Vector3::one);
    EXPECT_FALSE(effect->child("Sprite_Touch")->active());
    EXPECT_TRUE(effect->child("Sprite_Drag")->active());
    guide->Destroy();
    engine.frames(1);
    EXPECT_TRUE(button->children().empty());

    // With true the guide stands at the top of the scene and not below the button, so it is looked
    // up by name. It still ends with its button: a frame after the button is destroyed, it is gone
    // as well.
    UIGuide::Attach(button, true, UIGuide::GuideType::Touch);
    auto* alone = Scenes::findObject("Effect_UIGuide");
    ASSERT_TRUE(alone);
    EXPECT_EQ(alone->parent(), nullptr);
    EXPECT_TRUE(alone->position().Equals(button->position()));
    button->destroyNow();
    engine.frames(1);
    EXPECT_FALSE(Scenes::findObject("Effect_UIGuide"));
}

TEST_F(ReuseTest, AMenuShowsOnePage) {
    auto* root = SceneObject::create("pages");
    auto* one = SceneObject::create("one", root);
    auto* two = SceneObject::create("two", root);
    auto* tab = SceneObject::create("tab", engine.canvas());
    auto& toggle = tab->need<Toggle>();
    auto* menu = tab->add<MenuContext>();
    menu->root = root;
    menu->target = two;
    // Switching on shows the target and hides its sibling below root.
    toggle.setLoudly(true);
    EXPECT_FALSE(one->active());
    EXPECT_TRUE(two->active());
    menu->target = one;
    // Switching off changes no page, although the target is now another one; the OnActivate
    // message below does.
    toggle.setLoudly(false);
    EXPECT_FALSE(one->active());
    tab->send("OnActivate");
    EXPECT_TRUE(one->active());
}

TEST_F(ReuseTest, ParticlesArePlayedTogether) {
    auto* effect = SceneObject::create("effect");
    auto* flash = SceneObject::create("flash", effect)->add<Particles>();
    flash->playOnEnable = false;
    flash->stop();
    flash->object()->setActive(false);
    auto* reset = effect->add<ParticleReset>();
    // Adding the component wakes nothing by itself.
    EXPECT_FALSE(flash->object()->active());
    // With this flag Reset also reaches the inactive child, switches it on and plays it; Stop
    // undoes both.
    reset->includeInActive = true;
    reset->Reset();
    EXPECT_TRUE(flash->object()->active());
    EXPECT_TRUE(flash->playing());
    reset->Stop();
    EXPECT_FALSE(flash->object()->active());
    EXPECT_FALSE(flash->playing());
}

} // namespace
} // namespace game
