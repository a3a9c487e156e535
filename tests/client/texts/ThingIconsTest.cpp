/*
 * Turns table rows into what a player sees, either a picture on one shared item icon or a name,
 * and compares the outcome. The icon is filled several times within a test, so every fill also has
 * to clear what the one before it left. The guild, team and raid cases run without the fixture and
 * expect plain keys.
 */
#include "client/collections/BrekStoneDescTool.h"
#include "client/collections/CollectionDescTool.h"
#include "client/collections/FieldGuideDescTool.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/texts/GuildDescTool.h"
#include "client/texts/RaidDescTool.h"
#include "client/texts/TeamDescTool.h"
#include "data/collections/BrekStoneTable.h"
#include "data/collections/CollectionTable.h"
#include "data/collections/FieldGuideTable.h"
#include "data/framework/Data.h"
#include "records/team/pets/PetSchema.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

// Members are built in this order, and the icon needs the client's canvas as its parent, so it has
// to stay below the client.
struct ThingIconsTest : testing::Test {
    SampleData data;
    TestClient client;
    ItemIconWidget& icon = *Templates::make<ItemIconWidget>("Ui/Widgets/ItemIconWidget", client.canvas());

    template <class T>
    static const auto& row(int32_t id) {
        // The result of Get is dereferenced unchecked, so an id has to exist in the sample tables.
        return *Data::LoadedTable<T>().Get(id);
    }
};

TEST_F(ThingIconsTest, CollectionsSayWhatTheyTake) {
    CollectionData weapons;
    weapons.limitGrade = GradeType::A;
    weapons.limitTier = 3;
    weapons.limitStrengthen = 7;
    CollectionDescTool::SetIconTex(weapons, row<CollectionTable>(1).materials[1], icon);
    EXPECT_EQ(icon.itemType(), itemType("WornBow_C"));
    EXPECT_EQ(icon.tmp_strengthen->text, "+7");
    EXPECT_TRUE(icon.tmp_tier->object()->active());
    EXPECT_TRUE(icon.edge->object()->active()) << "the least grade";

    const auto& birds = row<CollectionTable>(3);
    CollectionDescTool::SetIconTex(birds, birds.materials[0], icon);
    ASSERT_TRUE(icon.pet());
    EXPECT_EQ(icon.pet()->type, "Owl");
    // The weapon filled in above left "+7" on this label. A pet has no such number, so the label
    // must be hidden again.
    EXPECT_FALSE(icon.tmp_strengthen->object()->active());
}

TEST_F(ThingIconsTest, StonesAndTheFieldGuideShowTheirThings) {
    BrekStoneDescTool::SetIconTex(row<BrekStoneTable>(1000002), icon);
    EXPECT_EQ(icon.itemType(), itemType("OgreTusk"));
    EXPECT_EQ(BrekStoneDescTool::BuildTypeName(BrekStoneTabType::Boss), "Bosses");

    const auto shown = [&](const FieldGuideReward& reward) {
        FieldGuideDescTool::applyRewardInfo(icon.icon, &reward);
        return icon.icon->sign.picture;
    };
    const std::string gold = shown(row<FieldGuideTable>(1).rewards[0]);
    EXPECT_NE(gold, "");
    EXPECT_NE(shown(row<FieldGuideTable>(3).rewards[0]), gold) << "an item";
    FieldGuideDescTool::applyRewardInfo(nullptr, nullptr);
}

// Nobody has written these yet.
TEST(DescTools, GuildsTeamsAndRaidsHaveTheirKeys) {
    EXPECT_EQ(GuildDescTool::buildSkillName(GuildSkillType::GoldBox), "GuildSkillName_GoldBox");
    EXPECT_EQ(GuildDescTool::buildSkillDesc(GuildSkillType::Catapult), "GuildSkillDesc_Catapult");
    EXPECT_EQ(TeamDescTool::BuildTeamName("", true), "");
    // A name that begins with "Predefined_" comes back unchanged, while an ordinary name such as
    // "Annika" gives a key chosen by the flag: 2 for true, 1 for false.
    EXPECT_EQ(TeamDescTool::BuildTeamName("Predefined_WildMobTeam", true), "Predefined_WildMobTeam");
    EXPECT_EQ(TeamDescTool::BuildTeamName("Annika", true), "code.teamdesctool.cs.2");
    EXPECT_EQ(TeamDescTool::BuildTeamName("Annika", false), "code.teamdesctool.cs.1");
    EXPECT_EQ(RaidDescTool::buildName(1), "");
}

} // namespace
} // namespace game
