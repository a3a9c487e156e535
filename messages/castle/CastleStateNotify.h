#pragma once

#include <memory>

#include "messages/base/NetMsgResponse.h"
#include "records/castle/CastleBattleBidDetail.h"
#include "records/castle/CastleInfo.h"
#include "state/guild/GuildSimpleInfo.h"

namespace game::NetMsg {

// The server tells those who subscribed how the week of the castles stands. No request asks for it.
class CastleStateNotify : public NetMsgResponse {
public:
    class Info;

    using NetMsgResponse::NetMsgResponse;

    CastleInfo::Phase phase{};
    uint32_t phaseEndSec = 0; // USec
    List<std::shared_ptr<Info>> castles;
    List<int64_t> taxesOfLastWeek; // in crystals

    void doSync(ISynchronizer& s) override;
};

// One castle.
class CastleStateNotify::Info : public ISyncObjectNullable {
public:
    Text castleId;
    std::shared_ptr<GuildSimpleInfo> ownerGuild; // null for none
    // With an owner, the first entry is his and the bidders follow.
    List<std::shared_ptr<CastleBattleBidDetail>> bidList;

    int32_t GetMinBidPrice() const; // the least that still enters the list
    bool checkDuplicateBidCost(int32_t bidCost) const;

    void sync(ISynchronizer& s) override;
};

} // namespace game::NetMsg
