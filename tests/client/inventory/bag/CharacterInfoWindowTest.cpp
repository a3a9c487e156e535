/*
 * Opens the character information window for a played hero and reads its labels on both tabs.
 * Guild and licence data are put into the session before the window opens, as it is filled from
 * them. Closing and opening it again shows that the tab is remembered and that the model viewer
 * lives as long as the window is open.
 */
#include "client/inventory/bag/CharacterInfoWindow.h"

#include "client/app/modules/ModuleManager.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/ui/windows/Window.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

class CharacterInfoWindowTest : public PlayedBag {};

TEST_F(CharacterInfoWindowTest, TellsAboutTheHeroAndKeepsItsPage) {
    client.canvas()->add<Component>()->start(ModuleManager::AddModule<BattleResourcePool>());
    const auto guild = std::make_shared<GuildJoinStateSchema>();
    guild->guildId = 5;
    guild->guildName = "Wanderers";
    guild->memberType = static_cast<int32_t>(GuildSchema::MemberType::Master);
    Session::instance()->guildJoinState = guild;
    player.team->team.license = "VX-17";
    player.team->team.age = 5;
    auto* const window = WindowManager::open<CharacterInfoWindow>();
    EXPECT_EQ(window->info->tmp_name->text, "Hunter");
    EXPECT_EQ(window->info->tmp_guildName->text, "Wanderers");
    EXPECT_FALSE(window->info->noGuildPanel->activeSelf());
    click(window->ability_default);
    const auto& health = *window->info_widget->desc->abilities->elems[0];
    EXPECT_EQ(health.abilType, MonsterAbilityType::MaxHp);
    EXPECT_GT(health.tmp_val->text.size(), 3u);
    click(window->closeAbilityDetail);
    EXPECT_FALSE(window->info_widget->isActive());

    click(window->Tab_License);
    EXPECT_FALSE(window->info->isActive());
    EXPECT_EQ(window->license->tmp_uniqueId->text, "VX-17");
    // The number is a bracket, not years: 5 is shown as 26~30.
    EXPECT_EQ(window->license->tmp_age->text, "26~30");
    EXPECT_EQ(window->license->tmp_area->text, "-");
    EXPECT_TRUE(Scenes::find<ModelViewerHelper>());
    window->Close();
    // The model is looked for one frame after closing, not at once.
    client.frames(1);
    EXPECT_FALSE(Scenes::find<ModelViewerHelper>(true)) << "the model is gone with the window";
    WindowManager::open<CharacterInfoWindow>();
    client.frames(1);
    // The first pointer still serves after reopening, and the licence tab is shown without another
    // click.
    EXPECT_TRUE(window->license->isActive());
    EXPECT_TRUE(Scenes::find<ModelViewerHelper>());
}

} // namespace
} // namespace game
