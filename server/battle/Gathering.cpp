#include "server/battle/Gathering.h"

#include "battle/commands/PlayerCmds.h"
#include "core/math/PlaneGeometry.h"
#include "core/random/MersenneTwister.h"
#include "data/craft/HarvestTable.h"
#include "data/craft/ResourceTable.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTask.h"
#include "data/rewards/RewardTable.h"
#include "messages/character/Gathering.h"
#include "server/Answers.h"
#include "server/State.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/Deeds.h"
#include "state/HarvestInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {

namespace {

const ResourceData* resourceOf(const NpcPointData* point) {
    return point ? Data::ResourceTable()->Get(point->resourceId) : nullptr;
}

// Where each character has gathered.
const CharacterState<HarvestInfo> harvests("harvests");

} // namespace

Gathering::Gathering(FieldBattle& battle) {
    battle.world().events.onOperateEnded.add(
        [&battle](OperateType, Monster& unit, Entity* target, bool finished) {
            const NpcPointData* const point =
                finished && target ? battle.world().findNpcData(target->getUid()) : nullptr;
            if (!resourceOf(point)) return;
            battle.later([&battle, id = unit.getUid(), point] {
                if (Player* const player = battle.playerOf(id)) end(*player, *point);
            });
        });
}

// What is no resource belongs to the battle's course.
static void beginWork(const Player& player, OperateCmd& order) {
    constexpr float reach = 4; // metres
    const Monster& unit = *player.unit();
    const Course* const course = player.battle->course.get();
    const Entity* const thing = unit.world.findEntity(order.targetId);
    order.duration = course && thing ? course->workSeconds(unit, *thing) : 0;
    require(order.duration > 0, "gathering.nothing");
    require(MathHelper::CalcDist2D(unit.getPos(), thing->getPos()) <= reach, "gathering.toofar");
}

void Gathering::begin(const Player& player, OperateCmd& order) {
    const Monster& unit = *player.unit();
    require(order.monsterUid == unit.getUid(), "gathering.nothing"); // nobody could stop a pet
    const NpcPointData* const point = unit.world.findNpcData(order.targetId);
    const ResourceData* const resource = resourceOf(point);
    if (!resource) return beginWork(player, order);
    require(MathHelper::CalcDist2D(unit.getPos(), point->pos) <= point->operateDist + 1, "gathering.toofar");
    require(!harvests.of(player).IsInCooltime(player.fieldId, point->uid()), "gathering.cooltime");
    order.duration = resource->harvestTime;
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

    NetMsg::HarvestResult message;
    message.fieldId = player.fieldId;
    message.npcUid = point.uid();
    message.cooltime = cooltime;
    message.success = MersenneTwister::instance.NextFloat() < chance;
    message.job = resource.job;
    if (message.success) {
        team.team.AddJobExp(resource.job, resource.exp);
        message.reward = RewardInfoCreator::createRewardInfo(MersenneTwister::instance, team, -1,
                                                             RewardInfoCreator::BonusInfo::Null,
                                                             Data::RewardTable()->Get(resource.reward), 0);
        if (message.reward) team.makeWait(*message.reward);
    }
    message.exp = team.team.GetJobExp(resource.job);
    player.push(message);
    player.reward(message.reward.get());
    if (!message.success) return;
    Deed{AchievementTaskType::HarvestResourceAny}.tell(player);
    player.progress(QuestTaskType::Resource,
                    [&](const QuestInfo&, const QuestTask& task) { return task.resourceId == resource.id; });
}

} // namespace game
