/*
 * Covers the attendance calendar: finding the reward of a day, turning a reward step into a mail
 * reward, checking a calendar for errors, and carrying it through JSON and the record bytes. Most
 * tests build steps with stepOf and then change the one thing they are about. The error check also
 * looks up items, pets and vehicles, so that test loads the sample data first.
 */
#include "data/events/AttendanceTable.h"

#include <gmock/gmock.h>

#include "core/json/JsonSerialize.h"
#include "data/events/EventDataInfo.h"
#include "data/items/ItemTable.h"
#include "records/mail/MailRewardItem.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Type = AttendanceRewardStep::Type;

// The defaults describe a valid first day, so a test has to name only what differs.
AttendanceRewardStep stepOf(Type type, int32_t pos = 0, int32_t count = 1) {
    AttendanceRewardStep step;
    step.type = type;
    step.pos = pos;
    step.count = count;
    return step;
}

TEST(AttendanceData, CountsItsDaysFromOne) {
    AttendanceData calendar;
    // Positions run from 0 to 6 while days run from 1 to 7, so day 1 is the step with pos 0.
    for (int32_t pos = 0; pos < 7; ++pos) calendar.rewardSteps.push_back(stepOf(Type::Gold, pos));
    EXPECT_EQ(calendar.GetDayInfo(1), &calendar.rewardSteps.front());
    EXPECT_EQ(calendar.GetDayInfo(7), &calendar.rewardSteps.back());
    // INT32_MIN is there because day - 1 would overflow; the range has to be checked before
    // subtracting.
    for (const int32_t day : {0, 8, INT32_MIN}) EXPECT_EQ(calendar.GetDayInfo(day), nullptr) << day;
}

TEST(AttendanceRewardStep, BecomesTheRewardOfAMail) {
    // The step carries an item, a pet and a vehicle at once, so the type alone decides which id
    // reaches the mail. Currencies ignore them all and use a fixed number under the kind "point".
    // These numbers are not consecutive: WarpPoint is 5 and SkyLight 7.
    AttendanceRewardStep step;
    step.itemType = ItemType{51};
    step.petId = "Owl";
    step.vehicleId = "Pony";
    const std::tuple<Type, std::string, std::string> cases[] = {
        {Type::Item, "item", "51"},      {Type::Material, "material", "51"},
        {Type::Pet, "pet", "Owl"},       {Type::Vehicle, "vehicle", "Pony"},
        {Type::Gold, "point", "1"},      {Type::Crystal, "point", "2"},
        {Type::Mileage, "point", "3"},   {Type::Topaz, "point", "4"},
        {Type::WarpPoint, "point", "5"}, {Type::SkyLight, "point", "7"},
        {Type::None, "None", "None"}};
    for (const auto& [type, kind, id] : cases) {
        step.type = type;
        const auto mail = step.ConvertMailRewardItem();
        EXPECT_EQ(mail->type, kind);
        EXPECT_EQ(mail->id, id) << kind;
    }
}

TEST(AttendanceRewardStep, TellsTheOptionsOfAnItemThatHasSome) {
    AttendanceRewardStep step = stepOf(Type::Item, 4, 5000);
    step.option0 = 11;
    step.option1 = 12;
    step.period = 30;
    step.isEvent = true;
    const auto optionsOf = [](const MailRewardItem& mail) {
        return std::vector<Text>{mail.optionSlotNum, mail.option0, mail.option1, mail.option2, mail.option3};
    };
    // Options are set, but optionSlotNum is not, so the mail gets empty texts for all of them
    // rather than zeros.
    EXPECT_THAT(optionsOf(*step.ConvertMailRewardItem()), ElementsAre("", "", "", "", ""));

    // With two slots the mail says "1", one less than the step. The options that were not set are
    // now written as "0", not left empty.
    step.optionSlotNum = 2;
    EventDataInfo event;
    event.SetReward(std::vector{stepOf(Type::Pet)});
    // The second call replaces the rewards of the first: one reward remains, and it is the one
    // with pos 4, not the pet.
    event.SetReward(std::vector{step});
    ASSERT_EQ(event.rewards.size(), 1);
    EXPECT_EQ(event.rewards[0]->pos, 4);
    // Refers into the event's own reward, so it holds only as long as the event keeps that reward.
    const MailRewardItem& mail = *event.rewards[0]->rewardItem;
    EXPECT_THAT(optionsOf(mail), ElementsAre("1", "11", "12", "0", "0"));
    EXPECT_EQ(mail.count, "5000");
    EXPECT_EQ(mail.period, 30);
    EXPECT_TRUE(mail.isevent);
}

