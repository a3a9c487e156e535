#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"
#include "records/base/TeamUniqueElementSchemaBase.h"
#include "records/mail/MailType.h"

namespace game {

class MailRewardItem;
class RewardInfo;
class TeamInfo;

// A mail in a character's mailbox. Times are in USec.
class MailSchema : public TeamUniqueElementSchemaBase {
public:
    int32_t type = 0; // a MailType
    Text title = "";  // some types put a name or key here, see IMailSender
    Text msg = "";
    Text reward;       // see ParseReward
    Text chestid = ""; // the event that it comes from
    int32_t questId = 0;
    uint32_t createSec = 0;
    uint32_t expireSec = 0; // 0 for never
    Text deliverySid;       // the delivery that it comes from

    using TeamUniqueElementSchemaBase::TeamUniqueElementSchemaBase;

    bool IsExpired(uint32_t curTime) const { return expireSec != 0 && expireSec < curTime; }
    MailCategoryType categoryType() const;

    // The reward, or null for none. It is made once and then stays, whatever becomes of the mail's fields. By
    // the mail's type, its text is a store entry, the elements of ParseMailReward or a RewardInfo in JSON.
    std::shared_ptr<RewardInfo> ParseReward(const TeamInfo& teamInfo);

    // The elements, one by itself or a list in JSON. None when the text cannot be read.
    std::vector<MailRewardItem> ParseMailReward() const;
    // What the elements give to a character. Each call makes new things, with new ids and draws.
    std::shared_ptr<RewardInfo> convertToRewardInfo(const std::vector<MailRewardItem>& elements,
                                                    uint64_t ownerId) const;
    std::shared_ptr<RewardInfo> convertToRewardInfo(const MailRewardItem& element, uint64_t ownerId) const;
    void DoConvertToRewardInfo(const MailRewardItem& element, uint64_t ownerId, RewardInfo& target) const;
    // The same for an element that comes from no mail.
    static std::shared_ptr<RewardInfo> exConvertToRewardInfo(const MailRewardItem& element, uint64_t ownerId);

    static int32_t ParseInt(std::string_view text); // 0 when it is no whole number

    static DbTable dbTable();

protected:
    void doSync(ISynchronizer& s) override;

private:
    std::shared_ptr<RewardInfo> readReward(const TeamInfo& teamInfo) const;
    std::shared_ptr<RewardInfo> readStoreReward(const TeamInfo& teamInfo) const;
    std::shared_ptr<RewardInfo> readRewardInfo() const;
    void addPoints(const MailRewardItem& element, RewardInfo& target) const;

    std::shared_ptr<RewardInfo> _cachedRewardInfo;
};

} // namespace game
