/*
 * Checks how the reward text of a mail becomes things for a character. The type of the mail
 * decides how the text is read: as a whole reward in JSON, as the id of a store entry, or as one
 * element or a list of them, converted one by one. ParseReward keeps its first successful result
 * with the mail, so a fresh reading needs a new mail. Tables come from a registry where a test
 * needs them, and what cannot be read gives null or is left out.
 */
#include "records/mail/MailSchema.h"

#include <gmock/gmock.h>

#include "core/generic/Exception.h"
#include "core/json/JsonSerialize.h"
#include "data/items/ItemTable.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreTable.h"
#include "records/mail/MailRewardItem.h"
#include "records/quests/QuestScrollSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoUtil.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

constexpr uint64_t owner = 5;

MailSchema mailOf(MailType type, Text reward) {
    MailSchema mail(1, owner);
    mail.type = static_cast<int32_t>(type);
    mail.title = "gems";
    mail.reward = std::move(reward);
    return mail;
}

// Takes the mail by value, so the reward is kept in the copy and does not carry over to another
// call.
std::shared_ptr<RewardInfo> rewardOf(MailSchema mail) {
    return mail.ParseReward(TeamInfo());
}

TEST(MailSchema, TakesCrystalsOutOfARewardsPoints) {
    // Puts the amount into the text so that the same reward can be read with a positive and a
    // negative number. The reader accepts single quotes too.
    const auto rewardWith = [](const std::string& crystals) {
        const std::string vals = "[{'type':'Gold','point':7},{'type':'Crystal','point':" + crystals + "}]";
        return rewardOf(mailOf(MailType::QuestReward, "{'points':{'vals':" + vals + "}}"));
    };
    const auto reward = rewardWith("50");
    // The 50 crystals have left the points and stand as a purchase under the title of the mail;
    // the gold stays.
    EXPECT_THAT(reward->points->vals.get(), ElementsAre(PointElem(RewardType::Gold, 7)));
    ASSERT_THAT(reward->cashPurchaseds.get(), SizeIs(1));
    EXPECT_EQ(reward->cashPurchaseds[0].platform, Platform::Character);
    EXPECT_EQ(reward->cashPurchaseds[0].crystal, 50);
    EXPECT_EQ(reward->cashPurchaseds[0].storeId, "gems");

    EXPECT_THAT(rewardWith("-50")->cashPurchaseds.get(), IsEmpty());
    // A negative amount is no purchase, so it remains among the points.
    EXPECT_EQ(rewardWith("-50")->points->Get(RewardType::Crystal), -50);
}

TEST(MailSchema, ReadsItsRewardOnceItHasOne) {
    const LogCapture log;
    MailSchema mail = mailOf(MailType::Gift, "{'points':");
    // A failed reading gives null and logs the text. It is not kept, which lets the same mail be
    // read again below.
    EXPECT_EQ(mail.ParseReward(TeamInfo()), nullptr);
    EXPECT_THAT(log.lines(), Contains(HasSubstr("{'points':")));
    mail.reward = "{}";
    const auto reward = mail.ParseReward(TeamInfo());
    ASSERT_TRUE(reward);
    // The text is gone, but the result was kept, so the very same object comes back.
    mail.reward = "";
    EXPECT_EQ(mail.ParseReward(TeamInfo()), reward);
    EXPECT_EQ(rewardOf(mailOf(MailType::Gift, {})), nullptr);
}

TEST(MailSchema, HoldsTheThingsOfARewardWithAllThatTheyAre) {
    const auto reward = rewardOf(mailOf(MailType::EventDataReward, R"({
        "items":[{"type":70,"tier":3}], "materials":[{"subId":80,"num":7}], "questScroll":[{"subId":90,"num":2}],
        "pets":[{"type":"fox","level":4}], "vehicles":[{"type":"horse","fatigue":0.5}]})"));
    ASSERT_TRUE(reward);
    EXPECT_EQ(reward->items[0]->tier, 3);
    EXPECT_EQ(reward->materials[0]->num, 7);
    EXPECT_EQ(reward->questScroll[0]->subId, 90);
    EXPECT_EQ(reward->questScroll[0]->num, 2);
    EXPECT_EQ(reward->pets[0]->level, 4);
    EXPECT_EQ(reward->vehicles[0]->fatigue, 0.5f);
}

TEST(MailSchema, LeavesOutWhatIsNullInADamagedText) {
    const auto reward =
        rewardOf(mailOf(MailType::QuestReward, R"({"items":[null,{"type":7}],"materials":[null],
        "questScroll":[null],"vehicles":[null],"pets":[null],"contentOpen":{"eventSchemas":[null]}})"));
    // The null in front is dropped, which moves the item to index 0.
    ASSERT_THAT(reward->items.get(), SizeIs(1));
    EXPECT_EQ(reward->items[0]->type, 7);
    // Apart from the items the reward has to count as empty, so a null left in one of the other
    // lists would show.
    EXPECT_TRUE(RewardInfoUtil::IsEmpty(reward.get(), RewardFlag::All - RewardFlag::Items));
}