TEST(AttendanceData, ReportsWhatIsWrongWithItsDays) {
    const SampleData data;
    const ItemType sword{1};
    const ItemType potion{47};
    // Makes a function that sets one member of a step to a value. Both are captured by copy, since
    // the function is stored in the table and runs after this call has returned.
    const auto change = [](auto member, auto value) {
        return [=](AttendanceRewardStep& step) { step.*member = value; };
    };
    using Step = AttendanceRewardStep;
    // Each case alters the second of two days, whose pos must be 1 to match its index; setting 2
    // gives the first error. For type None the change sets the count to the 1 it already has, so
    // the type is the only fault. Items and materials exclude each other: type 47 fails as an item
    // but passes as a material, and type 1 the other way round.
    const struct {
        Type type;
        std::function<void(Step&)> change;
        std::string error; // none for a good day
    } cases[] = {
        {Type::Gold, change(&Step::pos, 2), "Reward Pos false"},
        {Type::Gold, change(&Step::count, 0), "Count Value false"},
        {Type::None, change(&Step::count, 1), "Reward Type None"},
        {Type::Item, change(&Step::itemType, ItemType::None), "ItemType None"},
        {Type::Item, change(&Step::itemType, potion), "is not Item Type"},
        {Type::Item, change(&Step::itemType, ItemType{999999}), "is not Item Type"},
        {Type::Item, change(&Step::itemType, sword), ""},
        {Type::Material, change(&Step::itemType, sword), "is not Material Type"},
        {Type::Material, change(&Step::itemType, ItemType{999999}), "is not Material Type"},
        {Type::Material, change(&Step::itemType, potion), ""},
        {Type::Pet, change(&Step::petId, "Cat"), "is not Pet Id"},
        {Type::Pet, change(&Step::petId, "Owl"), ""},
        {Type::Vehicle, change(&Step::vehicleId, "Boat"), "is not Vehicle Id"},
        {Type::Vehicle, change(&Step::vehicleId, "Pony"), ""},
    };
    for (const auto& c : cases) {
        AttendanceData calendar;
        calendar.id = 14;
        calendar.rewardSteps = {stepOf(Type::Gold), stepOf(c.type, 1)};
        c.change(calendar.rewardSteps[1]);
        // Captures the log only around the check, so the lines counted below come from checkError.
        const LogCapture log;
        EXPECT_EQ(calendar.checkError(), c.error.empty()) << c.error;
        if (c.error.empty()) {
            EXPECT_THAT(log.lines(), IsEmpty());
        } else {
            // A bad day must log exactly one line, with the calendar's id, 14, and the index of
            // the day. The [1] shows that the good Gold day before it was not blamed.
            EXPECT_THAT(log.lines(), ElementsAre(HasSubstr("Event ValueType: 14\n[1] " + c.error + "\n")));
        }
    }
}

TEST(AttendanceData, ComesFromJsonAndTravelsWhole) {
    // The numbers from pos to option3 are 1 to 11, each different, so two members swapped in the
    // JSON or in the bytes would show up in the final comparison.
    const std::string json =
        R"({"id":7,"bgImgPath":"a","rewardSteps":[{"pos":1,"isSpecial":true,"isEvent":true,"type":"Pet",)"
        R"("itemType":2,"petId":"b","vehicleId":"c","count":3,"period":4,"strengthen":5,"tier":6,)"
        R"("optionSlotNum":7,"option0":8,"option1":9,"option2":10,"option3":11}]})";
    const auto calendar = JsonSerialize::deserializeFromJson<AttendanceData>(json);
    ASSERT_NE(calendar, nullptr);
    const auto sent = roundTrip(*calendar);
    const AttendanceRewardStep& step = sent->rewardSteps.at(0);
    EXPECT_EQ(sent->bgImgPath, "a");
    EXPECT_EQ(step.type, Type::Pet);
    EXPECT_EQ(step.vehicleId, "c");
    EXPECT_THAT(
        (std::vector{step.pos, static_cast<int32_t>(step.itemType), step.count, step.period, step.strengthen,
                     step.tier, step.optionSlotNum, step.option0, step.option1, step.option2, step.option3}),
        ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11));
}

} // namespace
} // namespace game
