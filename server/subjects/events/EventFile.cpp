/*
 * Turns the JSON files of live events into the runs that players see, and tells the log what is
 * wrong with a file. readAll parses each file, gathers its faults as text, and keeps one file for
 * each number, even a faulty one, if it can be read and its days are above 0. runOn builds the run
 * of a day; its id holds the run and the number, so that runOf finds the run again. Checks and
 * runs both convert steps with unitOf, so what cannot be converted shows when the files are read.
 */
#include "server/subjects/events/EventFile.h"

#include <algorithm>
#include <filesystem>
#include <optional>
#include <string>
#include <utility>

#include "core/generic/EnumUtil.h"
#include "core/json/JsonSerialize.h"
#include "core/json/UnknownKeys.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "core/text/Utf8.h"
#include "core/time/DateTimeText.h"
#include "core/time/TimeUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/characters/ChrTable.h"
#include "data/events/AttendanceTable.h"
#include "data/events/RandomPickTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/ItemType.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "data/rewards/RewardTable.h"
#include "data/rewards/RewardType.h"
#include "data/texts/LanguageTable.h"
#include "records/events/EventDataSchema.h"
#include "records/mail/MailRewardItem.h"
#include "server/subjects/events/Deeds.h"

namespace game {

// --- How it runs ---

static uint32_t startOfToday() {
    return TimeUtil::getNextGameDayUsec() - TimeUtil::Const_SecPerDay;
}

// None for what is no day such as 2026-10-30.
static std::optional<int32_t> dayOf(const Text& date) {
    const auto midnight = parseDateTime(date.get(), DateTimeKind::Local);
    if (!midnight || date->size() != 10 || date->find('-') != 4) return {};
    // Noon stands for the day, not midnight: in summer time the game's days begin an hour later,
    // so midnight would still belong to the day before.
    return TimeUtil::getGameDay(*midnight + DateTimeOffset::ticksPerDay / 2);
}

// An empty date sets no limit. Text that is no date makes isOn and hasBegun false, so a mistyped
// file is never on, rather than on all the time.
static bool isDay(const Text& date) {
    return date.empty() || dayOf(date);
}

bool EventFile::isOn(int32_t gameDay) const {
    return isDay(from) && isDay(until) && dayOf(from).value_or(gameDay) <= gameDay &&
           gameDay <= dayOf(until).value_or(gameDay);
}

bool EventFile::hasBegun(uint32_t time) const {
    return isDay(from) && dayOf(from).value_or(0) <= TimeUtil::getGameDay(time);
}

// Goes back from an id to the first day of its run. With 28 days and a first day 20000, day 20010
// is in run 714, so number 5 has the id 714005. From that come 714 * 28 + 20000 % 28 = 19992 + 8 =
// 20000, which gives run 714 again. The times are those of a run that begins today, since runOn
// counts from there.
std::shared_ptr<EventDataInfo> EventFile::runOf(uint64_t eventId) const {
    return runOn(static_cast<int32_t>(eventId / 1000) * days + dayOf(from).value_or(0) % days);
}

// How long the server's days go on after midnight, as in summer time. An event that lasted so long would seem
// to have another day, since clients show the date of its end.
static int64_t secondsPastMidnight(uint32_t dayEnd) {
    const int64_t seconds = TimeUtil::FromUSecToLocal(dayEnd).timeOfDay() / DateTimeOffset::ticksPerSecond;
    return seconds < TimeUtil::Const_SecPerDay / 2 ? seconds : 0;
}

// Divides by days, so these must be above 0, as readAll sees to. The start is counted back from
// today, so the times fit gameDay only when that is today.
std::shared_ptr<EventDataInfo> EventFile::runOn(int32_t gameDay) const {
    const int32_t dayOfRun = (gameDay - dayOf(from).value_or(0)) % days;
    const int32_t run = (gameDay - dayOfRun) / days, secondsADay = TimeUtil::Const_SecPerDay;
    auto event = std::make_shared<EventDataInfo>();
    // The number takes the last three digits, hence its limit of 999: 1005 would read as number 5
    // of the next run.
    event->eventId = uint64_t{1000} * static_cast<uint64_t>(run) + static_cast<uint64_t>(number);
    event->eventType = type;
    event->restrictType = restrictType;
    event->startTime = startOfToday() - static_cast<uint32_t>(dayOfRun * secondsADay);
    // Without a last day a whole run counts as left, so days decides. On day 10 of a run of 28,
    // with 5 days left, it lasts 10 + 5 + 1 = 16 days. Past the last day 0 is taken, and the run
    // ends today.
    const int32_t daysLeft = dayOf(until).value_or(gameDay + days) - gameDay;
    const int32_t itsDays = std::min(days, dayOfRun + std::max(daysLeft, 0) + 1);
    constexpr int64_t latest = UINT32_MAX; // in 2106: clients look a second further than to its end
    const auto dayEnd =
        static_cast<uint32_t>(std::min(int64_t{event->startTime} + int64_t{itsDays} * secondsADay, latest));
    // The last second of the event, not the first one after it. Where a day ends at 01:00, this is
    // 23:59:59 of the evening before.
    event->endTime = static_cast<uint32_t>(dayEnd - 1 - secondsPastMidnight(dayEnd));
    event->useActiveTime = startHour != endHour;
    event->activeTimeStartHour = startHour;
    event->activeTimeEndHour = endHour;
    event->checkValue = checkValue;
    event->subType = subType;
    if (destroyDays > 0) event->destroyTime = event->startTime - destroyDays * secondsADay;
    event->title = title;
    event->message = message;
    event->bgurl = bgurl;
    addRewards(*event);
    event->OnAdded();
    return event;
}

template <class T>
static void numberOf(Text& name) {
    T value{};
    if (EnumUtil<T>::TryParse(name, false, value)) name = toText(static_cast<int32_t>(value));
}

// Throws what cannot be read as the number that it should be.
static std::shared_ptr<EventRewardItemUnit> unitOf(TempEventMailRewardItem step) {
    // The step is a copy, so the file keeps its names for the log and for later calls. Numbers
    // that were left out become "0", as empty text cannot be read as one.
    for (Text* const number : {&step.a_day, &step.a_condition, &step.rate}) {
        if (number->empty()) *number = "0";
    }
    if (step.a_accumulate.empty()) step.a_accumulate = "false";
    const auto unit = step.getEventRewardItemUnit();
    MailRewardItem* const item = unit->rewardItem.get();
    if (!item) return unit;
    namespace Kind = MailRewardItemTypeText;
    // Pets, vehicles and rewards are looked up by the id as written, so it stays. That of a Point
    // becomes the number of its RewardType, any other that of its ItemType.
    const bool hasName = item->type == Kind::Pet || item->type == Kind::Vehicle || item->type == Kind::Reward;
    if (item->type == Kind::Point) {
        numberOf<RewardType>(item->id);
    } else if (!hasName) {
        numberOf<ItemType>(item->id);
    }
    return unit;
}

// The calendar counts only when the file has no rewards of its own. With neither, the event has
// none.
void EventFile::addRewards(EventDataInfo& event) const {
    const auto* const calendar = rewards.empty() ? Data::AttendanceTable()->Get(checkValue) : nullptr;
    if (calendar) return event.SetReward(calendar->rewardSteps);
    for (const TempEventMailRewardItem& each : rewards) {
        const auto unit = unitOf(each);
        // The size before this one is added, so the third step gets 2. An empty {} is added as
        // well, and those behind it keep their places.
        unit->pos = static_cast<int32_t>(event.rewards.size());
        event.rewards.edit().push_back(unit);
    }
}

// --- What is wrong with it ---

namespace {

template <class T>
bool isName(const Text& text) {
    T value{};
    int64_t number = 0;
    return EnumUtil<T>::TryParse(text, false, value) || tryParse(text, number);
}

// Whether players have by it what it names. Else they fetch it, and have nothing.
bool isGiven(const TempEventMailRewardItem& step) {
    namespace Kind = MailRewardItemTypeText;
    const Text& kind = step.type;
    if (kind.empty()) return step.id.empty();
    if (kind == Kind::Pet) return Data::PetTable()->Get(step.id);
    if (kind == Kind::Vehicle) return Data::VehicleTable()->Get(step.id);
    // The count of these is not looked at; a Material, a Point or a Reward needs one of at least
    // 1.
    const bool isAlone = kind == Kind::Item || kind == Kind::Equip || kind == Kind::Costume;
    int32_t count = 0;
    if (!isAlone && (!tryParse(step.count, count) || count < 1)) return false;
    if (kind == Kind::Point)
        return isName<RewardType>(step.id) &&
               MailRewardItem::canBring(unitOf(step)->rewardItem->getRewardType());
    if (kind == Kind::Reward) return Data::LoadedTable<RewardTable>().Get(step.id);
    const auto unit = unitOf(step);
    int32_t type = 0;
    const ItemData* const item =
        tryParse(unit->rewardItem->id, type) ? Data::GetItemData(ItemType{type}) : nullptr;
    // An unknown kind fails here, even with a real item. The item must also fit its kind: a
    // Material has to be stackable, and an Item, Equip or Costume must not be.
    return item && (isAlone || kind == Kind::Material) && item->isStackable() != isAlone;
}
std::string gift(const TempEventMailRewardItem& step) {
    return format(" {0} as type \"{1}\" with count \"{2}\"", step.id, step.type, step.count);
}
// Tasks from SpecialQuest on are not put to Deed::happens. Only KillMonster has its target checked
// as a race, and ItemGet as an item; other tasks take any target.
bool isCounted(const TempEventMailRewardItem& step) {
    AchievementTaskType task{};
    if (step.a_type.empty()) return true;
    if (!EnumUtil<AchievementTaskType>::TryParse(step.a_type, false, task)) return false;
    if (task < AchievementTaskType::SpecialQuest && !Deed::happens(task)) return false; // nobody can do it
    if (step.a_target.empty()) return true;
    if (task == AchievementTaskType::KillMonster) return Data::GetChrData(RaceType(step.a_target));
    return task != AchievementTaskType::ItemGet || isName<ItemType>(step.a_target);
}

// Of the functions below each gives what is wrong with its part, in words for the log.
std::string faultsOfTime(const EventFile& file) {
    std::string faults;
    if (file.days < 1) faults += " days";
    for (const Text& day : {file.from, file.until}) {
        if (!isDay(day)) faults += format(" {0} is no day such as 2026-10-30", day);
    }
    if (dayOf(file.from).value_or(0) > dayOf(file.until).value_or(INT32_MAX))
        faults += format(" it is over on {0}, before it begins", file.until);
    for (const int32_t hour : {file.startHour, file.endHour}) {
        if (hour < 0 || hour > 24) faults += format(" no day has an hour {0}", hour);
    }
    return faults;
}

std::string faultsOfSteps(const EventFile& file) {
    std::string faults;
    const auto asks = [](const auto& step) { return !step.a_type.empty(); };
    for (const TempEventMailRewardItem& step : file.rewards) {
        if (!isGiven(step)) faults += gift(step);
        if (!isCounted(step)) faults += " " + step.a_type.get() + " " + step.a_target.get();
        if (asks(step) && unitOf(step)->condition < 1)
            faults += format(" {0} without an a_condition, so all have it for nothing", step.a_type);
    }
    constexpr std::size_t most = EventDataSchema::MaxProgressSlotCount;
    // The size is compared first, since begin() + most must not go past the end. Steps that ask
    // for nothing may stand beyond the limit.
    if (file.rewards.size() > most && std::any_of(file.rewards.begin() + most, file.rewards.end(), asks))
        faults += format(" only its first {0} steps can count what players do", most);
    return faults;
}

// What players would never get, though the file gives it.
std::string faultsOfDays(const EventFile& file) {
    using enum EventDataType;
    std::string faults;
    // Hides the function of that name. An a_day that was left out gives 0 here, which is the first
    // day of a Connect, but too low for a step of an Achievement.
    const auto dayOf = [](const TempEventMailRewardItem& step) { return unitOf(step)->dayOrStep; };
    const bool hasSteps = file.type == Achievement || file.type == PremiumPass;
    const bool hasDays = file.type == Connect || file.type == ReturnUser;
    for (const TempEventMailRewardItem& step : file.rewards) {
        if (hasSteps && !step.type.empty() && dayOf(step) < 1)
            faults += format(" nobody gets {0}: steps have an a_day from 1 on", step.id);
        if (file.type == GlobalDrop && unitOf(step)->rate <= 0)
            faults += format(" nobody finds {0}: it has no rate", step.id);
    }
    if (hasDays && !file.rewards.empty() && std::ranges::count(file.rewards, 0, dayOf) == 0)
        faults += " the first day brings nothing: its a_day is 0";
    constexpr EventDataType unknown[] = {ConnectGlobalFieldReward, NpcSummon, HuntNpcSummon};
    if (std::ranges::count(unknown, file.type) > 0) faults += " the game has nothing to show for its type";
    return faults;
}

// Whoever draws anything else would have a sword that nobody can wear, or another thing than the card shows.
std::string faultsOfCards(const EventFile& file) {
    if (file.type != EventDataType::EventGame_RandomPick) return {};
    std::string faults;
    for (const TempEventMailRewardItem& step : file.rewards) {
        if (step.type != MailRewardItemTypeText::Material || step.count != "1")
            faults += " a card holds one piece of a material, not" + gift(step);
    }
    const int32_t most = Data::LoadedTable<RandomPickTable>().GetMaxCardLimitCount();
    if (std::cmp_greater(file.rewards.size(), most)) faults += format(" only its first {0} are drawn", most);
    return faults;
}

bool isCalendar(EventDataType type) {
    using enum EventDataType;
    constexpr EventDataType all[] = {Attendance_7, Attendance_14, Attendance_30, ReturnUser};
    return std::ranges::count(all, type) > 0;
}

std::string faultsOf(const EventFile& file, const std::string& json) {
    EventFile full;
    // With one empty step the sample shows unknownKeys the keys of a step, too; an empty list
    // would have none to compare with.
    full.rewards.emplace_back();
    std::string faults = unknownKeys(json, full);
    if (!isUtf8(json)) faults += " it is not in UTF-8";
    if (file.number < 1 || file.number > 999) faults += " number";
    faults += faultsOfTime(file);
    for (const auto& [name, text] : {std::pair("title", file.title), {"message", file.message}}) {
        const Text tag = text.empty() ? Text() : LanguageTable::lackingTag(text.get());
        if (tag.present()) faults += format(" its {0} lacks {1}", name, tag);
    }
    faults += faultsOfSteps(file) + faultsOfDays(file) + faultsOfCards(file);
    if (file.type == EventDataType::None) faults += " it needs a type";
    const bool hasCalendar = Data::AttendanceTable()->Get(file.checkValue);
    if (EventDataInfo::isEventAbleType(file.type) && file.rewards.empty() && !hasCalendar)
        faults += " it has no rewards";
    if (isCalendar(file.type) && file.restrictType != EventRestrictType::User)
        faults += " players see it only with the restrictType \"User\"";
    return faults;
}

// Tells when one with dates is on. Else nobody notices one that is over, as its year is the last one.
void tellTimes(const std::string& path, const EventFile& file) {
    if (file.from.empty() && file.until.empty()) return;
    // Only files without faults come here, so INT32_MAX stands just for a missing last day, and
    // such an event is never over.
    const bool isOver = dayOf(file.until).value_or(INT32_MAX) < TimeUtil::getGameDay();
    std::string times = isOver ? "was on" : "is on";
    if (!file.from.empty()) times += " from " + file.from.get();
    if (!file.until.empty()) times += " until " + file.until.get();
    if (file.startHour != file.endHour)
        times += format(", from hour {0} to {1} of each day", file.startHour, file.endHour);
    Logger::Info(format("The event {0} {1}", path, times));
}

} // namespace

std::vector<EventFile> EventFile::readAll() {
    std::vector<std::pair<std::string, EventFile>> found;
    for (const std::string& path : FileSystemDataProvider::listFiles("cab_table", "LiveEvents", ".json")) {
        const std::string json = FileSystemDataProvider::loadCSV("cab_table", path);
        std::unique_ptr<EventFile> file;
        std::string faults = " it cannot be read";
        try {
            file = JsonSerialize::parseJson<EventFile>(json);
            // The results are thrown away: a step that would throw in addRewards does so here,
            // where it costs only this file.
            if (file) std::ranges::for_each(file->rewards, unitOf);
            if (file) faults = faultsOf(*file, json);
        } catch (const std::exception& e) { // else all others would be missing from its first day on
            file = nullptr;
            faults += format(": {0}", e.what());
        }
        if (!faults.empty()) {
            Logger::Error("The event " + path + " is wrong:" + faults);
        } else if (file) {
            tellTimes(path, *file);
        }
        // Faults alone leave no file out: it goes if it could not be read, or if runOn could not
        // divide by its days.
        if (!file || file->days <= 0) continue;
        file->path = "LiveEvents/" + std::filesystem::path(path).filename().string();
        found.emplace_back(path, *file);
    }
    // Whoever copies a file forgets the number. Players are in the event that has begun first.
    std::ranges::stable_sort(found, {}, [](const auto& each) { return dayOf(each.second.from).value_or(0); });
    std::vector<EventFile> files;
    for (const auto& [path, file] : found) {
        // The files are sorted by their first day, so of two with one number the earlier stays,
        // and a file without a first day, which counts as 0, comes before those with one. Where
        // the days are equless, the order of the listing decides.
        if (std::ranges::count(files, file.number, &EventFile::number) == 0) {
            files.push_back(file);
        } else {
            Logger::Error("The event " + path + " is left out: another event has its number");
        }
    }
    return files;
}

} // namespace game
