#pragma once

#include "records/events/EventDataSchema.h"
#include "records/events/EventDataUserSchema.h"

namespace game {

// How far an account has come in the live events that count for all of its characters.
class EventUserInfo : public ISyncObjectNullable {
public:
    std::shared_ptr<EventDataUserSchema> info;
    List<std::shared_ptr<EventDataSchema>> eventList = std::vector<std::shared_ptr<EventDataSchema>>();
    int32_t preConnectDay = 0;

    uint64_t usernid() const { return info ? info->Id : 0; } // the account's number

    // Null for none.
    std::shared_ptr<EventDataSchema> GetEventDataSchema(uint64_t eventId) const;
    // Takes over the progress, into the row of that event if there is one, and gives the row that is kept.
    // Null for null.
    std::shared_ptr<EventDataSchema> updateEventDataSchema(const std::shared_ptr<EventDataSchema>& row);

    void sync(ISynchronizer& s) override {
        s.sync("info", info);
        s.sync("eventList", eventList);
        s.sync("preConnectDay", preConnectDay);
    }
};

} // namespace game
