/*
 * Checks the chances that the store and the bag show for a reward against the rules by which the
 * server draws it. The fixture writes reward rows of its own into the loaded tables, has the list
 * built from them and turns it into one line of text to compare. One test draws thousands of
 * rewards with the server's code and compares how often each came. The others open the window from
 * a store entry, a summon or a box and read its rows.
 */
#include "client/store/chances/StoreProbabilityWindow.h"

#include "client/inventory/details/ItemDetailWindow.h"
#include "client/skills/pets/PetSummonWindow.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/random/MersenneTwister.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

class StoreProbability : public PlayedBag {
protected:
    // The groups are set to known members, so that the expected shares, such as one half for each
    // of two pets, do not hang on the sample data.
    StoreProbability() {
        setGroup(Data::PetTable(), "starter", {"Owl", "Fox"});
        setGroup(Data::VehicleTable(), "horses", {"Pony", "Horse", "Charger"});
    }
    // With these members, whatever else the sample game has.
    template <class Table>
    static void setGroup(const Table* table, const std::string& group,
                         std::initializer_list<const char*> members) {
        for (const auto* const row : table->GetAll()) {
            auto& groups = changeable(*row).groups.edit();
            // The group is taken off every row first, so a member that had it already does not get
            // it twice.
            std::erase(groups, group);
            if (std::ranges::find(members, row->id) != members.end()) groups.push_back(group);
        }
        // The table was loaded with the old groups, so its step after loading runs again for the
        // new ones.
        changeable(*table).OnPostLoadData(false);
    }
    static RewardTable& rewards() { return changeable(Data::LoadedTable<RewardTable>()); }
    // An entry is its kind, what it names and its chance. Those of the item "Foreign" are for another race.
    struct Entry {
        RewardItem::Type type;
        const char* name;
        float prob;
    };
    // Returns the row as the table holds it, since the pointer made here has been moved away.
    static const RewardData& add(const char* id, RewardPickType pickType, std::vector<Entry> entries) {
        auto row = std::make_unique<RewardData>();
        row->id = id;
        fill(*row, pickType, std::move(entries));
        rewards().Add(std::move(row));
        return *rewards().Get(id);
    }
    // Replaces what the sample game gives there.
    static void set(const char* id, RewardPickType pickType, std::vector<Entry> entries) {
        // The row must exist already, as the result of the lookup is used unchecked. New rows go
        // through add.
        fill(changeable(*rewards().Get(id)), pickType, std::move(entries));
    }
    static void fill(RewardData& filled, RewardPickType pickType, std::vector<Entry> entries) {
        RewardData* const row = &filled;
        row->items.clear();
        row->pickType = pickType;
        for (const Entry& each : entries) {
            RewardItem& item = row->items.emplace_back();
            item.type = each.type;
            item.prob = each.prob;
            // One piece at a time, so an entry differs from another only by what it is and by its
            // chance.
            item.min = item.max = 1;
            if (each.type == RewardItem::Type::Item) {
                const bool isForeign = std::string_view(each.name) == "Foreign";
                item.itemType = itemType(isForeign ? "HerbTea" : each.name);
                // The same tea, but for dark wizards only, so it never comes to the hero of these
                // tests.
                if (isForeign) item.raceTypes = {RaceType("DarkWizard")};
            } else {
                // For pets and vehicles this is the name of a group, for a reward the id of
                // another row.
                item.group = each.name;
            }
        }
    }
    // "Owl 0.8, Fox 0.2"
    static std::string say(const ProbElems& elems) {
        std::string all;
        for (const auto& each : elems) {
            all += (all.empty() ? "" : ", ") + GUIHelper::RemoveTagOfText(each->GetTitle()) + " " +
                   toText(each->GetProb());
        }
        return all;
    }
    // Goes by way of a store entry that has nothing but this reward, so the lookup by id is tested
    // along with the chances. A row must therefore be in the table before it is asked for.
    static std::string sold(const RewardData& reward) {
        StoreData entry;
        entry.rewardId1 = reward.id;
        return say(RewardProbListBuilder::Build(entry));
    }
    // What the open list shows: "Owl 80.000%|Fox 20.000%|"
    static std::string shown(const StoreProbabilityListPanel& panel) {
        std::string rows;
        for (const SceneObject* const each : panel.grid->Objs()) {
            // The grid also holds objects that are switched off; their texts are not on the
            // screen.
            if (!each->activeSelf()) continue;
            const auto& row = *each->get<StoreProbabilityListItem>();
            rows += GUIHelper::RemoveTagOfText(row.tmp_name->text) + " " + row.tmp_probility->text + "|";
        }
        return rows;
    }
    static StoreProbabilityWindow& window() { return *WindowManager::get<StoreProbabilityWindow>(false); }
};

