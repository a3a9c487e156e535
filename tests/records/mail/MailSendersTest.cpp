/*
 * Gives each kind of mail sender its data, lets it fill in an empty mail and compares the result,
 * then checks how long the mails of events last. A sender has its mailType and logType from
 * construction on; title, msg, chestid, questId and expireSec reach the mail only through
 * fiilUpMail. The expiry counts from the current time, so the second test fixes the clock before
 * it fills anything in.
 */
#include "records/mail/MailSenders.h"

#include <gtest/gtest.h>

#include "data/events/EventDataInfo.h"
#include "records/mail/MailSchema.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

TEST(MailSenders, FillInWhatTheMailsOfTheirContentSay) {
    EventDataInfo event;
    event.eventId = 77;
    event.eventType = EventDataType::Achievement;
    event.startTime = 1000;
    event.title = "Fair";
    event.message = "Come!";
    // The senders are held by value as IMailSender, so what they fill in has to survive the
    // conversion to that type. The two StoreMailSender rows differ only in their third argument: 6
    // beside a first argument of 5 gives type 71, an equal 5 gives 72.
    const struct {
        IMailSender sender;
        int32_t type;
        const char* log;
        const char* title;
        const char* msg;
        const char* chestid;
    } cases[] = {
        {CastleBattleParticipantRewardMailSender("keep", 3), 102, "keep.3", "3", "keep", ""},
        {BatteRewardMailSender(BattleType{5}, "cave"), 41, "cave", "cave", "", ""},
        {QuestRewardMailSender(12), 31, "Quest 12", "", "", ""},
        {WeeklyQuestPresentRewardMailSender(), 32, "WeeklyQuestPresentReward", "", "", ""},
        {EventRewardMailSender(event, 2), 51, "EventData 77 2", "Fair", "Come!", "77"},
        {BattlePassRewardMailSender(77, true, 4), 51, "EventData 77 True 4", "", "", "77"},
        {GuildPvPRewardMailSender(false), 61, "GuildPvPReward False", "", "", ""},
        {ShowDownSingleRewardMailSender(2), 62, "GuildPvPReward 2", "", "", ""},
        {StoreMailSender(5, "Mira", 6, "gold1"), 71, "StoreMail", "Mira", "gold1", ""},
        {StoreMailSender(5, "Mira", 5, "gold1"), 72, "StoreMail", "Mira", "gold1", ""},
        {TutorialRewardMailSender(), 106, "TutorialReward", "", "", ""},
        {InappPurchaseRewardMailSender("gold1"), 91, "InappPurchase gold1", "", "gold1", ""},
        {PkKillRewardMailSender("Mira"), 63, "PkKillReward Mira", "", "Mira", ""},
        {EventGameRewardMailSender(77, 2, "dice"), 51, "EventData 77 2", "", "dice", "77"},
    };
    for (const auto& [sender, type, log, title, msg, chestid] : cases) {
        SCOPED_TRACE(log);
        MailSchema mail;
        sender.fiilUpMail(mail);
        EXPECT_EQ(static_cast<int32_t>(sender.mailType), type);
        EXPECT_EQ(sender.logType, log);
        EXPECT_EQ(mail.title, title);
        EXPECT_EQ(mail.msg, msg);
        EXPECT_EQ(mail.chestid, chestid);
        // Only the sender of type 31 was given a quest, 12; the others must leave the field at 0.
        EXPECT_EQ(mail.questId, type == 31 ? 12 : 0);
    }
}

TEST(MailSenders, EventsOfGlobalFieldsGiveMoreTime) {
    const TestClock clock(TestClock::utc(2024, 3, 1));
    EventDataInfo event;
    event.eventId = 77;
    event.startTime = 1000;
    MailSchema mail;
    EventRewardMailSender(event, 1).fiilUpMail(mail);
    // Seven days from 1 March.
    EXPECT_EQ(mail.expireSec, TimeUtil::ToUSec(TestClock::utc(2024, 3, 8)));

    event.eventType = EventDataType::ConnectGlobalFieldReward;
    const EventRewardMailSender sender(event, 1);
    EXPECT_EQ(sender.mailType, MailType::GlobalFieldReward);
    // The mail is filled a second time, so the values of the first sender have to be overwritten:
    // the expiry moves to 30 days from 1 March, and chestid holds the startTime instead of the
    // eventId.
    sender.fiilUpMail(mail);
    EXPECT_EQ(mail.expireSec, TimeUtil::ToUSec(TestClock::utc(2024, 3, 31)));
    EXPECT_EQ(mail.chestid, "1000");
}

} // namespace
} // namespace game
