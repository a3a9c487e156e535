#pragma once

#include <array>

#include "records/base/TeamCombinedElementSchemaBase.h"

namespace game {

class EventDataInfo;
class QuestInfo;

// How far a character, or an account, has come in a live event. The subId is the event's.
class EventDataSchema : public TeamCombinedElementSchemaBase_ULong {
public:
    static constexpr int32_t MaxProgressSlotCount = 28;

    int32_t serveridx = 0;     // the game server that runs the event
    int32_t day = 0;           // of the event, from 1
    int32_t rewardedDay = 0;   // the last one whose reward was taken; -1 for events without such days
    int64_t rewardInfoBit = 0; // the days whose rewards were taken: ask checkRewardInfoBit
    // Numbers that each kind of event uses as it likes, in the columns progressValue_1 to progressValue_28.
    std::array<int32_t, MaxProgressSlotCount> progressValues{};
    uint32_t startTime = 0; // USec, when the character joined

    EventDataSchema() = default;
    EventDataSchema(uint64_t teamId, uint64_t eventId, int32_t serveridx)
        : TeamCombinedElementSchemaBase_ULong(teamId, eventId), serveridx(serveridx) {}
    // Joins now.
    EventDataSchema(uint64_t teamId, const EventDataInfo& event);

    uint64_t eventId() const { return subId; }

    // Days that are 64 apart share a mark.
    bool checkRewardInfoBit(int32_t day) const { return (rewardInfoBit & rewardBit(day)) != 0; }
    void passRewardInfoBit(int32_t day) { rewardInfoBit |= rewardBit(day); }

    // Positions count from 0. Others than these 28 read as 0 and take nothing.
    int32_t getProgressByPos(int32_t pos) const;
    void setProgressByPos(int32_t pos, int32_t value, bool onlyIfBigger);
    void addProgressByPos(int32_t pos, int32_t amount); // never lowers it

    // A quest takes the first three positions.
    void applyByQuestInfo(const QuestInfo& quest);
    QuestInfo BuildQuestInfo() const;

    template <class Members>
    void jsonMembers(Members& members) const {
        members.add("teamId, subId, serveridx, day, rewardedDay, rewardInfoBit, startTime",
                    {teamId, subId, serveridx, day, rewardedDay, rewardInfoBit, startTime});
        for (std::size_t i = 0; i < progressValues.size(); ++i) {
            members.add(progressKeys[i], {progressValues[i]});
        }
    }

protected:
    void doSync(ISynchronizer& s) override;

private:
    static const std::array<const char*, MaxProgressSlotCount> progressKeys;

    static int64_t rewardBit(int32_t day) { return int64_t{1} << (day & 63); }
};

} // namespace game
