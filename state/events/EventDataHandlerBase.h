#pragma once

#include <cstdint>
#include <memory>

#include "data/events/EventDataInfo.h"

namespace game {

class EventDataSchema;
class EventUserInfo;
class TeamInfo;

// What a list of handlers asks of each. Times are in USec.
class IEventDataHandler {
public:
    virtual ~IEventDataHandler() = default;

    virtual void Init(std::shared_ptr<EventDataInfo> info, uint32_t curSec) = 0;
    virtual void UpdateInfo(const EventDataInfo& info) = 0;
    virtual void UpdateActive(uint32_t curSec) = 0;
    virtual uint64_t GetEventId() const = 0;
    virtual bool IsActive() const = 0;
};

// The logic of one live event: tells when it begins and ends, and keeps the player's numbers in it. Init
// comes before all else. For one thread.
//
// An event for accounts has its row in the EventUserInfo, all others have it in the TeamInfo.
class EventDataHandlerBase : public IEventDataHandler {
public:
    // Tells at once whether the event is active.
    void Init(std::shared_ptr<EventDataInfo> info, uint32_t curSec) override;
    void UpdateInfo(const EventDataInfo& newer) override;
    void UpdateActive(uint32_t curSec) override;
    uint64_t GetEventId() const override { return info->eventId; }
    bool IsActive() const override { return isActive_; }

    const EventDataInfo& GetInfo() const { return *info; }
    void NotifyActiveChanged();
    uint32_t GetEndTime() const { return info->endTime; }

    // One of the 28 numbers of the row, 0 without a row.
    int32_t GetValue(const TeamInfo& teamInfo, const EventUserInfo& eventUserInfo, int32_t pos) const;
    // Gives the row, a new one if need be.
    std::shared_ptr<EventDataSchema> SaveValue(TeamInfo& teamInfo, EventUserInfo& eventUserInfo, int32_t idx,
                                               int32_t val, bool replaceIfOnlyBigger) const;

    static std::shared_ptr<EventDataSchema> FindEventDataSchema(const TeamInfo& teamInfo,
                                                                const EventUserInfo& eventUserInfo,
                                                                const EventDataInfo& eventDataInfo);
    // These two give a row that nobody holds yet.
    std::shared_ptr<EventDataSchema> CreateEventDataSchema(const TeamInfo& teamInfo,
                                                           const EventDataInfo& eventDataInfo) const;
    std::shared_ptr<EventDataSchema> FindOrCreateEventDataSchema(const TeamInfo& teamInfo,
                                                                 const EventUserInfo& eventUserInfo) const;
    static void UpdateEventDataSchema(TeamInfo& teamInfo, EventUserInfo& eventUserInfo,
                                      const EventDataInfo& eventDataInfo,
                                      const std::shared_ptr<EventDataSchema>& row);
    bool HasJoinedEvent(const TeamInfo& teamInfo, const EventUserInfo& eventUserInfo) const;

protected:
    virtual void OnEventActivated() = 0;
    virtual void OnEventDeactivated() = 0;
    virtual void OnEventInfoChanged() = 0; // its times, texts or numbers

    std::shared_ptr<EventDataInfo> info;

private:
    bool isActive_ = false;
};

} // namespace game
