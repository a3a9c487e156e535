/*
 * Checks which HUDs are shown as the display options change and as the field fills with
 * combatants. Fake HUDs subscribe to the manager and merely record what it last told them through
 * SetVisible. The fixture starts the option module before the manager and feeds monsters into a
 * simulated battle that the view follows. The test then reads the flags of its seven HUDs as one
 * string, so each check covers the whole set.
 */
#include "client/battle/huds/HUDVisibleManager.h"

#include <gtest/gtest.h>

#include "battle/params/FieldBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/app/modules/ModuleManager.h"
#include "client/app/options/OptionManager.h"
#include "client/battle/view/Combatant.h"
#include "core/generic/EnumUtil.h"
#include "tests/support/TestClient.h"
#include "tests/support/battle/SeenBattle.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

struct Hud : Component, IVisibleHUD {
    HudType kind = HudType::Player;
    HudTypeSub relation = HudTypeSub::Other;
    bool visible = false;

    HudType hudType() const override { return kind; }
    void RefreshHudType() override {}
    HudTypeSub GetHudType() const override { return relation; }
    void SetVisible(bool show) override { visible = show; }
};

class HUDVisibleManagerTest : public testing::Test {
protected:
    TestClient client;
    TestBattle units; // whose tables the battle needs
    BattleSimulation battle{std::make_shared<FieldBattleParam>(), units.field};
    SeenBattle seen{1, battle};

    HUDVisibleManagerTest() {
        auto* const starter = SceneObject::create("starter")->add<Component>();
        starter->start(ModuleManager::AddModule<OptionManager>());
        starter->start(ModuleManager::AddModule<HUDVisibleManager>());
    }
    // This body runs before the members are destroyed, so the view is released while the battle,
    // its tables and the client still exist.
    ~HUDVisibleManagerTest() override { seen.view.Release(false); }

    Hud* add(HudType kind, HudTypeSub relation) {
        Hud* const hud = SceneObject::create("hud")->add<Hud>();
        hud->kind = kind;
        hud->relation = relation;
        HUDVisibleManager::Instance->subscribe(hud);
        return hud;
    }
    // The count is a total, not an addition: crowd(51) after crowd(50) adds one monster. The
    // frames afterwards give the manager time to react before anything is checked.
    void crowd(int count) {
        while (seen.view.GetCombatantCount() < count) {
            battle.world().addEntity(
                battle.world().createMonster(units.add().getInfo(), 1, {3, 0, 3}, 0, nullptr));
        }
        client.frames(32);
    }
};

TEST_F(HUDVisibleManagerTest, FollowsTheOptionsAndTheCrowd) {
    using enum HudType;
    using enum HudTypeSub;
    OptionManager::Options& options = OptionManager::options;
    const Hud* const all[] = {
        add(Player, Me),    add(Player, HudTypeSub::Party), add(Player, Other), add(Player, Observer),
        add(Boss, Default), add(Monster, NormalMob),        add(Pet, Other)};
    const auto shown = [&] {
        std::string text;
        for (const Hud* const hud : all) text += hud->visible ? '1' : '0';
        return text;
    };
    EXPECT_EQ(shown(), "1110111");
    options.hudvisible.set(1);
    // The digits follow the order of the array above. The boss goes with hudvisible here, while
    // the monster and the pet obey their own options further down.
    EXPECT_EQ(shown(), "1100011");
    options.hudvisible.set(0);
    EXPECT_EQ(shown(), "0000011");
    options.hudvisible.set(2);
    options.monsterHudVisible.set(0);
    options.petHudVisible.set(0);
    EXPECT_EQ(shown(), "1110100");
    options.monsterHudVisible.set(1);
    options.petHudVisible.set(1);

    crowd(50);
    EXPECT_EQ(shown(), "1110111");
    crowd(51);
    EXPECT_EQ(shown(), "0000000") << "the hero's own one is no part of this";
    // No option is touched here, so the HUDs must come back merely because the crowd has gone.
    seen.view.destroyAllCombatants([](Combatant&) { return true; });
    client.frames(32);
    EXPECT_EQ(shown(), "1110111");
}

} // namespace
} // namespace game
