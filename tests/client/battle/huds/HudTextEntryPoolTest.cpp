/*
 * Exercises a pool of HUD texts whose entries are made under the root object of the main UI. Alloc
 * hands them out until the stock of the wanted kind is used up, Free returns one, and destroying
 * the UI ends the stock until another UI is set and the stage is initialised again.
 */
#include "client/battle/huds/HudTextEntryPool.h"

#include "client/app/modules/ModuleManager.h"
#include "client/battle/huds/HUDTextEntry.h"
#include "client/ui/windows/IMainUI.h"
#include "data/field/FieldData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

struct MainUI : Component, IMainUI {
    SceneObject* hudTextRoot() override { return object(); }
};

TEST(HudTextEntryPool, HasAStockForEachCharacterThatNeverGrows) {
    TestEngine engine;
    SceneObject::create("scene")->add<Component>()->start(ModuleManager::AddModule<HudTextEntryPool>());
    HudTextEntryPool& pool = *HudTextEntryPool::Instance;
    pool.OnBattleStageInit(FieldData());
    EXPECT_EQ(pool.Alloc(true), nullptr) << "there is no interface yet";

    for (int character = 0; character < 2; ++character) {
        SceneObject* root = SceneObject::create("MainUI");
        IMainUI::instance = root->add<MainUI>();
        pool.OnBattleStageInit(FieldData());
        // A second start of the stage must not stock the pool twice, so the root keeps its 70
        // children.
        pool.OnBattleStageInit(FieldData());
        EXPECT_EQ(root->children().size(), 70u);
        HUDTextEntry* last = nullptr;
        for (int i = 0; i < 20; ++i) {
            last = pool.Alloc(true);
            ASSERT_TRUE(last && last->isMyText && last->object()->activeSelf());
        }
        EXPECT_EQ(pool.Alloc(true), nullptr);
        EXPECT_FALSE(pool.Alloc(false)->isMyText);
        pool.Free(*last);
        EXPECT_FALSE(last->object()->activeSelf());
        // The stock was used up, so the entry just freed is the one that can come back.
        EXPECT_EQ(pool.Alloc(true), last);
        pool.DoRelease();
        pool.OnBattleStageInit(FieldData());
        EXPECT_TRUE(pool.Alloc(true)) << "a new stock";
        root->destroyNow(); // the player goes to the characters
        EXPECT_EQ(pool.Alloc(false), nullptr);
    }
}

} // namespace
} // namespace game
