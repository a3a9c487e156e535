#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/framework/KeyValueTable.h"

namespace game {

// The ticket that pays for a play.
class RandomPickTicketInfo {
public:
    int32_t ticketId = 6970;      // an item type
    Text rewardType = "material"; // a MailRewardItemTypeText
    JSON_MEMBERS(ticketId, rewardType)

    void sync(ISynchronizer& s);
};

// A player draws a card, and may risk it for more: he has to find it again.
class RandomPickData {
public:
    int32_t multiplier = 2;             // of what the card holds, each time that he finds it
    int32_t maxPlayCount = 3;           // a day, 0 for any number
    int32_t maxDoubleChances = 3;       // how often he may risk a card
    int32_t cardCountWhenDoubleTry = 3; // among how many it then lies
    int32_t maxCardLimitCount = 5;      // how many there are at most
    RandomPickTicketInfo ticketInfo;
    JSON_MEMBERS(multiplier, maxPlayCount, maxDoubleChances, cardCountWhenDoubleTry, maxCardLimitCount,
                 ticketInfo)

    int32_t GetTicketId() const { return ticketInfo.ticketId; }
    const Text& GetTicketType() const { return ticketInfo.rewardType; }

    void sync(ISynchronizer& s);
};

// The rules of the events in which players pick cards.
class RandomPickTable : public KeyValueTable {
public:
    using TicketInfo = RandomPickTicketInfo;
    using RandomPickData = game::RandomPickData;

    RandomPickData randomPickData;
    JSON_MEMBERS(randomPickData)

    int32_t GetTicketId() const { return randomPickData.GetTicketId(); }
    const Text& GetTicketType() const { return randomPickData.GetTicketType(); }
    int32_t GetMaxPlayCount() const { return randomPickData.maxPlayCount; }
    int32_t GetMaxDoubleChances() const { return randomPickData.maxDoubleChances; }
    int32_t GetMaxCardLimitCount() const { return randomPickData.maxCardLimitCount; }
    int32_t GetMultiplier() const { return randomPickData.multiplier; }
    int32_t GetCardCountWhenDoubleTry() const { return randomPickData.cardCountWhenDoubleTry; }

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
