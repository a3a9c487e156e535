#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "data/events/EventDataInfo.h"
#include "data/events/EventRewardText.h"

namespace game {

// A live event as its file in sampledata/cab_table/LiveEvents/ has it. Titles and messages are in all
// languages: "<en>Welcome<ko>환영합니다".
class EventFile {
public:
    int32_t number = 0; // its own among all events, from 1 to 999
    EventDataType type = EventDataType::None;
    EventRestrictType restrictType = EventRestrictType::None;
    Text title, message, bgurl;
    int32_t days = 28; // that it lasts, until it begins anew
    // The first day and the last one, "2026-10-30": none for one that runs all the time. Whoever comes later
    // has by mail what he had not fetched, as long as its file is there.
    Text from, until;
    // In which it is on each day, and counts; the same for all day. In summer time 18 is 19 o'clock, as the
    // game's days begin an hour later then.
    int32_t startHour = 0, endHour = 0;
    // What they say depends on the type. An event pass has two files for each of its days, which is the
    // subType; all have as many `days`. With a checkValue, such as 3, these are for who buys a store entry: a
    // PremiumPass by the rewardId1 "premiumpass/3", an Achievement by "levelcheck/3", a StarterPack by
    // "starter/3".
    int32_t checkValue = 0;
    uint32_t subType = 0;
    uint32_t destroyDays = 0; // how long ago things may have been lost that it brings back
    // In the operators' form, see EventRewardText.h, but numbers that are 0 may be left out, and things stand
    // by their names. Each has its place in this list as its pos, and {} leaves one empty. The a_day of
    // Connect and ReturnUser counts from 0, that of steps from 1; the rate of a GlobalDrop is its chance at
    // each kill, 0.05 for 5 %. None: the calendar of the checkValue.
    std::vector<TempEventMailRewardItem> rewards;
    JSON_MEMBERS(number, type, restrictType, title, message, bgurl, days, from, until, startHour, endHour,
                 checkValue, subType, destroyDays, rewards)

    std::string path; // of the file, below that of the tables: the game may move to another folder

    // Whoever writes one reads in the log what is wrong with it. One that cannot run is left out.
    static std::vector<EventFile> readAll();

    bool isOn(int32_t gameDay) const;
    bool hasBegun(uint32_t time) const; // by then, in USec, whether or not it was over
    std::shared_ptr<EventDataInfo> runOn(int32_t gameDay) const;  // its run of that day
    std::shared_ptr<EventDataInfo> runOf(uint64_t eventId) const; // that had this id

private:
    void addRewards(EventDataInfo& event) const;
};

} // namespace game
