// Achievements and daily missions: what characters do counts in them, and each step brings its reward once.
#include "messages/achievements/Achievements.h"

#include <algorithm>

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/AchievementTable.h"
#include "records/quests/AchievementSchema.h"
#include "records/quests/DailyMissionSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/events/AchievementProgress.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/operators/Managers.h"
#include "state/quests/DailyQuests.h"
#include "state/rewards/RewardInfo.h"

namespace game {
namespace {

using namespace NetMsg;

// --- What they do counts ---

// Calls `work` with the character's achievements or daily missions, whichever the row belongs to.
template <class Work>
auto withRowsOf(TeamInfo& team, const AchievementData& row, Work work) {
    return row.type == AchievementType::Achievement ? work(team.achievement) : work(team.dailymission);
}

// Counts a deed for all achievements that ask for it, and gives those that have changed.
AchievementSetProgressNotify count(Player& player, const Deed& deed) {
    AchievementSetProgressNotify news;
    for (const AchievementData* const row : Data::AchievementTable()->GetAll()) {
        if (row->taskType != deed.task || !deed.isFor(row->taskReq.get())) continue;
        if (row->isUpdateReq()) continue; // clients count it by the clock: see below
        withRowsOf(*player.team, *row, [&](auto& rows) {
            const auto changed = deed.isLevel() ? rows.setProgress(row->id, deed.count)
                                                : rows.addProgress(row->id, deed.count);
            if (changed) news.progress.edit()[row->id] = changed->progress;
        });
    }
    return news;
}
void countDeed(Player& player, const Deed& deed) {
    if (!player.team) return;
    const auto news = count(player, deed);
    if (!news.progress->empty()) player.push(news);
}
const DeedCounter achievements(countDeed);

// --- The time of play ---

struct TimeOfPlay {
    int32_t seconds = 0; // today
    void sync(ISynchronizer& s) { s.sync("seconds", seconds); }
};
const CharacterState<TimeOfPlay> timeOfPlay("timeofplay");

// Counts the minutes of play. Clients count them as well, so they are only told when they begin anew.
AchievementSetProgressNotify countMinutes(Player& player) {
    AchievementSetProgressNotify news;
    const AchievementData* const row =
        Data::AchievementTable()->GetDailyMissionByType(AchievementTaskType::PlayTimeTotal);
    if (!row) return news;
    player.team->dailymission.setProgress(row->id, timeOfPlay.of(player).seconds / 60);
    news.progress.edit()[row->id] = player.team->dailymission.getProgress(row->id);
    return news;
}

struct DaysInRow {
    int32_t count = 0; // on which he was there, up to today
    void sync(ISynchronizer& s) { s.sync("count", count); }
};
const CharacterState<DaysInRow> daysInRow("daysinrow");

// Whether it was a new day for the character.
bool beginDay(Player& player) {
    const int32_t today = TimeUtil::getGameDay();
    const int32_t before = std::exchange(player.team->team.dailyMissionDay, today);
    if (before == today) return false;
    int32_t& days = daysInRow.of(player).count;
    days = before == today - 1 ? days + 1 : 1;
    player.team->dailymission.Clear();
    reopenDailyQuests(player.team->quest);
    timeOfPlay.of(player).seconds = 0;
    return true;
}

void tellNewDay(Player& player) {
    Deed{AchievementTaskType::Attendance}.tell(player);
    Deed{AchievementTaskType::AttendanceInRow, {}, daysInRow.of(player).count}.tell(player);
}

void addTime(Player& player, uint32_t passed) {
    int32_t& seconds = timeOfPlay.of(player).seconds;
    const int32_t minutes = seconds / 60;
    seconds += static_cast<int32_t>(passed);
    if (seconds / 60 > minutes)
        Deed{AchievementTaskType::PlayTimeTotal, {}, seconds / 60 - minutes}.tell(player);
}

struct Clock {
    uint32_t now = 0;
};
const SharedState<Clock> clockOfPlay("clockofplay");

void passTime(GameServer& server) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const uint32_t before = std::exchange(clockOfPlay.of(server).now, now);
    if (before == 0 || before >= now) return;
    for (Player* const player : server.playing()) {
        addTime(*player, now - before);
        if (!beginDay(*player)) continue;
        AchievementResetDailyMission news;
        news.day = player->team->team.dailyMissionDay;
        news.lastLoginTime = player->team->team.lastLoginTime;
        player->push(news);
        LiveEvents::refresh(*player); // those that begin today count this day, too
        tellNewDay(*player);
    }
}
const Chore time(passTime);

// --- Rewards ---

// Gives the reward of an achievement's next step.
template <class Rows>
std::shared_ptr<RewardInfo> take(Player& player, Rows& rows, const AchievementData& row) {
    const int32_t step = rows.getStep(row.id);
    auto reward = Earnings::draw(player, {row.getStepReward(step)});
    if (!reward) reward = std::make_shared<RewardInfo>();
    Earnings::makeRoom(player, *reward);
    rows.setStep(row.id, step + 1);
    player.reward(reward.get());
    return reward;
}

template <class Rows>
bool isDue(const Rows& rows, int32_t id) {
    const auto found = rows.infos.find(id);
    return found != rows.infos.end() && found->second->isCompletable();
}

// Counts the taken steps for achievements that ask for a number of other achievements.
void countTaken(Player& player, const AchievementData& row, int32_t steps) {
    using enum AchievementTaskType;
    const auto task = row.type == AchievementType::Achievement ? AchievementCount : DailyMissionCount;
    if (row.taskType != task && steps > 0) Deed{task, {}, steps}.tell(player);
}

void takeReward(Player& player, const ReceiveAchievementReward& request,
                ReceiveAchievementReward::Result& reply) {
    const AchievementData* const row = Data::AchievementTable()->Get(request.achievementId);
    require(row != nullptr, "achievement.notyet");
    if (row->isUpdateReq()) countMinutes(player);
    withRowsOf(*player.team, *row, [&](auto& rows) {
        require(isDue(rows, row->id), "achievement.notyet");
        reply.reward = take(player, rows, *row);
        reply.newstep = rows.getStep(row->id);
        reply.progress = rows.getProgress(row->id);
    });
    countTaken(player, *row, 1);
}

void takeRewards(Player& player, const ReceiveAchievementRewardAll& request,
                 ReceiveAchievementRewardAll::Result& reply) {
    const auto minutes = countMinutes(player);
    bool isAnyDue = false;
    for (const AchievementData* const row : Data::AchievementTable()->GetAll()) {
        if (static_cast<int32_t>(row->type) != request.achievementType) continue;
        withRowsOf(*player.team, *row, [&](auto& rows) {
            const int32_t before = rows.getStep(row->id);
            while (isDue(rows, row->id)) {
                isAnyDue = true;
                reply.rewards.edit().push_back(take(player, rows, *row));
            }
            const auto news = std::make_shared<ReceiveAchievementRewardAll::AchievementStep>();
            news->achievementId = row->id;
            news->progress = rows.getProgress(row->id);
            news->step = rows.getStep(row->id);
            if (news->step == before) return;
            reply.newsteps.edit().push_back(news);
            countTaken(player, *row, news->step - before);
        });
    }
    require(isAnyDue, "achievement.notyet");
    if (!minutes.progress->empty()) player.push(minutes); // clients begin their count anew
}

// Treats a step, for testers, as if the character had done all that it takes.
void cheat(Player& player, const CheatAchievement& request) {
    needCheats(player);
    const AchievementData* const row = Data::AchievementTable()->Get(request.achievementId);
    require(row != nullptr, "command.unknown");
    AchievementSetProgressNotify news;
    withRowsOf(*player.team, *row, [&](auto& rows) {
        rows.setProgress(row->id, row->getReqNum(rows.getStep(row->id)));
        news.progress.edit()[row->id] = rows.getProgress(row->id);
    });
    player.push(news);
}

const Answers rewards(takeReward, takeRewards, cheat);

} // namespace

// The level of the one that has grown most, 0 for none.
static int32_t bestLevel(const auto& companions) {
    int32_t best = 0;
    for (const auto& each : companions) best = std::max(best, each->level);
    return best;
}

void AchievementProgress::begin(Player& player) {
    if (beginDay(player)) tellNewDay(player);
    count(player, {AchievementTaskType::MonsterLevel, {}, player.team->level()});
    count(player, {AchievementTaskType::PetMaxLevel, {}, bestLevel(player.team->petList)});
    count(player, {AchievementTaskType::VehicleMaxLevel, {}, bestLevel(player.team->vehicleList)});
    countMinutes(player);
}

} // namespace game
