#include "server/battle/Gathering.h"

#include "battle/commands/PlayerCmds.h"
#include "core/math/PlaneGeometry.h"
#include "core/random/MersenneTwister.h"
#include "data/craft/FishingJobTable.h"
#include "data/craft/HarvestTable.h"
#include "data/craft/ResourceTable.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/QuestTask.h"
#include "data/rewards/RewardTable.h"
#include "messages/character/Gathering.h"
#include "server/Answers.h"
#include "server/State.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/Deeds.h"
#include "server/subjects/Tiredness.h"
#include "state/HarvestInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {

namespace {

const ResourceData* resourceOf(const NpcPointData* point) {
    return point ? Data::ResourceTable()->Get(point->resourceId) : nullptr;
}

bool canReach(const Monster& unit, const NpcPointData& point) {
    return MathHelper::CalcDist2D(unit.getPos(), point.pos) <= point.operateDist + 1;
}

// How the character fishes there. Null for what is no fish.
const FishingJobData* anglingOf(const TeamTable& team, const ResourceData& resource) {
    if (resource.type != ResourceData::ResourceType::fishing) return nullptr;
    const int32_t tired = Data::LoadedTable<GameParameters>().GetFatigueState(team.resrcFatigue).first;
    return Data::LoadedTable<FishingJobTable>().Find(tired, team.GetJobLevel(resource.job));
}

std::shared_ptr<RewardInfo> draw(const TeamInfo& team, const ResourceData& resource) {
    MersenneTwister& random = MersenneTwister::instance;
    const RewardData* const row = Data::RewardTable()->Get(resource.reward);
    const FishingJobData* const angling = anglingOf(team.team, resource);
    if (angling) return RewardInfoCreator::createFishRewardInfo(random, team, *angling, row);
    return RewardInfoCreator::createRewardInfo(random, team, -1, RewardInfoCreator::BonusInfo::Null, row, 0);
}

// Where each character has gathered.
const CharacterState<HarvestInfo> harvests("harvests");

} // namespace

Gathering::Gathering(FieldBattle& battle) {
    battle.world().events.onOperateEnded.add(
        [&battle](OperateType, Monster& unit, Entity* target, bool finished) {
            const NpcPointData* const point =
                finished && target ? battle.world().findNpcData(target->getUid()) : nullptr;
            if (!resourceOf(point) || !canReach(unit, *point)) return; // he has gone on in the meantime
            battle.later([&battle, id = unit.getUid(), point] {
                if (Player* const player = battle.playerOf(id)) end(*player, *point);
            });
        });
}

bool Gathering::isNear(const Monster& unit, const Entity& thing) {
    constexpr float reach = 4; // metres
    return MathHelper::CalcDist2D(unit.getPos(), thing.getPos()) <= reach;
}

// What is no resource belongs to the battle's course.
static void beginWork(const Player& player, OperateCmd& order) {
    const Monster& unit = *player.unit();
    const Course* const course = player.battle->course.get();
    const Entity* const thing = unit.world.findEntity(order.targetId);
    order.duration = course && thing ? course->workSeconds(unit, *thing) : 0;
    require(order.duration > 0, "gathering.nothing");
    require(Gathering::isNear(unit, *thing), "gathering.toofar");
}

void Gathering::begin(const Player& player, OperateCmd& order) {
    const Monster& unit = *player.unit();
    require(order.monsterUid == unit.getUid(), "gathering.nothing"); // nobody could stop a pet
    const NpcPointData* const point = unit.world.findNpcData(order.targetId);
    const ResourceData* const resource = resourceOf(point);
    if (!resource) return beginWork(player, order);
    require(canReach(unit, *point), "gathering.toofar");
    require(!harvests.of(player).IsInCooltime(player.fieldId, point->uid()), "gathering.cooltime");
    const FishingJobData* const angling = anglingOf(player.team->team, *resource);
    order.duration = angling ? angling->waitTime : resource->harvestTime;
}

void Gathering::tellWaits(Player& player) {
    NetMsg::HarvestCooltimesNotify message;
    for (const auto& [field, waits] : harvests.of(player).cooltimes) {
        message.cooltimes.edit().insert(message.cooltimes.edit().end(), waits.begin(), waits.end());
    }
    player.pushLater(std::move(message));
}

void Gathering::end(Player& player, const NpcPointData& point) {
    if (harvests.of(player).IsInCooltime(player.fieldId, point.uid()))
        return; // he was ordered to do it twice
    const ResourceData& resource = *resourceOf(&point);
    TeamInfo& team = *player.team;
    const auto [cooltime, chance] = Data::HarvestTable()->CalcCooltimeAndProbability(team, resource);
    harvests.of(player).AddCooltime(player.fieldId, point.uid(), cooltime);

    const bool success = MersenneTwister::instance.NextFloat() < chance * Tiredness::findRate(team.team);
    std::shared_ptr<RewardInfo> reward;
    if (success) {
        team.team.AddJobExp(resource.job, resource.exp);
        reward = draw(team, resource);
        if (reward) team.makeWait(*reward);
    }
    const auto tell = [&](auto message) {
        message.fieldId = player.fieldId;
        message.npcUid = point.uid();
        message.cooltime = cooltime;
        message.reward = reward;
        message.job = resource.job;
        message.exp = team.team.GetJobExp(resource.job);
        if constexpr (requires { message.success; }) message.success = success;
        player.push(message);
    };
    if (resource.type == ResourceData::ResourceType::fishing) {
        tell(NetMsg::FishingResult());
    } else {
        tell(NetMsg::HarvestResult());
    }
    player.reward(reward.get());
    if (!success) return;
    Deed{resource.getAchievementTask()}.tell(player);
    Deed{AchievementTaskType::HarvestResourceAny}.tell(player);
    player.progress(QuestTaskType::Resource,
                    [&](const QuestInfo&, const QuestTask& task) { return task.resourceId == resource.id; });
}

} // namespace game
