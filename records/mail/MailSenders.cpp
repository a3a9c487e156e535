/*
 * Builds senders that differ in three things: the mail type, a log text and a function that writes
 * the content's own fields into a mail. Type and log text are fixed when a sender is constructed,
 * while the function runs later, whenever fiilUpMail is called. It therefore captures copies, as
 * the constructor's arguments may be gone by then. A sender without a function leaves the mail as
 * it is.
 */
#include "records/mail/MailSenders.h"

#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/events/EventDataInfo.h"
#include "records/mail/MailSchema.h"

namespace game {

namespace {

// Rewards of the global field wait longer, and their mail says when the event began in place of its id.
bool isOfGlobalField(const EventDataInfo& event) {
    // The constructor of EventRewardMailSender asks this for the mail type, and its fill function
    // asks again for chestid and the expiry, so the three agree.
    return event.eventType == EventDataType::ConnectGlobalFieldReward;
}

} // namespace

// Field "A" and position 3 give the log text "A.3", the title "3" and the message "A".
CastleBattleParticipantRewardMailSender::CastleBattleParticipantRewardMailSender(const Text& fieldId,
                                                                                 uint32_t position)
    : IMailSender(MailType::CastleBattleParticipantReward, format("{0}.{1}", fieldId, position),
                  [=](MailSchema& mail) {
                      mail.title = toText(position);
                      mail.msg = fieldId;
                  }) {}

BatteRewardMailSender::BatteRewardMailSender(BattleType, const Text& fieldId)
    : IMailSender(MailType::DungeonReward, fieldId, [=](MailSchema& mail) { mail.title = fieldId; }) {}

QuestRewardMailSender::QuestRewardMailSender(int32_t questId)
    : IMailSender(MailType::QuestReward, format("Quest {0}", questId),
                  [=](MailSchema& mail) { mail.questId = questId; }) {}

WeeklyQuestPresentRewardMailSender::WeeklyQuestPresentRewardMailSender()
    : IMailSender(MailType::WeeklyQuestPresentReward, "WeeklyQuestPresentReward") {}

// Event 12 on day 3 is logged as "EventData 12 3"; the day does not go into the mail itself.
EventRewardMailSender::EventRewardMailSender(const EventDataInfo& event, int32_t day)
    : IMailSender(isOfGlobalField(event) ? MailType::GlobalFieldReward : MailType::EventDataReward,
                  format("EventData {0} {1}", event.eventId, day), [event](MailSchema& mail) {
                      mail.title = event.title;
                      mail.msg = event.message;
                      mail.chestid = isOfGlobalField(event) ? toText(event.startTime) : toText(event.eventId);
                      // Worked out at each fill, not when the sender is made, so an older sender
                      // does not hand out a stale time.
                      mail.expireSec = TimeUtil::CalcElapsedUSecByDays(isOfGlobalField(event) ? 30 : 7);
                  }) {}

// Uses the mail type and the chestid of an ordinary event reward, but leaves title, message and
// expiry untouched.
BattlePassRewardMailSender::BattlePassRewardMailSender(uint64_t eventId, bool isPremium, int32_t rewardIndex)
    : IMailSender(MailType::EventDataReward, format("EventData {0} {1} {2}", eventId, isPremium, rewardIndex),
                  [=](MailSchema& mail) { mail.chestid = toText(eventId); }) {}

GuildPvPRewardMailSender::GuildPvPRewardMailSender(bool win)
    : IMailSender(MailType::GuildPvPReward, format("GuildPvPReward {0}", win)) {}

ShowDownSingleRewardMailSender::ShowDownSingleRewardMailSender(int32_t position)
    : IMailSender(MailType::ShowDownSingleReward, format("GuildPvPReward {0}", position)) {}

// Sender 5 and receiver 5 make a StoreMail, sender 5 and receiver 8 a Gift; the log text is
// "StoreMail" for both.
StoreMailSender::StoreMailSender(uint64_t senderId, const Text& senderName, uint64_t receiverId,
                                 const Text& storeId)
    : IMailSender(senderId == receiverId ? MailType::StoreMail : MailType::Gift, "StoreMail",
                  [=](MailSchema& mail) {
                      mail.title = senderName;
                      mail.msg = storeId;
                  }) {}

TutorialRewardMailSender::TutorialRewardMailSender()
    : IMailSender(MailType::TutorialReward, "TutorialReward") {}

InappPurchaseRewardMailSender::InappPurchaseRewardMailSender(const Text& storeId)
    : IMailSender(MailType::StorePayments, format("InappPurchase {0}", storeId),
                  [=](MailSchema& mail) { mail.msg = storeId; }) {}

PkKillRewardMailSender::PkKillRewardMailSender(const Text& victimName)
    : IMailSender(MailType::PkKillReward, format("PkKillReward {0}", victimName),
                  [=](MailSchema& mail) { mail.msg = victimName; }) {}

// Matches the log text of EventRewardMailSender, but the message comes from the caller.
EventGameRewardMailSender::EventGameRewardMailSender(uint64_t eventId, int32_t day, const Text& msg)
    : IMailSender(MailType::EventDataReward, format("EventData {0} {1}", eventId, day),
                  [=](MailSchema& mail) {
                      mail.msg = msg;
                      mail.chestid = toText(eventId);
                  }) {}

} // namespace game