TEST_F(StoreProbability, FollowsTheRulesOfTheDraw) {
    using enum RewardItem::Type;
    using enum RewardPickType;
    // Both rows are only reached through the cases below that name them. A nested chance is
    // multiplied: 0.25 for the row times 0.5 for the potion gives 0.125.
    add("inner", EachProb, {{Item, "HealingPotion", 0.5f}});
    add("weights", Undefined, {{Item, "HealingPotion", 3}, {Item, "WolfPelt", 1}});
    // The pick type decides how a number is read. As weights 10 and 30 become 0.25 and 0.75, while
    // under EachProb 0.05 and 1 stand as they are. What is for another race still counts in the
    // sum of an Undefined row, so the tea has 0.5, but not in that of PickEach, where it has 1.
    // Weights of 3 and 1 read as chances of their own are both held at 1. A sum of 0 gives 0 and
    // not a division by zero, and an unknown row gives an empty list.
    const std::tuple<RewardPickType, std::vector<Entry>, const char*> cases[] = {
        {PickEach, {{Item, "HerbTea", 10}, {Item, "WolfPelt", 30}}, "Herb tea 0.25, Wolf pelt 0.75"},
        {PickOneForAll, {{Item, "HerbTea", 4}, {Item, "WolfPelt", 1}}, "Herb tea 0.8, Wolf pelt 0.2"},
        {EachProb, {{Item, "HerbTea", 0.05f}, {Item, "WolfPelt", 1}}, "Herb tea 0.05, Wolf pelt 1"},
        {Undefined, {{Item, "HerbTea", 1}, {Item, "Foreign", 1}}, "Herb tea 0.5"},
        {PickEach, {{Item, "HerbTea", 1}, {Item, "Foreign", 1}}, "Herb tea 1"},
        {EachProb, {{PetGroup, "starter", 1}}, "Owl 0.5, Fox 0.5"},
        {EachProb, {{Reward, "inner", 0.25f}, {Item, "HerbTea", 1}}, "Healing potion 0.125, Herb tea 1"},
        // Behind one for all draws a row is drawn by weight, too, behind others each by its own chance.
        {PickOneForAll, {{Reward, "weights", 1}}, "Healing potion 0.75, Wolf pelt 0.25"},
        {PickEach, {{Reward, "weights", 1}}, "Healing potion 1, Wolf pelt 1"},
        // Nothing of a row without any chance is certain.
        {EachProb, {{VehicleGroup, "horses", 0}}, "Pony 0, Horse 0, Charger 0"},
        {PickEach, {{Item, "HerbTea", 0}, {Item, "WolfPelt", 0}}, "Herb tea 0, Wolf pelt 0"},
        {PickEach, {{Reward, "nowhere", 1}}, ""}};
    int number = 0;
    for (const auto& [pickType, entries, expected] : cases) {
        // Each case gets a row with an id of its own, and the same number tells which case failed.
        EXPECT_EQ(sold(add(toText(++number).c_str(), pickType, entries)), expected) << number;
    }
}

TEST_F(StoreProbability, NamesAllThatTheStoreSells) {
    // A title may come from the texts of an item, a pet or a group, so an entry of the store
    // without such a text shows up here.
    for (const StoreData* const entry : Data::StoreTable()->GetAll()) {
        for (const auto& each : RewardProbListBuilder::Build(*entry))
            EXPECT_NE(each->GetTitle(), "") << entry->id;
    }
}

