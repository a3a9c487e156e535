#pragma once

#include <cstdint>
#include <string>

#include "core/generic/Enum.h"

namespace game {

// Invalid: it is over and leaves the list. Waiting: there is nothing to show now.
GAME_ENUM(NotificationState, Invalid, Waiting, Show)

// Something that goes on by itself for a while, as players read of it.
class IGameNotificationItem {
public:
    virtual ~IGameNotificationItem() = default;

    virtual NotificationState GetState() const = 0;
    virtual int32_t GetPriority() const = 0; // the highest comes first
    virtual std::string GetTitle() const = 0;
    virtual std::string GetDesc() const = 0;
    virtual uint32_t GetEndTime() const = 0; // USec, 0 for none
    virtual void Update() = 0;               // looks how it stands now
    virtual void OnClick() = 0;
};

} // namespace game
