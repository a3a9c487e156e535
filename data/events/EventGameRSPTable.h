#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/framework/KeyValueTable.h"
#include "data/store/StorePriceInfo.h"

namespace game {

// The rules of one rock-paper-scissors event.
class EventRSPInfo {
public:
    uint32_t checkValue = 0;               // of the event
    int32_t maxTryCount = 0;               // a game day
    Maybe<StorePriceInfo> priceInfo;       // of a try
    std::vector<std::string> activeNPCIds; // who offers the game
    JSON_MEMBERS(checkValue, maxTryCount, priceInfo, activeNPCIds)

    void sync(ISynchronizer& s);
};

class EventGameRSPTable : public KeyValueTable {
public:
    std::vector<EventRSPInfo> eventRSPInfos = std::vector<EventRSPInfo>(1);
    JSON_MEMBERS(eventRSPInfos)

    // Null for an event without rules.
    const EventRSPInfo* GetRSPInfo(int32_t checkValue) const;

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
