// The events that run, how far players are in them, and what they get for it.
#include "messages/events/EventDataList.h"
#include "messages/events/EventNotices.h"
#include "messages/events/EventRewards.h"
#include "records/mail/MailSchema.h"
#include "server/Answers.h"
#include "server/ListParts.h"
#include "server/Player.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/events/EventGames.h"
#include "server/subjects/events/LiveEvents.h"
#include "state/rewards/RewardInfo.h"

namespace game {
namespace {

using namespace NetMsg;

// The list of events goes out through sendInParts, in parts bounded by MaxSize. The reply itself
// carries only how far the player has come: a copy of his account's rows and the rows of his team.
void getEventDataList(Player& player, const GetEventDataList&, GetEventDataList::Result& reply) {
    // Comes before the rows are copied into the reply, so that what it changes in them is already
    // in the answer.
    LiveEvents::refresh(player);
    sendInParts(player, LiveEvents::listed(player.server), &GetEventDataList::Result_EventData::eventInfolist,
                GetEventDataList::MaxSize);
    reply.eventUserInfo = std::make_shared<EventUserInfo>(LiveEvents::ofAccount(player));
    reply.teamEvents = std::vector(player.team->teamEvents.begin(), player.team->teamEvents.end());
}

// Lists the events that open quests and recipes.
void getSpecialInfoList(Player& player, const GetSpecialInfoList&, GetSpecialInfoList::Result& reply) {
    reply.specialInfolist = LiveEvents::openers(player.server);
}

// --- Rewards ---

bool isMet(const EventDataInfo::Units& units, const EventDataSchema& row) {
    // Reaching the condition is enough: with a condition of 5, a progress of 5 is met. Without
    // units the answer is true, as it is for all_of on an empty list.
    return std::ranges::all_of(
        units, [&](const auto& unit) { return row.getProgressByPos(unit->pos) >= unit->condition; });
}

// The days or steps up to the one that he asks for. One that he has not reached refuses all of it.
std::vector<int32_t> dueSteps(EventDataInfo& event, const EventDataSchema& row, int32_t wanted) {
    constexpr const char* otherwise = "event.notyet";
    std::vector<int32_t> due;
    switch (event.eventType) {
        case EventDataType::Achievement:
        case EventDataType::PremiumPass:
            require(event.isTodayProgressAble(), otherwise);
            for (const int32_t step : event.getRewardStepKeys()) {
                // With rewardedDay 2 and wanted 4, the keys 1 to 5 leave 3 and 4: the first two
                // were taken before, and 5 was not asked for.
                if (step <= row.rewardedDay || step > wanted) continue;
                // Nothing is given or noted in here, so a refusal at a later step leaves the
                // earlier ones untaken.
                require(isMet(event.GetRewardItems(step, EventDataInfo::IncludeRewardType::None), row),
                        otherwise);
                due.push_back(step);
            }
            break;
        case EventDataType::StarterPack: // in any order
            // The bit of the day decides here, not rewardedDay. That one holds the highest day
            // taken, so after day 5 the days 1 to 4 would seem taken too.
            require(wanted >= 1 && wanted <= row.day && !row.checkRewardInfoBit(wanted), otherwise);
            return {wanted};
        case EventDataType::Connect: // what he has missed is gone
        case EventDataType::ConnectGlobalFieldReward:
            // On day 4 only 4 can be asked for. If rewardedDay was 2, taking 4 sets it to 4, and
            // day 3 can't be taken any more.
            require(wanted == row.day && row.rewardedDay < wanted, otherwise);
            return {wanted};
        default:
            // With rewardedDay 2, a request for day 5 gives 3, 4 and 5 at once, provided that
            // row.day is at least 5.
            require(wanted <= row.day, otherwise);
            for (int32_t day = row.rewardedDay + 1; day <= wanted; ++day) due.push_back(day);
    }
    // Refuses a request for what was taken already: if wanted is not above rewardedDay, both loops
    // add nothing.
    require(!due.empty(), otherwise);
    return due;
}

// Puts all that one step gives into a single RewardInfo. It changes neither the player nor his
// row, so callers must give the reward and call noteTaken themselves.
std::shared_ptr<EventDataReward> rewardOf(const Player& player, EventDataInfo& event, int32_t step) {
    const auto reward = std::make_shared<EventDataReward>();
    reward->eventId = event.eventId;
    reward->day = static_cast<uint8_t>(step);
    reward->reward = std::make_shared<RewardInfo>();
    for (const auto& unit : event.GetRewardItems(step, EventDataInfo::IncludeRewardType::IncludeAllDays)) {
        // A unit may have only a condition and no item; isMet looks at those, but there is nothing
        // to give.
        if (!unit->rewardItem) continue;
        const auto thing = MailSchema::exConvertToRewardInfo(*unit->rewardItem, player.team->Id());
        reward->reward->Merge(thing.get());
    }
    return reward;
}

// Keeps both records of what was taken: a bit for each step, and the highest step. Taking day 2
// after day 5 sets the bit of 2 and leaves rewardedDay at 5.
void noteTaken(EventDataSchema& row, int32_t step) {
    row.passRewardInfoBit(step);
    row.rewardedDay = std::max(row.rewardedDay, step);
}

// Looks in both the account's and the team's rows, so the caller needn't know which of them holds
// the event. Empty entries stay.
void leave(const Player& player, const EventDataInfo& event) {
    const auto isIts = [&](const auto& row) { return row && row->eventId() == event.eventId; };
    std::erase_if(LiveEvents::ofAccount(player).eventList.edit(), isIts);
    std::erase_if(player.team->teamEvents, isIts);
}

void takeReward(Player& player, const EventDataRewardRequest& request,
                EventDataRewardRequest::Result& reply) {
    const auto event = LiveEvents::find(player, request.eventId);
    require(EventDataInfo::isEventAbleType(event->eventType), "event.notyet");
    LiveEvents::refresh(player);
    // Looked up only after the refresh, so that the checks below see the row as the refresh left
    // it.
    const auto row = LiveEvents::findRow(player, *event);
    require(row != nullptr, "event.notyet");
    // The steps are worked out once, before the first is given. So noteTaken can change
    // rewardedDay inside the loop without changing which steps follow.
    for (const int32_t step : dueSteps(*event, *row, request.day)) {
        const auto reward = rewardOf(player, *event, step);
        // Room is made for each step's reward just before it is given, as the step before may have
        // filled it.
        Earnings::makeRoom(player, *reward->reward);
        player.reward(reward->reward.get());
        reply.rewards.edit().push_back(reward);
        noteTaken(*row, step);
    }
    if (event->isDeleteAble_StartPack_Reward(*row)) { // he may buy another one
        leave(player, *event);
        reply.deleteEventId = event->eventId;
    } else {
        reply.eventDataSchema = row;
    }
}

// The steps that he has done.
std::shared_ptr<RewardInfo> leftSteps(Player& player, const Leftovers::Event& event,
                                      const Leftovers::Row& row) {
    std::shared_ptr<RewardInfo> left;
    for (const int32_t step : event->getRewardStepKeys()) {
        // Steps up to rewardedDay were given before; going over them again would give them twice.
        if (step <= row->rewardedDay) continue;
        const auto units = event->GetRewardItems(step, EventDataInfo::IncludeRewardType::None);
        const bool isGift =
            std::ranges::any_of(units, [](const auto& unit) { return unit->rewardItem != nullptr; });
        // Ends the walk instead of skipping the step. With rewardedDay 1 and steps 2, 3 and 5 met
        // but not 4, only 2 and 3 are given.
        if (!isGift || !isMet(units, *row)) break;
        if (!left) left = std::make_shared<RewardInfo>();
        left->Merge(rewardOf(player, *event, step)->reward.get());
        noteTaken(*row, step);
    }
    return left;
}

// The days to which he has come; of what he has paid for, all.
std::shared_ptr<RewardInfo> leftDays(Player& player, const Leftovers::Event& event,
                                     const Leftovers::Row& row) {
    const bool isPaid = event->eventType == EventDataType::StarterPack;
    // For a pack of 7 days with days 1 and 3 taken, the rest is 2, 4, 5, 6 and 7, even if row.day
    // is only 3. For the other events it would be day 2 alone.
    const int32_t last = isPaid ? event->GetMaxRewardNum() : row->day;
    std::shared_ptr<RewardInfo> left;
    for (int32_t day = 1; day <= last; ++day) {
        if (row->checkRewardInfoBit(day)) continue;
        // Made only when a day is left, so a null result means that there is nothing to give.
        if (!left) left = std::make_shared<RewardInfo>();
        left->Merge(rewardOf(player, *event, day)->reward.get());
        noteTaken(*row, day);
    }
    return left;
}

const Answers events(getEventDataList, getSpecialInfoList, takeReward);
// Connect and ConnectGlobalFieldReward are not in this list, in keeping with dueSteps, which gives
// only their current day.
const Leftovers steps(EventDataType::Achievement, leftSteps),
    passSteps(EventDataType::PremiumPass, leftSteps), week(EventDataType::Attendance_7, leftDays),
    fortnight(EventDataType::Attendance_14, leftDays), month(EventDataType::Attendance_30, leftDays),
    welcome(EventDataType::ReturnUser, leftDays), pack(EventDataType::StarterPack, leftDays);

} // namespace
} // namespace game