// Thousands of draws come out as the list says.
TEST_F(StoreProbability, TellsWhatTheServerDraws) {
    constexpr int32_t draws = 20'000;
    // The fixed seed makes each run draw the same, so the test cannot fail by chance now and then.
    MersenneTwister random(7);
    for (const char* id : {"Pet_Summon", "Vehicle_Summon", "Pet_SearchFine", "Box_Hunter"}) {
        const RewardData& row = *rewards().Get(id);
        std::map<std::string, int32_t> came;
        for (int32_t i = 0; i < draws; ++i) {
            const auto reward = RewardInfoCreator::createRewardInfo(
                random, player.theirs(), -1, RewardInfoCreator::BonusInfo::Null, &row, 0);
            // Counted under the names that the list uses for its titles, which is how the two are
            // matched below. A thing counts once for each time it comes, whatever its amount.
            for (const auto& each : reward->pets) ++came[PetDescTool::buildName(each->type)];
            for (const auto& each : reward->vehicles) ++came[VehicleDescTool::buildName(each->type)];
            for (const auto& each : reward->items) ++came[ItemDescTool::BuildName(each->type, true)];
            for (const auto& each : reward->materials) ++came[ItemDescTool::BuildName(each->type(), true)];
        }
        std::size_t things = 0;
        for (const auto& each : RewardProbListBuilder::Build(row)) {
            const auto found = came.find(each->GetTitle());
            if (found == came.end()) continue; // points
            ++things;
            // For a chance of one half, 20,000 draws stray by about 0.0035, so 0.015 leaves more
            // than four times that.
            EXPECT_NEAR(each->GetProb(), static_cast<float>(found->second) / draws, 0.015f)
                << id << " " << each->GetTitle();
        }
        // Anything drawn that the list does not name would make the right side larger.
        EXPECT_EQ(things, came.size()) << id;
    }
}

// The window is drawn anew with each thing that the hero finds.
TEST_F(StoreProbability, StaysWhereThePlayerReads) {
    set("Box_Travel", RewardPickType::EachProb,
        std::vector<Entry>(40, {RewardItem::Type::Item, "HerbTea", 1}));
    // The forty entries set above make the list long enough to scroll.
    const StoreData& kit = *Data::LoadedTable<StoreTable>().Get("TravelKit");
    SmartGrid& list = *StoreProbabilityWindow::ShowEntry(kit)->selectedPanel->grid;
    client.frames(3);
    const Vector2 top = list.GetScrollPos();
    list.setPos(20);
    const Vector2 read = list.GetScrollPos();
    // If the list had not moved, the comparisons below would prove nothing.
    ASSERT_NE(read, top);
    // Drawing the same entry anew must keep the place, while showing it again, as further down,
    // begins at the top even though the entry is the same.
    WindowManager::Invalidate();
    client.frames(2);
    EXPECT_EQ(list.GetScrollPos(), read);
    StoreProbabilityWindow::ShowEntry(kit);
    client.frames(2);
    EXPECT_EQ(list.GetScrollPos(), top);
}

TEST_F(StoreProbability, IsReadBeforeASummon) {
    set("Pet_Summon", RewardPickType::PickEach,
        {{RewardItem::Type::Item, "PetCookie", 4}, {RewardItem::Type::Item, "PetRoast", 1}});
    giveStack("SilverBell", 3);
    auto* const summons = WindowManager::open<PetSummonWindow>();
    client.frames(2);
    click(summons->grid->Objs()[0]->get<PetSummonBtn>()->Btn_Chances);
    // Weights of 4 and 1 make 4 of 5 and 1 of 5.
    EXPECT_EQ(shown(*window().selectedPanel), "Cookie 80.000%|Roast 20.000%|");
}

TEST_F(StoreProbability, IsReadOfABoxInTheBag) {
    using enum RewardItem::Type;
    set("Box_Starter", RewardPickType::EachProb,
        {{Item, "HerbTea", 0.25f}, {PetGroup, "starter", 1}, {VehicleGroup, "horses", 1}});
    auto* const details = WindowManager::open<ItemDetailWindow>(
        false, std::shared_ptr<IBelongItem>(giveStack("StarterBox", 1)));
    client.frames(2);
    click(details->Btn_ShowChances);
    StoreProbabilityWindow& chances = window();
    // A group stays one row here instead of being split into its members. A certain thing is told
    // as 100% without decimals, and the gold is none of the three entries set above.
    EXPECT_EQ(shown(*chances.selectedPanel),
              "Gold x100 100%|Herb tea 25.000%|A pet for the journey 100%| 100%|")
        << "horses have no description";
    // Counted from 0, this is the row of the pets, after the gold and the tea. A tap on it opens a
    // second list with the members of the group.
    click(chances.selectedPanel->grid->Objs()[2]->get<StoreProbabilityListItem>());
    ASSERT_EQ(chances.GetSubPannelCount(), 1);
    // The second list is the last child of the window, as it was added last.
    auto* const group = chances.object()->children().back()->get<StoreProbabilityListPanel>();
    EXPECT_EQ(shown(*group), "Owl 50.000%|Fox 50.000%|");
    // Closing the inner list must not take the window with it.
    group->OnCloseClicked();
    EXPECT_EQ(chances.GetSubPannelCount(), 0);
    EXPECT_TRUE(chances.isActive());
}

} // namespace
} // namespace game
