/*
 * Checks what the options do beyond being stored: setting one changes the screen, the joystick,
 * the vibration or the hit numbers, and starting the module puts saved values into effect. The
 * fixture runs OptionManager on a bare component, while the last test plays a real field. The
 * options are static, so they can be set without holding the manager.
 */
#include "client/app/options/OptionManager.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/huds/HUDText.h"
#include "client/battle/view/Combatant.h"
#include "client/platform/AppProgram.h"
#include "core/generic/EnumUtil.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldData.h"
#include "engine/device/Preferences.h"
#include "engine/device/Screen.h"
#include "engine/scene/Quality.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

class OptionManagerTest : public testing::Test {
protected:
    TestEngine engine;
    Component* scene = SceneObject::create("scene")->add<Component>();

    // Instance is used right after start, without a frame in between, so the module must be ready
    // by then. Calling this again after ReleaseModule plays a restart of the game.
    OptionManager& begin() {
        ModuleManager::ClearError();
        scene->start(ModuleManager::AddModule<OptionManager>());
        return *OptionManager::Instance;
    }
};

TEST_F(OptionManagerTest, PutsSavedValuesIntoEffectWhenItBegins) {
    Quality::antialiasing = 8;
    begin();
    EXPECT_EQ(Screen::frameRate, 60);
    EXPECT_TRUE(Quality::shadows);
    EXPECT_EQ(Quality::antialiasing, 0);
    EXPECT_EQ(Quality::shaderLevel, 400);

    // 0 means 30 frames a second; the value from before gave 60.
    OptionManager::options.refreshRate.set(0);
    EXPECT_EQ(Screen::frameRate, 30);
    OptionManager::options.bgm.set(40);
    // Written straight to the preferences, past the option. The restart must cope with it and
    // arrive at shader level 400 again.
    Preferences::set("grapicQuality", 7); // from another version
    ModuleManager::ReleaseModule<OptionManager>();
    // Zeroed so that the 30 checked below can only come from the second begin().
    Screen::frameRate = 0;

    EXPECT_EQ(begin().options.bgm.get(), 40);
    EXPECT_EQ(Screen::frameRate, 30);
    EXPECT_EQ(Quality::shaderLevel, 400);
}

TEST_F(OptionManagerTest, KeepsTheDownloadThatWasChosenBefore) {
    ClientSaveData::AssetDownloadOption.set(2);
    OptionManager& manager = begin();
    // Applying all options must not write a default over the choice that was saved before the
    // module began.
    manager.applyAll();
    EXPECT_EQ(ClientSaveData::AssetDownloadOption.get(), 2);
    manager.options.downloadOption.set(1);
    EXPECT_EQ(ClientSaveData::AssetDownloadOption.get(), 1);
}

TEST_F(OptionManagerTest, HidesOtherPlayersOnlyWhereNobodyFightsThem) {
    OptionManager& manager = begin();
    FieldData field;
    EXPECT_FALSE(manager.IsHidePlayer(&field));
    // 0 is the value that hides the others. Without a field nobody can fight, so a null field
    // hides them as well.
    manager.options.hidePlayer.set(0);
    EXPECT_TRUE(manager.IsHidePlayer(nullptr));
    const std::pair<BattleType, bool> cases[] = {
        {BattleType::Field, true},
        {BattleType::ShowDown_SingleBounty, true},
        {BattleType::Arena, false},
        {BattleType::GuildPvP, false},
        {BattleType::ShowDown_Single, false},
        {BattleType::CastleBattle, false},
        {BattleType::GlobalMoba, false},
    };
    for (const auto& [type, hidden] : cases) {
        field.type = type;
        EXPECT_EQ(manager.IsHidePlayer(&field), hidden) << EnumUtil<BattleType>::ToString(type);
    }
    field.type = BattleType::Field;
    // The pk mode outweighs the battle type: Field alone gave true in the cases above.
    field.SetPkMode(true);
    EXPECT_FALSE(manager.IsHidePlayer(&field));
}

TEST(Options, ReachTheBattle) {
    PlayedField play("WolfMeadow");
    OptionManager::Options& options = OptionManager::options;
    options.fixedGamePad.set(1);
    EXPECT_TRUE(SingleJoystick::joystickStaysInFixedPosition);
    options.fixedGamePad.set(0);
    EXPECT_FALSE(SingleJoystick::joystickStaysInFixedPosition);
    options.vibration.set(0);
    EXPECT_FALSE(AppProgram::EnabledVibrate);
    options.vibration.set(1);

    const Combatant& wolf = *play.nearest("Wolf");
    play.keepPeace();
    play.walkTo(wolf.getPos() + Vector3(-3, 0, 0)); // so that it is seen
    DamageInfo blow;
    blow.dmg = 12;
    // 0 hides even the hero's own blows, 1 shows his but nobody else's, and 2 shows those of
    // others too. A blow that is not his is passed with a null attacker.
    const std::tuple<int32_t, bool, bool> cases[] = {
        {0, true, false}, {1, true, true}, {1, false, false}, {2, false, true}};
    for (const auto& [whose, mine, shown] : cases) {
        options.dmgvisible.set(whose);
        auto* const numbers = wolf.hud()->object()->getInTree<HUDText>();
        // Numbers left from the case before would count as visible in this one.
        numbers->Clear();
        wolf.hud()->showHitInfo(mine ? play.world().getHero() : nullptr, blow);
        EXPECT_EQ(numbers->isVisible(), shown) << whose << mine;
    }
    // This is static, so it is put back for the tests that follow.
    SingleJoystick::joystickStaysInFixedPosition = true;
}

} // namespace
} // namespace game