TEST(MailSchema, SellsAStoreEntryForALevel) {
    TestRegistry registry;
    MailSchema mail = mailOf(MailType::StageUp, "level10");
    EXPECT_EQ(mail.ParseReward(TeamInfo()), nullptr);
    StoreData& entry = addRow(registry.addTable<StoreTable>(), "level10");
    // The row exists now but has no price, which still gives null. Neither failure is kept, so the
    // same mail succeeds once the price is set.
    EXPECT_EQ(mail.ParseReward(TeamInfo()), nullptr);

    entry.pointType = RewardType::Crystal;
    entry.pointCount = 30;
    const auto reward = mail.ParseReward(TeamInfo());
    ASSERT_TRUE(reward);
    ASSERT_THAT(reward->cashPurchaseds.get(), SizeIs(1));
    // A store entry books its crystals on Exe under its own id, unlike the quest reward above with
    // Character and the title.
    EXPECT_EQ(reward->cashPurchaseds[0].platform, Platform::Exe);
    EXPECT_EQ(reward->cashPurchaseds[0].storeId, "level10");

    entry.category = StoreCategory::Item;
    entry.itemType = ItemType{70};
    entry.count1 = 2;
    addRow(registry.addTable<ItemTable>(), ItemType{70});
    // Needs a new mail, because the first one keeps the reward it has read. A count1 of 2 gives
    // two items.
    EXPECT_THAT(rewardOf(mailOf(MailType::StageUp, "level10"))->items.get(), SizeIs(2));
}

TEST(MailSchema, ReadsElementsOneByOneOrInAList) {
    const Text one = R"({"type":"item","id":"70","period":3,"isevent":true,"count":2})";
    // A single object and a list of one have to read alike.
    for (const std::string& text : {*one, "[" + *one + "]"}) {
        const auto elements = mailOf(MailType::OperationTool, text).ParseMailReward();
        ASSERT_THAT(elements, SizeIs(1));
        EXPECT_EQ(elements[0].type, "item");
        EXPECT_EQ(elements[0].period, 3);
        EXPECT_TRUE(elements[0].isevent);
        EXPECT_EQ(elements[0].getItemCount(), 2);
    }
    const LogCapture log;
    // Broken JSON, a bare word and a list without elements give no reward.
    for (const char* const text : {"[{]", "gold", "[]"}) {
        EXPECT_EQ(rewardOf(mailOf(MailType::OperationTool, text)), nullptr) << text;
    }
}

TEST(MailSchema, MakesItsElementsIntoThingsOfTheCharacter) {
    // Fixes the day from which the periods below are counted.
    const TestClock clock(TestClock::utc(2024, 3, 15));
    // Numbers arrive as text here. The last two elements, message and mail, add nothing to the
    // lists checked below.
    const auto reward = rewardOf(mailOf(MailType::OperationTool, R"([
        {"type":"costume","id":"70","strengthen":"12","tier":"3","option1":"101","optionSlotNum":"259","period":2,
         "isevent":true},
        {"type":"equip","id":"71","strengthen":"much"},
        {"type":"material","id":"80","count":"7"},
        {"type":"pet","id":"fox","period":36500},
        {"type":"vehicle","id":"horse"},
        {"type":"message"}, {"type":"mail"}])"));
    ASSERT_TRUE(reward);

    ASSERT_THAT(reward->items.get(), SizeIs(2));
    const ItemSchema &costume = *reward->items[0], &sword = *reward->items[1];
    EXPECT_EQ(costume.teamId, owner);
    EXPECT_NE(costume.Id, sword.Id);
    EXPECT_EQ(costume.type, 70);
    EXPECT_EQ(costume.strengthen, 12);
    EXPECT_EQ(costume.tier, 3);
    EXPECT_EQ(costume.option1, 101);
    // 259 is 256 + 3.
    EXPECT_EQ(costume.optionSlotGrade, 3); // the low byte
    EXPECT_EQ(costume.flag, 100);
    // 15 March plus a period of 2 days.
    EXPECT_EQ(costume.periodEndTime, TimeUtil::ToUSec(TestClock::utc(2024, 3, 17)));
    // The text "much" is no number and counts as 0 without stopping the conversion.
    EXPECT_EQ(sword.strengthen, 0);
    EXPECT_EQ(sword.flag, 0);
    // Without a period the end time stays 0.
    EXPECT_EQ(sword.periodEndTime, 0u);

    ASSERT_THAT(reward->materials.get(), SizeIs(1));
    EXPECT_EQ(reward->materials[0]->teamId, owner);
    EXPECT_EQ(reward->materials[0]->type(), 80);
    EXPECT_EQ(reward->materials[0]->num, 7);
    ASSERT_THAT(reward->pets.get(), SizeIs(1));
    EXPECT_EQ(reward->pets[0]->type, "fox");
    // 36500 days reach past 32 bits of seconds: 1710460800 + 3153600000 = 4864060800. Wrapped
    // round, that would be a time in 1988, so the end is held at the largest value.
    EXPECT_EQ(reward->pets[0]->periodEndTime, 0xFFFFFFFF) << "not in the past";
    ASSERT_THAT(reward->vehicles.get(), SizeIs(1));
    EXPECT_EQ(reward->vehicles[0]->type, "horse");
}

