/*
 * Turns the days of an attendance calendar into the reward units of an event and checks calendars
 * for mistakes. SetReward converts each step to a unit, whose item ConvertMailRewardItem fills,
 * with setGoods choosing type and id from the step's type. The mail item holds its amounts as
 * texts, so those numbers pass through toText. checkError looks up items, pets and vehicles
 * through Data, so its verdict depends on those tables too.
 */
#include "data/events/AttendanceTable.h"

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/events/EventDataInfo.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/rewards/RewardType.h"
#include "records/mail/MailRewardItem.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

using Step = AttendanceRewardStep;

// The points that a step gives; None when it gives a thing.
RewardType pointsOf(Step::Type type) {
    switch (type) {
        case Step::Type::Gold:
            return RewardType::Gold;
        case Step::Type::Crystal:
            return RewardType::Crystal;
        case Step::Type::WarpPoint:
            return RewardType::WarpPoint;
        case Step::Type::Topaz:
            return RewardType::Topaz;
        case Step::Type::Mileage:
            return RewardType::Mileage;
        case Step::Type::SkyLight:
            return RewardType::SkyLight;
        default:
            return RewardType::None;
    }
}

// Sets type and id; ConvertMailRewardItem fills in the rest. Items, materials, pets and vehicles
// return early, and whatever remains is taken as points or falls back to its own type.
void setGoods(MailRewardItem& mail, const Step& step) {
    namespace Kind = MailRewardItemTypeText;
    switch (step.type) {
        case Step::Type::Item:
        case Step::Type::Material:
            mail.type = step.type == Step::Type::Item ? Kind::Item : Kind::Material;
            mail.id = toText(static_cast<int32_t>(step.itemType));
            return;
        case Step::Type::Pet:
            mail.type = Kind::Pet;
            mail.id = step.petId;
            return;
        case Step::Type::Vehicle:
            mail.type = Kind::Vehicle;
            mail.id = step.vehicleId;
            return;
        default:
            break;
    }
    const RewardType points = pointsOf(step.type);
    const bool known = points != RewardType::None;
    // A type without points, such as None, ends up as its own text in both fields.
    mail.type = known ? std::string(Kind::Point) : toText(step.type);
    mail.id = known ? toText(static_cast<int32_t>(points)) : toText(step.type);
}

// What is wrong with the thing that a step gives, null for nothing.
const char* errorOfGoods(const Step& step) {
    if (step.type == Step::Type::None) return "Reward Type None";
    if (step.type == Step::Type::Item || step.type == Step::Type::Material) {
        if (step.itemType == ItemType::None) return "ItemType None";
        // An item that Data does not know is null and gets the same message as one of the wrong
        // kind; materials must stack and items must not.
        const ItemData* const item = Data::GetItemData(step.itemType);
        if (step.type == Step::Type::Material) {
            return item && item->isStackable() ? nullptr : "is not Material Type";
        }
        return item && !item->isStackable() ? nullptr : "is not Item Type";
    }
    if (!step.petId.empty()) return Data::GetPetData(step.petId) ? nullptr : "is not Pet Id";
    if (!step.vehicleId.empty()) return Data::GetVehicleData(step.vehicleId) ? nullptr : "is not Vehicle Id";
    return nullptr;
}

} // namespace

// Carries over the day and the item; isSpecial has no counterpart in the unit, whose other fields
// keep their defaults.
std::shared_ptr<EventRewardItemUnit> AttendanceRewardStep::ConvertEventRewardItemUnit() const {
    auto unit = std::make_shared<EventRewardItemUnit>();
    unit->pos = pos;
    unit->rewardItem = ConvertMailRewardItem();
    return unit;
}

std::shared_ptr<MailRewardItem> AttendanceRewardStep::ConvertMailRewardItem() const {
    auto mail = std::make_shared<MailRewardItem>();
    setGoods(*mail, *this);
    mail->isevent = isEvent;
    mail->period = period;
    mail->count = toText(count);
    mail->strengthen = toText(strengthen);
    mail->tier = toText(tier);
    // Slot number 0 means no options, and all five texts are then empty. Otherwise the number is
    // shifted to start from 0: 3 with an option0 of 12 gives "2" and "12".
    const auto ofOptions = [&](int32_t value) { return optionSlotNum == 0 ? std::string() : toText(value); };
    mail->optionSlotNum = ofOptions(optionSlotNum - 1);
    mail->option0 = ofOptions(option0);
    mail->option1 = ofOptions(option1);
    mail->option2 = ofOptions(option2);
    mail->option3 = ofOptions(option3);
    return mail;
}

void AttendanceRewardStep::sync(ISynchronizer& s) {
    s.sync("pos", pos);
    s.sync("isSpecial", isSpecial);
    s.sync("isEvent", isEvent);
    s.syncenum("type", type);
    s.syncenum("itemType", itemType);
    s.sync("petId", petId);
    s.sync("vehicleId", vehicleId);
    s.sync("count", count);
    s.sync("period", period);
    s.sync("strengthen", strengthen);
    s.sync("tier", tier);
    s.sync("optionSlotNum", optionSlotNum);
    s.sync("option0", option0);
    s.sync("option1", option1);
    s.sync("option2", option2);
    s.sync("option3", option3);
}

const AttendanceRewardStep* AttendanceData::GetDayInfo(int32_t day) const {
    // Day 1 is index 0, so in a calendar of 7 steps day 7 gives the last one, while 0 and 8 give
    // null.
    return day >= 1 && day <= std::ssize(rewardSteps) ? &rewardSteps[day - 1] : nullptr;
}

// Collects the complaints about all steps before logging, so one entry shows them together, and
// returns true when there are none. A step can add up to three lines.
bool AttendanceData::checkError() const {
    std::string errors;
    const auto report = [&](int32_t index, const char* error) {
        errors += format("[{0}] {1}\n", index, error);
    };
    for (int32_t i = 0; i < std::ssize(rewardSteps); ++i) {
        const Step& step = rewardSteps[i];
        // pos counts from 0, unlike the day of GetDayInfo, and must equal the step's index, so a
        // gap or duplicate is reported.
        if (step.pos != i) report(i, "Reward Pos false");
        if (const char* const error = errorOfGoods(step)) report(i, error);
        if (step.count < 1) report(i, "Count Value false");
    }
    if (!errors.empty()) Logger::Error(format("Event ValueType: {0}\n", id) + errors);
    return errors.empty();
}

void AttendanceData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("bgImgPath", bgImgPath);
    s.sync("rewardSteps", rewardSteps);
}

void EventDataInfo::SetReward(std::span<const AttendanceRewardStep> steps) {
    auto& units = rewards.edit();
    // Existing units are dropped first, so an empty span leaves the event without rewards.
    units.clear();
    for (const Step& step : steps) units.push_back(step.ConvertEventRewardItemUnit());
}

} // namespace game
