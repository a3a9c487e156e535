/*
 * Announcements about the world: a field boss killed, what is scheduled in dungeons, fields and
 * events, and a season's new phase. SystemMsgFactory registers them by what type() returns, and it
 * reads or writes that name before it calls sync. A class added here has to be registered there
 * too, or the reader gets null for its name.
 */
#pragma once

#include "core/values/RaceType.h"
#include "data/field/BattleType.h"
#include "data/items/ItemType.h"
#include "data/quests/ContentType.h"
#include "messages/system/SystemMsgBase.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game::NetMsg {

class FieldBossKilledNotify : public SystemMsgBase {
public:
    Text fieldId;
    RaceType bossType;
    std::shared_ptr<AvatarGuildSchema> killer;
    List<ItemType> items; // what it dropped

    const char* type() const override { return "FieldBossKilledNotify"; }
    void sync(ISynchronizer& s) override {
        s.sync("fieldId", fieldId);
        // RaceType goes through plain sync, while the enums here use syncenum. FieldBossSchedule
        // does the same.
        s.sync("bossType", bossType);
        s.sync("killer", killer);
        // syncenum also takes a whole list of enum values, so the drops need no loop.
        s.syncenum("items", items);
    }
};

// The three schedules share evt and time and differ in how they say where: this one by battle type
// and field.
class DungeonSchedule : public SystemMsgBase {
public:
    BattleType battleType = BattleType::None;
    Text fieldId;
    Text evt;          // what happens then
    uint32_t time = 0; // USec

    const char* type() const override { return "DungeonSchedule"; }
    void sync(ISynchronizer& s) override {
        s.syncenum("battleType", battleType);
        s.sync("fieldId", fieldId);
        s.sync("evt", evt);
        s.sync("time", time);
    }
};

// Has a raceType where DungeonSchedule has a battleType; the other keys are the same.
class FieldBossSchedule : public SystemMsgBase {
public:
    Text fieldId;
    RaceType raceType;
    Text evt;          // what happens then
    uint32_t time = 0; // USec

    const char* type() const override { return "FieldBossSchedule"; }
    void sync(ISynchronizer& s) override {
        s.sync("fieldId", fieldId);
        s.sync("raceType", raceType);
        s.sync("evt", evt);
        s.sync("time", time);
    }
};

// Names no field or type, so evt alone says what it is about.
class EventSchedule : public SystemMsgBase {
public:
    Text evt;          // what happens then
    uint32_t time = 0; // USec

    const char* type() const override { return "EventSchedule"; }
    void sync(ISynchronizer& s) override {
        s.sync("evt", evt);
        s.sync("time", time);
    }
};

class SeasonPhaseNotify : public SystemMsgBase {
public:
    ContentType contentType = ContentType::None;
    int32_t phase = 0;        // the new one
    uint32_t phaseEndSec = 0; // USec

    const char* type() const override { return "SeasonPhaseNotify"; }
    void sync(ISynchronizer& s) override {
        s.syncenum("contentType", contentType);
        s.sync("phase", phase);
        s.sync("phaseEndSec", phaseEndSec);
    }
};

} // namespace game::NetMsg
