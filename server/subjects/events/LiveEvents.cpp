#include "server/subjects/events/LiveEvents.h"

#include <algorithm>
#include <set>
#include <utility>

#include "core/time/IsToday.h"
#include "messages/achievements/Achievements.h"
#include "messages/events/EventNotices.h"
#include "records/events/EventDataSchema.h"
#include "records/events/EventUserInfo.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/accounts/Account.h"
#include "server/subjects/events/Attendance.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/EventFile.h"
#include "server/subjects/events/EventGames.h"
#include "server/subjects/events/EventVersions.h"
#include "server/subjects/store/Purchases.h"
#include "state/events/BattlePassEventHandlerBase.h"
#include "state/events/DoneBefore.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/StoreRewardInfoCreator.h"

namespace game {
namespace {

struct RunningEvents {
    LiveEvents::Events events; // of that day
    int32_t day = -1;
};
const SharedState<RunningEvents> runningEvents("runningliveevents");

// --- What players have of them ---

const AccountState<EventUserInfo> accountEvents("liveevents");

bool isOfAccount(const EventDataInfo& event) {
    return event.restrictType == EventRestrictType::User;
}

// Others are opened by the store, or are for whoever was away.
bool isJoinedByAll(const EventDataInfo& event) {
    return EventDataInfo::isEventAbleType(event.eventType) && !event.isSpecialType() &&
           !event.isStoreCtrlAchievement() && !event.isStoreCtrlPremiumPass() &&
           event.eventType != EventDataType::StarterPack && event.eventType != EventDataType::ReturnUser;
}

bool isAmong(const LiveEvents::Events& events, uint64_t eventId) {
    return std::ranges::find(events, eventId, &EventDataInfo::eventId) != events.end();
}

// Sends the player by mail what he has not taken of events that are over, and removes his records of them.
// They stay as long as an event may go on: he would have the same rewards again, and lose what he has paid
// for.
template <class Rows>
void forgetOver(Player& player, Rows& rows, const LiveEvents::Events& running) {
    const auto runs = [&](const auto& row) {
        return std::ranges::any_of(
            running, [&](const auto& event) { return EventVersions::isIn(player.server, *event, *row); });
    };
    for (const auto& row : rows) {
        const EventFile* const file =
            row && !runs(row) ? EventVersions::fileOf(player.server, *row) : nullptr;
        if (file) Leftovers::send(player, file->runOf(row->eventId()), row);
    }
    std::erase_if(rows, [&](const auto& row) {
        return !row || !(runs(row) || EventVersions::mayGoOn(player.server, *row));
    });
}

bool countsDays(const EventDataInfo& event) {
    const bool isAttendance =
        EventDataInfo::isEventAbleType(event.eventType) && event.eventType < EventDataType::ReturnUser;
    return isAttendance || event.eventType == EventDataType::StarterPack;
}

// Counts a new day for events that count the days of play. Clients do the same for the account.
void beginDay(int32_t& lastDay, const LiveEvents::Events& running, const auto& findRow) {
    const int32_t today = TimeUtil::getGameDay();
    if (std::exchange(lastDay, today) == today) return;
    for (const auto& event : running) {
        const auto row = countsDays(*event) ? findRow(event->eventId) : nullptr;
        if (row && row->day < event->GetMaxRewardNum()) ++row->day;
    }
}

struct CountedDay { // the last one
    int32_t day = 0;
    void sync(ISynchronizer& s) { s.sync("day", day); }
};
const CharacterState<CountedDay> countedDay("countedeventday");

constexpr int32_t daysAway = 7; // that make somebody a returning player

void welcomeBack(Player& player, const LiveEvents::Events& running) {
    for (const auto& event : running) {
        if (event->eventType == EventDataType::ReturnUser) LiveEvents::rowOf(player, *event);
    }
}

// Whether the event goes by the calendar, so that its days pass even when the player is away.
bool followsCalendar(const EventDataInfo& event) {
    const bool isPass = event.eventType == EventDataType::PremiumPass && event.subType == PrePassDay::Day1 &&
                        !event.isStoreCtrlPremiumPass();
    return isPass || EventDataTypeUtil::IsConnect(event.eventType);
}
int32_t dayOf(const EventDataInfo& event) { // of its run, from 1 on
    return TimeUtil::getGameDay() - TimeUtil::getGameDay(event.startTime) + 1;
}
// Brings events that go by the calendar up to date. The player takes part from the first day on, because
// clients only ask for gifts of events that they know.
void followCalendar(Player& player, const LiveEvents::Events& running) {
    for (const auto& event : running) {
        if (!followsCalendar(*event)) continue;
        const bool isNew = !LiveEvents::findRow(player, *event);
        const auto row = LiveEvents::rowOf(player, *event);
        const int32_t day = dayOf(*event);
        if (event->eventType == EventDataType::PremiumPass) {
            row->day = day;
        } else if (event->isActivated(TimeUtil::GetCurrentUSec())) {
            const int32_t next = std::min(day, event->GetMaxRewardNum() + 1);
            // Its badge asks whether he has taken anything.
            if (std::exchange(row->day, next) != next) row->rewardedDay = 0;
        } else if (isNew) {
            row->day = 0; // nothing is due yet
        }
    }
}

// Whether this is the day of the pass. If it was paid shortly before midnight, it counts when that day comes
// again.
bool isItsDay(const EventDataInfo& bought) {
    return !bought.isStoreCtrlPremiumPass() || std::cmp_equal(bought.subType, dayOf(bought));
}

// The free track that belongs to a bought one; null for none. Steps that the player has done before buying
// the pass count there, too.
std::shared_ptr<EventDataSchema> freeTrackOf(const Player& player, const EventDataInfo& bought) {
    if (!bought.isStoreCtrlPremiumPass()) return nullptr;
    for (const auto& event : LiveEvents::all(player.server)) {
        const bool isIt = event->eventType == EventDataType::PremiumPass &&
                          event->subType == bought.subType && !event->isStoreCtrlPremiumPass();
        if (isIt) return LiveEvents::findRow(player, *event);
    }
    return nullptr;
}

// --- What they do counts ---

// Counts what was done before the event, such as levels. Otherwise a player of the highest level could never
// do these steps.
void countEarlier(const Player& player, const EventDataInfo& event) {
    const auto row = event.isTodayProgressAble() ? LiveEvents::findRow(player, event) : nullptr;
    if (!row) return;
    for (const auto& unit : event.rewards) {
        const int32_t done = doneBefore(*player.team, unit->achievementTaskType);
        if (done > 0) row->setProgressByPos(unit->pos, done, true);
    }
}

bool counts(const EventRewardItemUnit& unit, const Deed& deed) {
    return unit.achievementTaskType == deed.task && deed.isFor(unit.achievementTarget.get());
}

// Some count only at certain hours what players do. What they are by then counts whenever they came to it.
bool countsNow(const Player& player, const EventDataInfo& event, const Deed& deed) {
    return event.isTodayProgressAble() &&
           (event.isActivated(TimeUtil::GetCurrentUSec()) || doneBefore(*player.team, deed.task) > 0);
}

void countDeed(Player& player, const Deed& deed) {
    if (!player.team) return;
    for (const auto& event : LiveEvents::all(player.server)) {
        const auto row = LiveEvents::findRow(player, *event);
        // Passes count by themselves, and would find that he has attended them.
        if (std::ranges::none_of(*event->rewards, [&](const auto& unit) { return counts(*unit, deed); }))
            continue;
        if (!row || !countsNow(player, *event, deed) || !noteAttendance(player, *event, deed)) continue;
        std::set<int32_t> places; // steps may share one
        for (const auto& unit : event->rewards) {
            if (!counts(*unit, deed) || !places.insert(unit->pos).second) continue;
            unit->accumulate ? row->addProgressByPos(unit->pos, deed.count)
                             : row->setProgressByPos(unit->pos, deed.count, true);
        }
        LiveEvents::tellProgress(player, row);
    }
}
const DeedCounter events(countDeed);

// Counts this day for the events that run. Whoever is there at the hours of an event attends it, though his
// day has begun before.
void countAttendance(Player& player) {
    countDeed(player, {AchievementTaskType::Attendance});
}

// --- A new day may bring others ---

List<std::shared_ptr<EventDataInfo>> eventsFor(const Player& player, bool (*isMeant)(EventDataType)) {
    LiveEvents::Events list = LiveEvents::all(player.server);
    std::erase_if(list, [=](const auto& event) { return !isMeant(event->eventType); });
    return list;
}
bool isGame(EventDataType type) {
    using enum EventDataType;
    return type == BringBack || type == BattlePass || (type >= EventGame_RandomPick && type < BattlePass);
}
bool raisesDrops(EventDataType type) {
    return type == EventDataType::Hottime || type == EventDataType::GlobalDrop;
}

// Tells of events that open quests and recipes. Some open them only at certain hours.
void tellOpeners(Player& player) {
    NetMsg::SpecialInfoList news;
    news.specialInfolist = LiveEvents::openers(player.server);
    player.push(news);
}
void tellNewHour(GameServer& server) {
    for (Player* const player : server.playing()) {
        tellOpeners(*player);
        countAttendance(*player);
    }
}
const Chore newHour(tellNewHour, TimeUtil::getGameHour);

struct Told {
    LiveEvents::Events events;
};
const SharedState<Told> told("toldliveevents");

void tellNewEvents(GameServer& server) {
    if (server.byCharacter.empty()) return; // there may be no tables yet
    LiveEvents::Events& before = told.of(server).events;
    const LiveEvents::Events& now = LiveEvents::all(server);
    if (before == now) return;
    NetMsg::EventData_DeleteData over;
    NetMsg::EventData_NewData begun; // one is enough: clients then ask for all
    for (const auto& event : LiveEvents::listed(server)) {
        if (!isAmong(before, event->eventId)) begun.eventDataInfos = {event};
    }
    for (const auto& event : std::exchange(before, now)) {
        if (!isAmong(now, event->eventId)) over.eventIds.edit().push_back(event->eventId);
    }
    for (Player* const player : server.playing()) {
        LiveEvents::begin(*player);
        player->pushWaiting();
        tellOpeners(*player);
        if (!over.eventIds.empty()) player->push(over);
        if (!begun.eventDataInfos.empty()) player->push(begun);
    }
}
const Chore news(tellNewEvents);

// Clients only count the days of attendance by themselves, and only those of accounts.
bool isCountedHere(const EventDataInfo& event) {
    return followsCalendar(event) || (countsDays(event) && !isOfAccount(event));
}
void tellNewDay(GameServer& server) {
    for (Player* const player : server.playing()) {
        LiveEvents::refresh(*player);
        for (const auto& event : LiveEvents::all(server)) {
            const auto row = isCountedHere(*event) ? LiveEvents::findRow(*player, *event) : nullptr;
            if (row) LiveEvents::tellProgress(*player, row);
        }
    }
}
const Chore newDay(tellNewDay, TimeUtil::getGameDay);

} // namespace

const LiveEvents::Events& LiveEvents::all(GameServer& server) {
    auto& [events, day] = runningEvents.of(server);
    const int32_t today = TimeUtil::getGameDay();
    if (std::exchange(day, today) == today) return events;
    Events next = EventVersions::runsOn(server, today);
    for (auto& event : next) {
        const auto known = std::ranges::find(events, event->eventId, &EventDataInfo::eventId);
        if (known != events.end()) event = *known;
    }
    std::ranges::sort(next, {}, &EventDataInfo::eventId);
    return events = next;
}

std::shared_ptr<EventDataInfo> LiveEvents::find(const Player& player, uint64_t eventId) {
    const Events& events = all(player.server);
    const auto found = std::ranges::find(events, eventId, &EventDataInfo::eventId);
    require(found != events.end(), "event.over");
    return *found;
}

LiveEvents::Events LiveEvents::listed(GameServer& server) {
    Events events = all(server);
    std::erase_if(events, [](const auto& event) {
        return !EventDataInfo::isEventAbleType(event->eventType) || event->isSpecialType();
    });
    return events;
}
LiveEvents::Events LiveEvents::openers(GameServer& server) {
    Events events = all(server);
    const uint32_t now = TimeUtil::GetCurrentUSec();
    std::erase_if(events,
                  [=](const auto& event) { return !event->isSpecialType() || !event->isActivated(now); });
    return events;
}
std::shared_ptr<EventDataInfo> LiveEvents::findOpening(const Player& player, AchievementTaskType task,
                                                       int32_t what) {
    std::shared_ptr<EventDataInfo> closed; // another one may open the same at this hour
    for (const auto& event : all(player.server)) {
        if (!event->isSpecialType(task) || event->rewards->front()->condition != what) continue;
        if (event->isActivated(TimeUtil::GetCurrentUSec())) return event;
        if (!closed) closed = event;
    }
    return closed;
}

HotTimes LiveEvents::hotTimes(const Player& player) {
    Events events = all(player.server);
    const uint32_t now = TimeUtil::GetCurrentUSec();
    std::erase_if(events, [=](const auto& event) { return !event->isActivated(now); });
    return HotTimes(events);
}

EventUserInfo& LiveEvents::ofAccount(const Player& player) {
    EventUserInfo& account = accountEvents.of(player);
    if (!account.info) account.info = std::make_shared<EventDataUserSchema>(player.account->id);
    return account;
}

std::shared_ptr<EventDataSchema> LiveEvents::findRow(const Player& player, const EventDataInfo& event) {
    return isOfAccount(event) ? ofAccount(player).GetEventDataSchema(event.eventId)
                              : player.team->findEventDataSchema(event.eventId);
}
std::shared_ptr<EventDataSchema> LiveEvents::rowOf(Player& player, const EventDataInfo& event) {
    if (const auto row = findRow(player, event)) return row;
    const uint64_t owner = isOfAccount(event) ? player.account->id : player.team->Id();
    const auto row = std::make_shared<EventDataSchema>(owner, event);
    return isOfAccount(event) ? ofAccount(player).updateEventDataSchema(row)
                              : player.team->updateEventDataSchema(row);
}

void LiveEvents::tellProgress(Player& player, const std::shared_ptr<EventDataSchema>& row) {
    NetMsg::EventAchievementChangeNotify news;
    news.eventList = {row};
    player.push(news);
}

std::unique_ptr<RewardInfo> LiveEvents::open(Player& player, const StoreData& entry) {
    const auto find = [&](EventDataType type, int32_t number) -> const EventDataInfo* {
        const auto found = std::ranges::find_if(all(player.server), [&](const auto& event) {
            return event->eventType == type && event->checkValue == number;
        });
        return found == all(player.server).end() ? nullptr : found->get();
    };
    struct Lookup {
        explicit Lookup(StoreRewardInfoCreator::GetEventDataInfo find) {
            StoreRewardInfoCreator::Init({}, std::move(find));
        }
        ~Lookup() { StoreRewardInfoCreator::Init({}, {}); } // also when the entry names no number
    };
    const Lookup lookup(find);
    auto reward = StoreRewardInfoCreator::Create(*player.team, entry, 1, player.team->platform);
    require(reward->contentOpen->hasContents(), "event.over");
    for (const auto& row : reward->contentOpen->eventSchemas) {
        const auto event = LiveEvents::find(player, row->eventId());
        require(!findRow(player, *event), "event.joined");
        require(isItsDay(*event), "event.otherday");
        if (const auto free = freeTrackOf(player, *event)) row->progressValues = free->progressValues;
    }
    return reward;
}
void LiveEvents::join(Player& player, const std::shared_ptr<EventDataSchema>& row) {
    const auto event = find(player, row->eventId());
    isOfAccount(*event) ? ofAccount(player).updateEventDataSchema(row)
                        : player.team->updateEventDataSchema(row);
}

void LiveEvents::refresh(Player& player) {
    const Events& running = all(player.server);
    EventUserInfo& account = ofAccount(player);
    forgetOver(player, account.eventList.edit(), running);
    forgetOver(player, player.team->teamEvents, running);
    const int32_t lastDay = account.info->checkedGameDay;
    // For how long the player was away, since some offers depend on it. It stays the same until he leaves,
    // even past midnight.
    const bool hasComeToday = isToday(player.team->team.lastLoginTime);
    if (lastDay > 0 && lastDay < TimeUtil::getGameDay() && hasComeToday)
        account.preConnectDay = TimeUtil::getGameDay() - lastDay;
    beginDay(account.info->checkedGameDay, running,
             [&](uint64_t eventId) { return account.GetEventDataSchema(eventId); });
    beginDay(countedDay.of(player).day, running,
             [&](uint64_t eventId) { return player.team->findEventDataSchema(eventId); });
    if (lastDay > 0 && TimeUtil::getGameDay() - lastDay >= daysAway) welcomeBack(player, running);
    for (const auto& event : running) {
        BattlePassEventHandlerBase::forgetEarlierPass(*event, *player.team, purchases.of(player));
        if (isJoinedByAll(*event) && !EventDataTypeUtil::IsConnect(event->eventType)) rowOf(player, *event);
    }
    followCalendar(player, running);
    for (const auto& event : running) countEarlier(player, *event);
}

void LiveEvents::begin(Player& player) {
    refresh(player);
    countAttendance(player);
    NetMsg::EventGameList games;
    games.list = eventsFor(player, isGame);
    player.pushLater(games);
    NetMsg::GlobalDropEventList drops;
    drops.eventDataInfos = eventsFor(player, raisesDrops);
    player.pushLater(drops);
}

} // namespace game
