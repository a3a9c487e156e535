/*
 * Checks that entities of a simulated battle get views, and that the views follow them. An entity
 * is added to the world, its view is then read back through the entity's proxy, and frames are run
 * on the client before changes are checked. The fixture holds simulation and view side by side, so
 * a test can change the world directly and look at the result without a server in between.
 */
#include <gtest/gtest.h>

#include "battle/entities/AreaEntity.h"
#include "battle/entities/Chaos.h"
#include "battle/entities/Flag.h"
#include "battle/entities/SkyLightTower.h"
#include "battle/entities/Storm.h"
#include "battle/entities/TempObject.h"
#include "battle/params/FieldBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/app/modules/ModuleManager.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/entities/FlagProxy.h"
#include "client/battle/view/entities/StormProxy.h"
#include "core/time/TimeUtil.h"
#include "tests/support/TestClient.h"
#include "tests/support/battle/SeenBattle.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

class EntityViews : public testing::Test {
protected:
    // Members are built from top to bottom and destroyed in reverse. The battle takes units.field,
    // while seen and world are made from the battle, so this order has to stay.
    TestClient client;
    TestBattle units; // whose tables the battle needs
    BattleSimulation battle{std::make_shared<FieldBattleParam>(), units.field};
    SeenBattle seen{1, battle};
    BattleWorld& world = battle.world();

    EntityViews() {
        SceneObject::create("starter")->add<Component>()->start(
            ModuleManager::AddModule<BattleResourcePool>());
    }
    // A destructor's body runs before the members go, so the view is released while the battle
    // still exists.
    ~EntityViews() override { seen.view.Release(false); }

    template <class Kind, class... Args>
    Kind& add(Args&&... args) {
        const auto entity = std::make_shared<Kind>(std::forward<Args>(args)...);
        world.addEntity(entity);
        return *entity;
    }
    template <class View>
    View* viewOf(const Entity& entity) {
        // The cast gives null when the view is of another kind, so callers that are not sure of
        // the kind have to check. The pointer does not keep the view alive.
        return dynamic_cast<View*>(entity.getProxy<IEntityProxy>().get());
    }
};

TEST_F(EntityViews, ComeAndGoWithTheirEntities) {
    const Vector3 at = battle.world().convertToScreenPos({4, 9});
    // A FlagGoalArea is shown under the same name as a StartArea, hence the name that appears
    // twice. Braced values are evaluated from left to right, so the entities are added in this
    // order.
    const std::pair<Entity*, const char*> all[] = {
        {&add<Chaos>(world, Text("gate"), 60.0f), "[Chaos]"},
        {&add<StartArea>(1, world, at, Vector2(2, 2), 0.0f, false), "[StartArea]"},
        {&add<FlagGoalArea>(1, world, at, Vector2(2, 2), 0.0f, false), "[StartArea]"},
        {&add<Flag>(1, world), "[Flag]"},
        {&add<TempObject>(world, at, ItemType{}, 60.0f), "[TempObject]"},
        {&add<SkyLightTower>(nullptr, world, Text("big")), "[SkyLightTower]"}};
    // A Ref turns false once its view is gone. A plain pointer would dangle after the removal
    // below and could not be tested.
    std::vector<Ref<ClientProxy>> views;
    for (const auto& [entity, name] : all) {
        const Ref<ClientProxy> view = viewOf<ClientProxy>(*entity);
        ASSERT_TRUE(view) << name;
        EXPECT_EQ(view->object()->name, name + toText(entity->getUid()));
        views.push_back(view);
    }
    EXPECT_EQ(views[2]->getPos(), at) << "an area is where its rectangle is";
    for (const auto& [entity, name] : all) world.removeEntity(entity->getUid());
    client.frames(1);
    for (const auto& view : views) EXPECT_FALSE(view);
}

TEST_F(EntityViews, AFlagIsWhereItsHolderIs) {
    // This name hides the fixture's add, which is why the flag below is added as EntityViews::add.
    const auto add = [&](int32_t teamFlag) -> Monster& {
        const auto unit = world.createMonster(units.add(Uid::PC).getInfo(), teamFlag, {3, 0, 3}, 0, nullptr);
        world.addEntity(unit);
        return *unit;
    };
    Flag& flag = EntityViews::add<Flag>(1, world);
    FlagProxy& view = *viewOf<FlagProxy>(flag);
    EXPECT_TRUE(view.isOperatable());
    Monster &first = add(0), &second = add(1);
    // In the second round the flag passes straight from the first holder to the second, with no
    // release in between.
    for (const Monster* const each : {&first, &second}) {
        flag.Hold(each->getUid());
        client.frames(1);
        EXPECT_EQ(view.holder(), seen.view.findCombatant(*each));
        EXPECT_FALSE(view.isOperatable());
    }
    EXPECT_TRUE(view.holder());
    world.removeEntity(second.getUid());
    client.frames(1);
    EXPECT_TRUE(view.isOperatable()) << "whoever leaves holds nothing";
}

TEST_F(EntityViews, AStormIsAsWideAsItsEntity) {
    // The template has to be there before the storm is added, as its view is looked for under this
    // path. The test reads effScalePivot from it.
    Templates::addFile(StormProxy::resrcPath.path(), "floor: StormProxyEffect\n  effScalePivot:\n");
    Storm& storm = add<Storm>(nullptr, world, TimeUtil::GetCurrentTick(), 3.5f, 0.0f, 0.0f);
    const auto* const floor = viewOf<StormProxy>(storm)->object()->getInTree<StormProxyEffect>();
    ASSERT_TRUE(floor);
    EXPECT_EQ(floor->effScalePivot->localScale(), Vector3::one * 2);
}

} // namespace
} // namespace game
