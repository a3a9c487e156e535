#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "core/containers/Maybe.h"
#include "records/mail/MailType.h"

namespace game {

class EventDataInfo;
class MailSchema;
enum class BattleType : int32_t;

// What the mails with the rewards of one content say. A server makes a row of type mailType, lets the sender
// fill in its part, and adds the owner, the times and the reward itself.
class IMailSender {
public:
    const MailType mailType;
    const std::string logType; // names the content in the server's log of mails

    void fiilUpMail(MailSchema& mail) const {
        if (fill_) fill_(mail);
    }

protected:
    using Fill = std::function<void(MailSchema& mail)>;

    IMailSender(MailType mailType, std::string logType, Fill fill = {})
        : mailType(mailType), logType(std::move(logType)), fill_(std::move(fill)) {}

private:
    Fill fill_;
};

struct CastleBattleParticipantRewardMailSender : IMailSender {
    CastleBattleParticipantRewardMailSender(const Text& fieldId, uint32_t position);
};

struct BatteRewardMailSender : IMailSender {
    BatteRewardMailSender(BattleType battleType, const Text& fieldId);
};

struct QuestRewardMailSender : IMailSender {
    explicit QuestRewardMailSender(int32_t questId);
};

struct WeeklyQuestPresentRewardMailSender : IMailSender {
    WeeklyQuestPresentRewardMailSender();
};

struct EventRewardMailSender : IMailSender {
    EventRewardMailSender(const EventDataInfo& eventDataInfo, int32_t day);
};

struct BattlePassRewardMailSender : IMailSender {
    BattlePassRewardMailSender(uint64_t eventId, bool isPremium, int32_t rewardIndex);
};

struct GuildPvPRewardMailSender : IMailSender {
    explicit GuildPvPRewardMailSender(bool win);
};

struct ShowDownSingleRewardMailSender : IMailSender {
    explicit ShowDownSingleRewardMailSender(int32_t position);
};

// What somebody has bought, for himself or as a gift.
struct StoreMailSender : IMailSender {
    StoreMailSender(uint64_t senderId, const Text& senderName, uint64_t receiverId, const Text& storeId);
};

struct TutorialRewardMailSender : IMailSender {
    TutorialRewardMailSender();
};

struct InappPurchaseRewardMailSender : IMailSender {
    explicit InappPurchaseRewardMailSender(const Text& storeId);
};

struct PkKillRewardMailSender : IMailSender {
    explicit PkKillRewardMailSender(const Text& victimName);
};

struct EventGameRewardMailSender : IMailSender {
    EventGameRewardMailSender(uint64_t eventId, int32_t day, const Text& msg);
};

} // namespace game
