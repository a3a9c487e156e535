/*
 * Checks that huds are lent out and taken back by type, and when the free ones are dropped. The
 * fixture brings up both pool modules first, because the static Get and Release work on the one
 * Instance. Get returns a handle that turns empty once its hud has been lent to somebody else.
 */
#include "client/battle/huds/CombatantHudPool.h"

#include <gtest/gtest.h>

#include "client/app/loading/SceneType.h"
#include "client/app/modules/ModuleManager.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/presentation/pools/UITemplatePool.h"
#include "data/field/FieldData.h"
#include "tests/support/Finish.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

class CombatantHudPoolTest : public testing::Test {
protected:
    CombatantHudPoolTest() {
        finish(client, ModuleManager::AddModule<UITemplatePool>());
        finish(client, ModuleManager::AddModule<CombatantHudPool>());
    }

    TestClient client;
};

TEST_F(CombatantHudPoolTest, KeepsThemByTheirType) {
    CombatantHudPool& pool = *CombatantHudPool::Instance;
    const auto pet = CombatantHudPool::Get(HudType::Pet);
    // The bare pointer is kept for comparison, as the handle will no longer lead to the hud.
    CombatantHud* const hud = pet;
    CombatantHudPool::Release(*hud);
    // A second release must change nothing; otherwise one hud would be free twice and could get
    // two owners.
    CombatantHudPool::Release(*hud);
    EXPECT_EQ(pool.freeCount(HudType::Pet), 1u);
    const auto next = CombatantHudPool::Get(HudType::Pet);
    EXPECT_EQ(next, hud);
    EXPECT_FALSE(pet) << "it is somebody else's";

    CombatantHudPool::Release(*next);
    hud->object()->destroyNow();
    EXPECT_TRUE(CombatantHudPool::Get(HudType::Pet)) << "not the one that is gone";
    for (const HudType type : {HudType::Player, HudType::Boss}) EXPECT_TRUE(CombatantHudPool::Get(type));
}

TEST_F(CombatantHudPoolTest, KeepsThemFromFieldToField) {
    CombatantHudPool& pool = *CombatantHudPool::Instance;
    pool.Reserve(HudType::Monster, 3);
    const FieldData next;
    pool.OnBattleStageRelease(SceneType::Battle, &next);
    EXPECT_EQ(pool.freeCount(HudType::Monster), 3u);
    // Going from battle to battle kept all three; leaving for another scene empties the pool.
    pool.OnBattleStageRelease(SceneType::SelectScene, nullptr);
    EXPECT_EQ(pool.freeCount(HudType::Monster), 0u);
}

} // namespace
} // namespace game
