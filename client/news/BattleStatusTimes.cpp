#include "client/news/BattleStatusTimes.h"

#include <algorithm>
#include <array>
#include <optional>
#include <ranges>

#include "client/net/session/Session.h"
#include "client/news/IngamePushManager.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/windows/Ask.h"
#include "client/ui/windows/IMainUI.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/ArenaFieldData.h"
#include "data/field/kinds/GlobalFieldData.h"
#include "data/field/kinds/ShowDownSingleData.h"
#include "data/field/kinds/WorldBossData.h"
#include "data/framework/Data.h"
#include "data/guild/CastlePhase.h"
#include "engine/loop/FrameLoop.h"
#include "messages/guildbattles/GuildPvPSeasonPhase.h"

namespace game {

using enum ContentType;
using FieldInfoDataExtension::RemainSecs;

constinit Event<> BattleStatusTimes::changed;

// What begins or ends within so many seconds asks for the player.
static constexpr int32_t soon = 600;

void BattleStatusTimes::forget() {
    timeInfos_.clear();
    server_timeInfos_.clear();
    running_.clear();
    told_.clear();
    knowsRunning_ = false;
    oldTime_ = 0;
}

void BattleStatusTimes::onFrame() {
    constexpr double interval = 5;
    if (!IMainUI::instance || !Session::getTeamInfo() || FrameLoop::time() - oldTime_ <= interval) return;
    if (ContentLocks::get().isLock(ContentLockType::BattleStatusTime, false)) return;
    oldTime_ = FrameLoop::time();
    UpdateStatus();
}

// --- What the opening hours tell ---

namespace {

using Info = BattleStatusTimes::Info;

std::optional<RemainSecs> timesOf(const std::string& fieldId) {
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    return Data::FieldInfoTable()->GetRemainSecsToStart(fieldId, seconds, day);
}

// Whether it begins or ends within the next minutes, `limit` at most. When less than one whole minute is
// left, it counts as begun or ended.
bool IsAvailableTime(const RemainSecs& times, int32_t limit) {
    const auto isNear = [=](int32_t seconds) { return seconds / 60 >= 1 && seconds / 60 <= limit; };
    return (!times.inPeriod && isNear(times.secsToStart)) || isNear(times.secsToEnd);
}

Info infoOf(const FieldData& field, int32_t endTime, int32_t startTime = 0) {
    Info info;
    info.targetId = field.id;
    info.contentType = field.GetContentType();
    info.endTime = static_cast<uint32_t>(endTime);
    info.startTime = static_cast<uint32_t>(startTime);
    return info;
}

// Those with opening hours that the operators have not closed.
template <class Fields>
auto GetValidFieldDatas(const Fields& fields) {
    return *fields | std::views::filter([](const auto& field) {
        return Data::FieldInfoTable()->Get(field->id) && !ContentLocks::get().isLock_Field(field->id, false);
    });
}

// Adds battles that begin or end within ten minutes. Of several with the same content the last one is kept.
template <class Fields>
void addRare(std::map<ContentType, Info>& rows, const Fields& fields) {
    constexpr int32_t limit = 10;
    for (const auto& field : GetValidFieldDatas(fields)) {
        const auto times = timesOf(field->id);
        if (!times || !IsAvailableTime(*times, limit)) continue;
        Info info = infoOf(*field, times->secsToEnd / 60);
        if (field->type == BattleType::WorldBoss && field->getBoss())
            info.raceType = field->getBoss()->race().ToString();
        rows[info.contentType] = std::move(info);
    }
}

void addShowDown(std::map<ContentType, Info>& rows) {
    const auto& fields = *Data::FieldTable()->showDownSingleFields;
    const auto times = fields.empty() ? std::nullopt : timesOf(fields.front()->id);
    if (times && (times->inPeriod || times->secsToStart <= soon))
        rows[Battle_ShowDownSingle] = infoOf(*fields.front(), times->secsToEnd, times->secsToStart);
}

// Adds the arena, which is listed all the time that it is open.
void addArena(std::map<ContentType, Info>& rows) {
    const auto& fields = *Data::FieldTable()->arenaFields;
    const auto times = fields.empty() ? std::nullopt : timesOf(fields.front()->id);
    if (!times) return;
    const PeriodOfDay* const now = times->inPeriod;
    if (IsAvailableTime(*times, now ? now->endSec - now->startSec : 10))
        rows[Battle_Arena] = infoOf(*fields.front(), times->secsToEnd);
}

// Whether the entry is worth showing. Battles of guilds have long pauses, which are only shown when they are
// about to end.
bool isNews(const Info& info, uint32_t now) {
    if (info.endTime < now) return false;
    const bool isFlag = info.contentType == Battle_GuildPvP, isCastle = info.contentType == Battle_Castle;
    if (!isFlag && !isCastle) return true;
    const auto pause = isFlag ? static_cast<int32_t>(GuildPvPSeasonPhase::OffSeason)
                              : static_cast<int32_t>(CastlePhase::Result);
    return Session::instance()->guildId() != 0 && (info.phase != pause || info.endTime - now <= soon);
}

} // namespace

void BattleStatusTimes::UpdateStatus() {
    timeInfos_.clear();
    UpdateRequestInfo();
    UpdateLocalDatas();
    tellBegun();
    changed();
}
void BattleStatusTimes::UpdateLocalDatas() {
    addRare(timeInfos_, Data::FieldTable()->worldBossDatas);
    addRare(timeInfos_, Data::FieldTable()->globalFieldDatas);
    addShowDown(timeInfos_);
    addArena(timeInfos_);
}

// --- What the server tells ---

// All clients see a phase end at the same moment, and must not all ask then.
void BattleStatusTimes::UpdateRequestInfo() {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const bool isOld =
        std::ranges::any_of(server_timeInfos_, [=](const auto& each) { return each.second.endTime < now; });
    const int32_t delay = requestTimeDelay + MersenneTwister::Range(0, requestTimeDelay);
    if (isOld && FrameLoop::time() - lastRequestedTime_ > delay) RequestServerInfo();
    for (const auto& [type, info] : server_timeInfos_) {
        if (isNews(info, now)) timeInfos_[type] = info;
    }
}

// Asks the server for its times. The last ones are kept until the answer is there.
void BattleStatusTimes::RequestServerInfo() {
    lastRequestedTime_ = FrameLoop::time();
    fetch(this, NetMsg::BattleStatusTime(), [this](const NetMsg::BattleStatusTime::Result& reply) {
        server_timeInfos_.clear();
        for (const auto& info : reply.infoList) {
            if (info) AddTimeInfo(*info);
        }
    });
}
void BattleStatusTimes::AddTimeInfo(const Info& info) {
    server_timeInfos_[info.contentType] = info;
    oldTime_ = 0; // it is shown at once
}
void BattleStatusTimes::Refresh() {
    Logger::Log("RefreshBattleStatus");
    timeInfos_.erase(Battle_FieldBoss);
    server_timeInfos_.erase(Battle_FieldBoss);
    RequestServerInfo();
}

// --- Notices ---

static bool isHeldAtTimes(const FieldInfoData& field) {
    constexpr std::array kinds{Battle_Arena,     Battle_GuildPvP,    Battle_Castle,   Battle_ShowDownSingle,
                               Battle_WorldBoss, Battle_GlobalField, Battle_FieldBoss};
    return !field.periods.empty() && std::ranges::find(kinds, field.contentType) != kinds.end() &&
           !field.isDevelopState() && !ContentLocks::get().isLock_Field(field.id, false);
}

// Tells which battles have begun since the last look. Those that run already when the player signs in are not
// told.
void BattleStatusTimes::tellBegun() {
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    std::vector<std::string> running, begun;
    for (const FieldInfoData* const field : Data::FieldInfoTable()->GetAll()) {
        if (!isHeldAtTimes(*field) || !FieldInfoDataExtension::IsAvailableTime2(field, seconds, day))
            continue;
        running.push_back(field->id);
        const bool isNew = knowsRunning_ && std::ranges::find(running_, field->id) == running_.end();
        if (isNew && ContentLocks::isOpen(field->contentType)) begun.push_back(field->id);
    }
    const auto isOver = [&](const std::string& id) {
        return std::ranges::find(running, id) == running.end();
    };
    if (!begun.empty() || std::ranges::any_of(told_, isOver)) {
        IngamePushManager::Remove(PushType::Battle_Open);
        told_ = begun;
    }
    if (!begun.empty()) IngamePushManager::Push(PushType::Battle_Open, begun);
    running_ = std::move(running);
    knowsRunning_ = true;
}

} // namespace game
