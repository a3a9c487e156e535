/*
 * Sends pets on a search and later fetches what they found. SendSearchPet takes many pets and its
 * reply lists end times, while RecvSearchPet takes a single petId. Three pets sent in one request
 * therefore need three requests to bring in their rewards.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// Pets that are sent away bring a reward home.

class SearchEndTime : public ISyncObjectNullable {
public:
    // Ties the time to its pet, so that a reader need not rely on the order of the list.
    uint64_t petId = 0;
    uint32_t searchEndTime = 0; // USec

    void sync(ISynchronizer& s) override {
        s.sync("petId", petId);
        s.sync("searchEndTime", searchEndTime);
    }
};

class SendSearchPet : public NetMsgBase {
public:
    class Result;

    List<uint64_t> petIds;

    void doSync(ISynchronizer& s) override { s.sync("petIds", petIds); }
};

class SendSearchPet::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<SearchEndTime>> searchEndTimes;

    void doSync(ISynchronizer& s) override { s.sync("searchEndTimes", searchEndTimes); }
};

// Takes the reward when the search has ended.
class RecvSearchPet : public NetMsgBase {
public:
    class Result;

    uint64_t petId = 0;

    void doSync(ISynchronizer& s) override { s.sync("petId", petId); }
};

class RecvSearchPet::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // The reply does not name the pet. Whoever needs to know must remember the request.
    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override { s.sync("reward", reward); }
};

} // namespace game::NetMsg
