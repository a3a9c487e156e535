/*
 * Checks a pool that lends copies of interface templates and takes them back. The fixture adds the
 * pool as a module to a test engine and writes one small template file for it. Two tests borrow
 * with getPoolObject and return with releasePoolObject, and the last one lets a
 * UIPoolingObjectHolder borrow for the place it sits on.
 */
#include "client/battle/presentation/pools/UITemplatePool.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/battle/presentation/pools/UIPoolingObjectHolder.h"
#include "engine/ui/Label.h"
#include "tests/support/Finish.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class UITemplatePoolTest : public testing::Test {
protected:
    UITemplatePoolTest() {
        finish(engine, ModuleManager::AddModule<UITemplatePool>());
        Templates::addFile("Ui/Tag", "Tag: Label\n  box width 60 height 20\n");
    }

    TestEngine engine;
    const ResourcePath path{"Ui/Tag"};
};

TEST_F(UITemplatePoolTest, LendsCopiesAgain) {
    const auto first = UITemplatePool::getPoolObject<Label>(path, engine.canvas());
    ASSERT_TRUE(first);
    SceneObject* const object = first->object();
    EXPECT_TRUE(object->active());
    EXPECT_TRUE(UITemplatePool::releasePoolObject(object));
    EXPECT_TRUE(UITemplatePool::releasePoolObject(object)) << "again";
    // The handle is empty after the release although the object still exists, which is why the
    // test keeps the plain pointer too.
    EXPECT_FALSE(first || object->active());

    // Another name of the same template.
    const Pooled next = UITemplatePool::getPoolObject(ResourcePath("UI/tag.prefab"), engine.canvas());
    EXPECT_EQ(next, object);
    EXPECT_EQ(next->localScale(), Vector3::one);
    // Had the second release put the copy into the pool twice, this loan would hand out the object
    // that next still holds.
    EXPECT_NE(UITemplatePool::getPoolObject(path, engine.canvas()), object);
    EXPECT_FALSE(first) << "it is somebody else's";

    UITemplatePool::releasePoolObject(object);
    // The copy dies while it waits in the pool, and the next request must still bring a living
    // one.
    object->destroyNow();
    EXPECT_TRUE(UITemplatePool::getPoolObject(path, engine.canvas()));
}

TEST_F(UITemplatePoolTest, CopiesAPartOfALayout) {
    SceneObject* const sample = SceneObject::create("row", engine.canvas());
    const Pooled row = UITemplatePool::getPoolObject(*sample, engine.canvas());
    EXPECT_EQ(row->name, "row");
    EXPECT_TRUE(UITemplatePool::releasePoolObject(row));
    const Ref<SceneObject> stranger = SceneObject::create("stranger");
    EXPECT_FALSE(UITemplatePool::releasePoolObject(stranger));
    // The pool refuses what it has not lent, yet the stranger is gone one frame later.
    engine.frames(1);
    EXPECT_FALSE(stranger);
    EXPECT_FALSE(UITemplatePool::getPoolObject(ResourcePath("Ui/Nowhere"), engine.canvas()));
}

TEST_F(UITemplatePoolTest, APlaceFillsItselfOnce) {
    SceneObject* const place = SceneObject::create("place", engine.canvas());
    Rect::of(*place).setSize({90, 30});
    // The place stays inactive until the holder has its template and its size flag, since
    // switching it on starts the filling.
    place->setActive(false);
    auto* const holder = place->add<UIPoolingObjectHolder>();
    holder->pooledTemplate = "Ui/Tag";
    holder->fitsize = true;
    place->setActive(true);
    engine.frames(2);
    SceneObject* const copy = holder->getObject();
    ASSERT_TRUE(copy);
    // The tag is 60 by 20 by itself, and fitsize gives it the 90 by 30 of the place.
    EXPECT_EQ(Rect::of(*copy).size(), Vector2(90, 30));
    place->setActive(false);
    place->setActive(true);
    EXPECT_EQ(holder->getObject(), copy);
    bool told = false;
    holder->manuallyPooling([&] { told = holder->getComponent<Label>(); });
    EXPECT_TRUE(told);
    holder->manuallyPooling(nullptr); // nobody listens any more
}

} // namespace
} // namespace game
