// What a character does counts for the tasks of his quests.
#include <algorithm>
#include <set>

#include "core/random/MersenneTwister.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "data/store/StoreTable.h"
#include "messages/quests/QuestLog.h"
#include "messages/quests/QuestTasks.h"
#include "records/cash/PurchaseSchema.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Tickets.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/contests/TowerClimb.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/SpecialQuests.h"
#include "state/rewards/RewardInfo.h"
#include "state/skills/SkillLearning.h"

namespace game {
namespace {

using namespace NetMsg;

void countQuest(Player& player, const QuestData& row) {
    if (row.category == QuestCategory::Special) SpecialQuests::finish(player, row);
    if (row.category == QuestCategory::Daily) Deed{AchievementTaskType::QuestDailyAccum}.tell(player);
    if (row.category == QuestCategory::Weekly) Deed{AchievementTaskType::QuestWeeklyAccum}.tell(player);
    const auto followsIt = [&](const QuestData* each) {
        return each->preQuest == row.id && each->chapter == row.chapter;
    };
    if (row.category == QuestCategory::Main && std::ranges::none_of(Data::QuestTable()->GetAll(), followsIt))
        Deed{AchievementTaskType::QuestMainChapter, {}, row.chapter}.tell(player);
}

struct Kind {
    AchievementTaskType deed;
    QuestTaskType task;
};
// Equipment has no other level than its strength.
constexpr Kind kinds[] = {{AchievementTaskType::KillMonster, QuestTaskType::HuntMonster},
                          {AchievementTaskType::KillMonster, QuestTaskType::HuntMonsterItem},
                          {AchievementTaskType::HarvestResourceAny, QuestTaskType::Resource},
                          {AchievementTaskType::ItemGet, QuestTaskType::CollectItem},
                          {AchievementTaskType::CraftAny, QuestTaskType::CraftItem},
                          {AchievementTaskType::ItemStrengthenTry, QuestTaskType::StrengthenItem},
                          {AchievementTaskType::ItemStrengthenCount, QuestTaskType::EquipStrengthen},
                          {AchievementTaskType::ItemStrengthenCount, QuestTaskType::EquipLevelUp},
                          {AchievementTaskType::ItemGradeUpCount, QuestTaskType::EquipPromote},
                          {AchievementTaskType::ItemIdentifyCount, QuestTaskType::ItemIdentify},
                          {AchievementTaskType::CostumeGet, QuestTaskType::BuyCostume},
                          {AchievementTaskType::AccumSkillLevel, QuestTaskType::SkillLevelUp},
                          {AchievementTaskType::AccumJobLevel, QuestTaskType::JobLevelUp}};

// Whether the deed counts for the task. The task may name a resource or, for hunts, the monsters. Without one
// everything counts.
bool counts(const QuestTask& task, const Deed& deed) {
    if (deed.task == AchievementTaskType::KillMonster)
        return std::ranges::any_of(task.raceTypes,
                                   [&](const RaceType& race) { return deed.isFor(race.rtype()); });
    return task.resourceId.empty() || task.resourceId == deed.target;
}

void countDeed(Player& player, const Deed& deed) {
    if (!player.team) return;
    for (const auto& [kind, task] : kinds) {
        if (kind != deed.task) continue;
        player.progress(
            task, [&](const QuestInfo&, const QuestTask& each) { return counts(each, deed); }, deed.count);
    }
}
const DeedCounter deeds(countDeed);

// Draws whether something counts for a task that has a chance. The player is told when it does not.
bool isLucky(Player& player, const QuestInfo& quest, const QuestTask& task) {
    if (!task.needProgress() || MersenneTwister::instance.hits(task.probability)) return true;
    QuestCollectItemFailedNotify news;
    news.questId = quest.questId;
    news.task = quest.taskIdx;
    player.push(news);
    return false;
}

using Quests = QuestProgress::Quests;

// Adds what changes when that happens so many times. Gives the tasks that are done; those after them begin
// with nothing.
Quests count(Player& player, QuestTotalInfo& log, QuestTaskType type, const QuestProgress::Test& counts,
             int32_t times, List<std::shared_ptr<QuestInfo>>& changes) {
    const auto keyOf = [](const QuestInfo& quest) { return std::pair(quest.questId, quest.taskIdx); };
    std::set<std::pair<int32_t, int32_t>> tasks; // in which it counts
    Quests done;
    for (int32_t i = 0; i < times; ++i) {
        const Quests changed =
            QuestProgress::count(log, type, [&](const QuestInfo& quest, const QuestTask& task) {
                if (i > 0) return tasks.contains(keyOf(quest));
                return counts(quest, task) && isLucky(player, quest, task) &&
                       tasks.insert(keyOf(quest)).second;
            });
        if (changed.empty()) break;
        for (const auto& each : changed) {
            std::erase_if(changes.edit(), [&](const auto& before) { return keyOf(*before) == keyOf(*each); });
            changes.edit().push_back(each);
        }
        std::ranges::copy(QuestProgress::take(log, changed), std::back_inserter(done));
    }
    return done;
}

// Some things can only be done a few times a day. They count even before the conversation that comes first,
// which is then skipped.
void leaveOutTalks(Player& player, QuestTaskType type, const QuestProgress::Test& counts) {
    using enum QuestTaskType;
    constexpr QuestTaskType rare[] = {ItemIdentify, SkillLevelUp, GeneralDungeon,
                                      ExpDungeon,   DailyDungeon, BossDungeon};
    if (std::ranges::count(rare, type) == 0) return;
    player.progress(VisitNpc, [&](const QuestInfo& quest, const QuestTask&) {
        const QuestTask* const next = quest.data()->getTask(quest.taskIdx + 1);
        return next && next->type == type && counts(quest, *next);
    });
}

// Whether he has bought a costume of which the store has no other one for him today.
bool hasBoughtCostume(const TeamInfo& team) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    return std::ranges::any_of(team.purchases, [&](const auto& bought) {
        const StoreData* const entry = Data::StoreTable()->Get(bought->storeId());
        return entry && std::ranges::count(entry->menu, StoreMenuCategory::Costume) > 0 &&
               entry->restrictLimit > 0 && team.GetPurchaseCount(now, *entry) >= entry->restrictLimit;
    });
}

// Counts what the player has done before the task began and cannot do again: his profile card, the floors of
// the tower that he has won this week, his skills while his points are too few for another level, and the
// costume that he has bought today.
void countEarlier(Player& player, QuestTaskType type) {
    if (type != QuestTaskType::RegisterLicense && !player.team->team.license.empty())
        player.progress(QuestTaskType::RegisterLicense,
                        [](const QuestInfo&, const QuestTask&) { return true; });
    if (type != QuestTaskType::InfTowerDungeon)
        player.progress(
            QuestTaskType::InfTowerDungeon,
            [](const QuestInfo& quest, const QuestTask&) { return quest.cur == 0; },
            TowerClimb::clearedBy(player));
    if (type != QuestTaskType::SkillLevelUp && !SkillLearning::hasAny(*player.team))
        player.progress(
            QuestTaskType::SkillLevelUp,
            [](const QuestInfo& quest, const QuestTask& task) { return quest.task() == &task; },
            player.team->skillInfo.GetTotalUsedSkillPoints());
    if (type != QuestTaskType::BuyCostume && hasBoughtCostume(*player.team))
        player.progress(QuestTaskType::BuyCostume,
                        [](const QuestInfo& quest, const QuestTask&) { return quest.cur == 0; });
}

} // namespace

// Each quest that has ended brings its reward before the next one's is made: that counts from the level which
// the last one has given.
void Player::progress(QuestTaskType type, const QuestProgress::Test& counts, int32_t times) {
    leaveOutTalks(*this, type, counts);
    UpdateQuestNotify news;
    if (QuestTotalInfo* const here = battle && battle->course ? battle->course->tasksOf(*this) : nullptr) {
        count(*this, *here, type, counts, times, news.quests);
        if (!news.quests.empty()) push(std::exchange(news, {}));
    }
    const Quests ended = count(*this, team->quest, type, counts, times, news.quests);
    if (news.quests.empty()) return;
    for (const auto& done : ended) {
        if (!QuestProgress::isLast(*done)) continue;
        if (done->category() == QuestCategory::Main) Tickets::openForStory(*this);
        countQuest(*this, *done->data());
        const auto reward = Earnings::draw(*this, done->data()->reward.get());
        if (!reward) continue;
        Earnings::makeRoom(*this, *reward, QuestRewardMailSender(done->questId));
        news.rewards = {reward};
        push(std::exchange(news, {}));
        this->reward(reward.get());
    }
    if (!news.quests.empty()) push(news);
    countEarlier(*this, type);
}

} // namespace game
