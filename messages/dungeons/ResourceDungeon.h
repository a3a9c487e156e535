#pragma once

#include "core/definitions/ResourceDungeonDefinition.h"
#include "core/time/TimeUtil.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// The dungeon in which characters gather resources. They wait in line for it.

class ResourceDungeon_GetStatus : public NetMsgBase {
public:
    class Result;

    Text dungeonId; // of its field

    void doSync(ISynchronizer& s) override { s.sync("dungeonId", dungeonId); }
};

// How many characters are there.
class ResourceDungeon_GetStatus::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t playerCount = 0; // both of the next together
    int32_t playingCount = 0;
    int32_t waitingCount = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("playerCount", playerCount);
        s.sync("playingCount", playingCount);
        s.sync("waitingCount", waitingCount);
    }
};

// Joins the line.
class ResourceDungeon_StartBattle : public NetMsgBase {
public:
    class Result;

    Text dungeonId;

    void doSync(ISynchronizer& s) override { s.sync("dungeonId", dungeonId); }
};

// It also comes without a request, when the place in the line changes.
class ResourceDungeon_StartBattle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    static constexpr int32_t NONE = 0;

    int32_t reservationNumber = NONE; // the character's place

    void doSync(ISynchronizer& s) override { s.sync("reservationNumber", reservationNumber); }
};

// Leaves the line.
class ResourceDungeon_Leave : public NetMsgBase {
public:
    class Result;
};

class ResourceDungeon_Leave::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    bool success = false;

    void doSync(ISynchronizer& s) override { s.sync("success", success); }
};

// The character's turn comes in a moment.
class ResourceDungeon_StartingNotify : public NetMsgResult {
public:
    int64_t startTime = 0; // in ticks

    // Seconds until then, negative afterwards.
    float GetRemainSeconds() const { return TimeUtil::GetRemainSeconds(startTime); }

    void doSync(ISynchronizer& s) override { s.sync("startTime", startTime); }
};

// The character has gathered something.
class ResourceDungeon_AcquisitionNotify : public NetMsgResult {
public:
    int32_t acquisitionCurrentCount = 0; // today
    int32_t acquisitionMaxCount = 0;     // so much is allowed in a day

    std::string ToString() const;

    void doSync(ISynchronizer& s) override {
        s.sync("acquisitionCurrentCount", acquisitionCurrentCount);
        s.sync("acquisitionMaxCount", acquisitionMaxCount);
    }
};

// A new day begins.
class ResourceDungeon_AcquisitionDailyReset : public NetMsgResult {
public:
    int32_t acquisitionCurrentCount = 0;
    int32_t acquisitionMaxCount = 0;

    std::string ToString() const;

    void doSync(ISynchronizer& s) override {
        s.sync("acquisitionCurrentCount", acquisitionCurrentCount);
        s.sync("acquisitionMaxCount", acquisitionMaxCount);
    }
};

// The character has gathered all that a day allows.
class ResourceDungeon_AcquireDenialNotify : public NetMsgResult {
public:
    int32_t amount = 0; // what it did not get

    std::string ToString() const;

    void doSync(ISynchronizer& s) override { s.sync("amount", amount); }
};

// The character has to leave soon.
class ResourceDungeon_Alarm_TimeLeft : public NetMsgResult {
public:
    float timeLeft = ResourceDungeonDefinition::ALARM_TIMELEFT_COUNT; // seconds
    Text message = ResourceDungeonDefinition::ALARM_TIMELEFT_MESSAGE; // the key of a text

    std::string ToString() const;

    void doSync(ISynchronizer& s) override {
        s.sync("timeLeft", timeLeft);
        s.sync("message", message);
    }
};

// The character has to leave now.
class ResourceDungeon_Alarm_KickOut : public NetMsgResult {
public:
    Text message = "Alarm_KickOut"; // the key of a text

    std::string ToString() const;

    void doSync(ISynchronizer& s) override { s.sync("message", message); }
};

} // namespace game::NetMsg
