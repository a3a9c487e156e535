// Parts that windows of several modes have.
#include "client/battle/view/Combatant.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/modes/ClearRewardWidget.h"
#include "client/modes/RankRewardWidget.h"
#include "client/modes/competitions/ArenaPanels.h"
#include "client/modes/competitions/ArenaRuleHelpWindow.h"
#include "client/modes/competitions/KillNotices.h"
#include "client/modes/matches/BattleTypeTabData.h"
#include "client/modes/rooms/DungeonWaitingSlot.h"
#include "client/modes/tower/FloorRewards.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "data/modes/ArenaTable.h"
#include "data/modes/InfTowerTable.h"
#include "data/rewards/RewardPoint.h"
#include "data/rewards/RewardTable.h"
#include "records/competition/RankSchema.h"
#include "records/guild/AvatarGuildSchema.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/ShownRows.h"

namespace game {
namespace {

TEST(ModeWidgets, ShowRewardsWithoutTheirGroups) {
    using enum RewardItem::Type;
    std::vector<RewardItem> items(3);
    items[0].type = ItemGroup;
    items[1].type = Pet;
    items[2].type = ItemGroupStore;
    const std::vector<RewardPoint> points{{RewardType::Gold, 10, 20}, {RewardType::Cash, 1, 1}};
    // Both kinds of item groups and the cash are dropped. What is left keeps its order, items
    // first and points after them, so the pet comes before the gold.
    const auto shown = ClearRewardWidget::rewardValidate(items, points);
    ASSERT_EQ(shown.size(), 2u);
    EXPECT_EQ(shown[0].type, Pet);
    EXPECT_EQ(shown[1].type, Gold);
    EXPECT_EQ(shown[1].max, 20);
    // When everything is dropped the result is an empty list, not one with blank entries.
    EXPECT_TRUE(ClearRewardWidget::rewardValidate({items[0]}, {points[1]}).empty());
}

TEST(ModeWidgets, PromiseWhatThePlayerGets) {
    const SampleData data;
    TestClient client;
    // The class has to be set before the rewards are worked out, as it decides which weapon is
    // shown.
    Session::getTeamInfo()->team.raceType = "DarkWizard";
    RewardData row;
    row.items = Data::RewardTable()->Get("Quest_Chief")->items; // a weapon for each class
    // Three billion does not fit into a signed 32-bit number, which ends at 2,147,483,647. The
    // check at the end would fail if the amount were cut to that size on its way.
    row.points = {{RewardType::Gold, 3'000'000'000, 3'000'000'000}};
    const auto shown = ClearRewardWidget::rewardValidate(row.items, row.points);
    // Two items and the gold: of the weapons only the one for the player's class is left.
    ASSERT_EQ(shown.size(), 3u);
    EXPECT_EQ(shown[1].itemType, itemType("FineStaff_C"));
    EXPECT_GT(shown[2].min, 2'000'000'000);
}

// This also holds for rows that are drawn anew while the player scrolls.
TEST(ModeWidgets, NameTheRanksOfARewardByTheirList) {
    const SampleData data;
    TestClient client;
    auto& ranks = changeable(*Data::ArenaTable()->findArenaData("normal")).rankRewards;
    // The rewards are changed in the table itself, so a copy is kept and put back at the end.
    const auto kept = ranks;
    ranks.clear();
    // Each entry names the last rank it covers, and its range begins after the entry before it. So
    // 10 after 2 reads "Ranks 3 to 10" and 100 reads "Ranks 11 to 100", while 1 and 2 each stand
    // for a single rank.
    for (const int32_t rank : {1, 2, 10, 100}) ranks.emplace_back().rank = rank;
    ranks[2].reward = "Rank_First";
    auto& window = *WindowManager::open<ArenaRuleHelpWindow>();
    client.frames(2);
    window.rewardGrid->Refresh(true);
    std::string all;
    for (SceneObject* const each : window.rewardGrid->Objs()) {
        const auto& row = *each->get<ArenaRuleHelpRewardWidget>();
        // A row has one label for a single rank and one for a range. Only the one that is switched
        // on counts, as the other may hold an old text.
        all += (row.tmp_rank->object()->activeSelf() ? row.tmp_rank : row.tmp_rankRange)->text + "|";
    }
    EXPECT_EQ(all, "Rank 1|Rank 2|Ranks 3 to 10|Ranks 11 to 100|");
    const auto rows = rowsOf<ArenaRuleHelpRewardWidget>(*window.rewardGrid);
    // The third entry is the one given a reward above, and its row has to show an icon for each
    // item of it.
    EXPECT_EQ(rowsOf<ItemIconWidget>(*rows.at(2)->rewards).size(),
              ClearRewardWidget::itemsOf("Rank_First").size());
    ranks = kept;
}

// A floor that brings nothing is left out, and moves no other.
TEST(ModeWidgets, PromiseTheRewardOfTheNextFloor) {
    const SampleData data;
    TestClient client;
    auto& tower = changeable(*Data::GetTable<InfTowerTable>());
    const auto add = [&](int32_t floor, const char* reward) {
        auto row = std::make_unique<InfTowerData>();
        row->stage = floor;
        row->reward = reward;
        tower.Add(std::move(row));
    };
    // Floor 102 has a row but no reward. It makes the gap that the cases below step over.
    add(101, "Rank_Ten");
    add(102, "");
    add(103, "Rank_First");
    add(104, "Rank_First");
    auto& floors = *Templates::make<ClearRewardWidget_InfTower>("", client.canvas());
    // The title names the floor after the cleared one, so 100 gives "Floor 101". After 101 nothing
    // is promised, as 102 brings nothing, and 102 still leads to "Floor 103" and not to an earlier
    // reward.
    const std::tuple<int32_t, const char*> cases[] = {
        {100, "Floor 101"}, {101, ""}, {102, "Floor 103"}, {103, ""}, {104, ""}};
    for (const auto& [cleared, next] : cases) {
        floors.Set(cleared);
        floors.Show(true);
        const bool isThere = floors.myReward->object()->activeSelf();
        // The same widget serves all rounds, so a hidden reward counts as an empty title, whatever
        // text it still holds.
        EXPECT_EQ(isThere ? floors.myReward->tmp_title->text : "", next) << cleared;
    }
}

TEST(ModeWidgets, KnowNobodyInARankingToo) {
    const SampleData data;
    TestClient client;
    auto& row = *Templates::make<ArenaOpponentWidget>("", client.canvas());
    // A place without an opponent comes as null and must give a readable row.
    row.Set(nullptr);
    EXPECT_EQ(row.avatar->tmp_name->text, "Nobody");
    RankSchema rank(7);
    rank.ranking = 2;
    // The fraction is cut off and not rounded: 1234.9 shows as 1,234.
    rank.rankPoint = 1234.9f;
    row.Set(&rank);
    EXPECT_EQ(row.tmp_rating->text, "1,234");
}

TEST(ModeWidgets, TellWhoHasKilledAlsoBehindTheStorm) {
    PlayedField play("WolfMeadow");
    auto& notices = *SceneObject::create("notices", play.client.canvas())->add<KillNotices>();
    const auto shown = [&] { return notices.object()->allInTree<ShowDownSingleKillPopUp>(); };
    // A killer of 0 stands for the storm: its picture is shown and the killer's avatar is hidden.
    notices.Show(0, play.hero().getUid());
    ASSERT_EQ(shown().size(), 1u);
    const ShowDownSingleKillPopUp* const first = shown()[0];
    EXPECT_TRUE(first->storm->activeSelf() && !first->killer->object()->activeSelf());
    // The first notice has to be gone before the next one comes, or it could not be used again.
    play.client.until([&] { return shown().empty(); }, 10);
    notices.Show(play.nearest("Wolf")->uid, play.hero().getUid());
    ASSERT_EQ(shown().size(), 1u);
    // Comparing the pointers proves that the old notice was reused. It therefore also has to
    // switch from the storm to the avatar.
    EXPECT_EQ(shown()[0], first) << "the same one again";
    EXPECT_TRUE(first->killer->object()->activeSelf() && !first->storm->activeSelf());
    EXPECT_EQ(first->killer->tmp_name->text, "Wolf");
    // The notice before is still visible, so this one needs an object of its own and two are
    // shown.
    notices.Show(0, play.hero().getUid());
    EXPECT_EQ(shown().size(), 2u);
}

TEST(ModeWidgets, CloseWithTheRewardThatIsTaken) {
    const SampleData data;
    TestClient client;
    auto& dialog = *Templates::make<RankRewardWidget>("", client.canvas());
    int claimed = 0;
    dialog.Set(3, std::vector{ItemType{1}, ItemType{2}}, [&] { ++claimed; });
    EXPECT_EQ(dialog.grid->object()->children().size(), 2u);
    client.frames(1);
    // One click does both: it runs the callback once and closes the dialog.
    client.click(dialog.Btn_Claim);
    EXPECT_EQ(claimed, 1);
    EXPECT_FALSE(dialog.isActive());
}

TEST(ModeWidgets, ShowWhoWaitsInARoom) {
    const SampleData data;
    TestClient client;
    auto& slot = *Templates::make<DungeonWaitingSlot>("", client.canvas());
    auto member = std::make_shared<AvatarGuildSchema>();
    member->teamId = 77;
    member->teamName = "Mira";
    uint64_t banned = 0;
    slot.enter(ContentType::Battle_BossDungeon, member, nullptr, [&](uint64_t id) { banned = id; });
    // The second argument is the team of the room's master. Here it is 5 and the member is 77, so
    // he can be removed, and the callback receives his id.
    slot.Refresh(true, 5);
    client.frames(1);
    EXPECT_EQ(slot.tmp_name->text, "Mira");
    client.click(slot.Btn_Ban);
    EXPECT_EQ(banned, 77u);
    slot.Refresh(true, 77);
    EXPECT_FALSE(slot.Btn_Ban->object()->activeSelf()) << "nobody removes the master";
    // Leaving clears the team id as well as the picture, so the slot no longer counts as taken.
    slot.leave();
    EXPECT_TRUE(slot.teamId() == 0 && slot.empty->activeSelf() && !slot.descRoot->activeSelf());
}

TEST(ModeWidgets, KnowTheModesOfRooms) {
    const TestTexts texts;
    EXPECT_EQ(BattleTypeTabData::GetContentTypeText(ContentType::Battle_Moba), "Team arena");
    // A content that has no tab here gives an empty text.
    EXPECT_EQ(BattleTypeTabData::GetContentTypeText(ContentType::Battle_InfTower), "");
    // The tab on the left is a new object made from the first entry, so isSame cannot go by the
    // address.
    EXPECT_TRUE(BattleTypeTabData(BattleTypeTabData::Datas[0]).isSame(BattleTypeTabData::Datas[0]));
}

} // namespace
} // namespace game