MailRewardItem elementOf(std::string_view type, Text id, Text count = {}) {
    MailRewardItem element;
    element.type = type;
    element.id = std::move(id);
    element.count = std::move(count);
    return element;
}

TEST(MailSchema, GivesPoints) {
    const LogCapture log;
    RewardInfo reward;
    for (const char* const id : {"1", "0", "4"}) { // gold, experience, topaz
        // The id selects the kind of point and serves as the count as well, so experience comes
        // with 0 and adds no entry.
        MailSchema().DoConvertToRewardInfo(elementOf("point", id, id), owner, reward);
    }
    EXPECT_THAT(reward.points->vals.get(),
                ElementsAre(PointElem(RewardType::Gold, 1), PointElem(RewardType::Topaz, 4)));

    MailRewardItem crystals = elementOf("point", "2", "30");
    crystals.title = "gems";
    // Emptied so that the check below can tell whether the conversion makes the points again.
    reward.points.reset();
    mailOf(MailType::ThaiDelivery, {}).DoConvertToRewardInfo(crystals, owner, reward);
    EXPECT_TRUE(reward.points.present()) << "crystals have another place";
    // The type of this mail leads to Exe, while the static conversion below works without a mail
    // and gives Character.
    EXPECT_EQ(reward.cashPurchaseds[0].platform, Platform::Exe);
    EXPECT_EQ(reward.cashPurchaseds[0].crystal, 30);
    EXPECT_EQ(reward.cashPurchaseds[0].storeId, "gems");
    EXPECT_EQ(MailSchema::exConvertToRewardInfo(crystals, owner)->cashPurchaseds[0].platform,
              Platform::Character);
}

TEST(MailSchema, DrawsFromARewardRowAndSkipsWhatItDoesNotKnow) {
    TestRegistry registry;
    RewardData& box = addRow(registry.addTable<RewardTable>(), "box");
    // Equal bounds and a prob of 1 take the chance out of the draw, so one draw gives 5 gold and 2
    // items.
    box.points = {{.type = RewardType::Gold, .min = 5, .max = 5}};
    box.items = {{.type = RewardItem::Type::Item, .itemType = ItemType{70}, .min = 2, .max = 2, .prob = 1}};
    addRow(registry.addTable<ItemTable>(), ItemType{70});
    const LogCapture log;
    const auto reward = MailSchema().convertToRewardInfo(
        {elementOf("reward", "box", "3"), elementOf("Point", "1", "9"), elementOf("reward", "box", "many"),
         elementOf("reward", "bag", "3")},
        owner);
    // Three draws give 3 * 5 gold and 3 * 2 items. The other elements add nothing: "Point" differs
    // in case, "many" is no number, and there is no row called bag.
    EXPECT_EQ(reward->points->Gold(), 15);
    EXPECT_THAT(reward->items.get(), SizeIs(6));
    // Of the three skipped elements, the one of unknown type alone is logged.
    EXPECT_THAT(log.lines(), ElementsAre(HasSubstr("invalid mail reward type 5 Point 1")));

    box.SetContentLock(LockedValue::Lock);
    // A locked row gives nothing, but the reward still has a points object to ask.
    EXPECT_EQ(MailSchema::exConvertToRewardInfo(elementOf("reward", "box", "3"), owner)->points->Gold(), 0);
}

TEST(MailRewardItem, NamesTheItemTypeThatStandsForIt) {
    const struct {
        const char* type;
        const char* id;
        int32_t itemType;
    } cases[] = {{"equip", "70", 70}, {"material", "", 0}, {"pet", "fox", 0},  {"point", "", 0},
                 {"point", "1", -1},  {"point", "2", -2},  {"point", "3", -6}, {"point", "4", -3},
                 {"point", "5", -4},  {"point", "6", 0},   {"point", "7", -5}, {"point", "8", 0}};
    for (const auto& [type, id, itemType] : cases) {
        // Points map to item types below zero that do not follow the order of the ids: 3 gives -6
        // and 4 gives -3. The ids 6 and 8 have none and give 0, as do an empty id and a pet.
        EXPECT_EQ(elementOf(type, id).getItemType(), ItemType{itemType}) << type << " " << id;
    }
    EXPECT_THROW(elementOf("item", "sword").getItemType(), FormatException);
    EXPECT_THROW(elementOf("point", "gold").getRewardType(), FormatException);
    EXPECT_EQ(elementOf("point", "5").getRewardType(), RewardType::WarpPoint);
    // An item is no point, so its id is not read as a number here and does not throw as it does
    // above.
    EXPECT_EQ(elementOf("item", "sword").getRewardType(), RewardType::None);
}

TEST(MailSchema, ExpiresAfterItsTime) {
    MailSchema mail;
    // No expiry time has been set, so the mail does not run out.
    EXPECT_FALSE(mail.IsExpired(900));
    mail.expireSec = 900;
    // The second of expiry itself is still in time.
    EXPECT_FALSE(mail.IsExpired(900));
    EXPECT_TRUE(mail.IsExpired(901));
}

} // namespace
} // namespace game
