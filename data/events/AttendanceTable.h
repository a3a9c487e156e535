#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "core/json/JsonMembers.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemType.h"

namespace game {

class EventRewardItemUnit;
class MailRewardItem;

// What a calendar gives on one day.
class AttendanceRewardStep {
public:
    GAME_NESTED_ENUM(Type, None, Item, Material, Pet, Vehicle, Gold, Crystal, WarpPoint, Topaz, Mileage,
                     SkyLight)

    int32_t pos = 0; // the day, from 0: its place in the calendar
    bool isSpecial = false;
    bool isEvent = false; // an item is bound to its owner
    Type type = Type::None;
    // Which one of these serves depends on the type.
    ItemType itemType = ItemType::None;
    Text petId;
    Text vehicleId;
    int32_t count = 0;
    // Of an item:
    int32_t period = 0; // days that it lasts, 0 for good
    int32_t strengthen = 0;
    int32_t tier = 0;
    int32_t optionSlotNum = 0; // from 1 on; 0 for an item without options
    int32_t option0 = 0;
    int32_t option1 = 0;
    int32_t option2 = 0;
    int32_t option3 = 0;
    JSON_MEMBERS(pos, isSpecial, isEvent, type, itemType, petId, vehicleId, count, period, strengthen, tier,
                 optionSlotNum, option0, option1, option2, option3)

    std::shared_ptr<EventRewardItemUnit> ConvertEventRewardItemUnit() const;
    std::shared_ptr<MailRewardItem> ConvertMailRewardItem() const;

    void sync(ISynchronizer& s);
};

// A calendar of an attendance event, which names it by its checkValue. Each is a JSON file.
class AttendanceData : public IData<int32_t> {
public:
    int32_t id = 0;
    Text bgImgPath;
    std::vector<AttendanceRewardStep> rewardSteps; // one for each day
    JSON_MEMBERS(id, bgImgPath, rewardSteps)

    // What a day brings, from day 1 on. Null for one that the calendar lacks.
    const AttendanceRewardStep* GetDayInfo(int32_t day) const;

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool checkError() const override;
    void sync(ISynchronizer& s) override;
};

class AttendanceTable : public DataTable<AttendanceData, int32_t> {};

} // namespace game
