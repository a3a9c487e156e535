/*
 * Times a character's work at a resource and settles what it yields. A request first goes through
 * begin, which refuses it or writes the duration into the order. When the battle reports the work
 * as finished, end starts the waiting time, decides on success and hands out experience, reward
 * and achievements. Nothing is reserved in between, so distance and waiting time are checked at
 * both ends. Waiting times and the day's finds in resource dungeons belong to the character, not
 * to the battle. Things that are no resource get their duration from the battle's course instead.
 */
#include "server/battle/Gathering.h"

#include "battle/commands/PlayerCmds.h"
#include "core/definitions/ResourceDungeonDefinition.h"
#include "core/generic/EnumUtil.h"
#include "core/math/PlaneGeometry.h"
#include "core/random/MersenneTwister.h"
#include "data/craft/FishingJobTable.h"
#include "data/craft/HarvestJobTable.h"
#include "data/craft/HarvestTable.h"
#include "data/craft/ResourceTable.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"
#include "data/rewards/RewardTable.h"
#include "messages/character/Gathering.h"
#include "messages/dungeons/ResourceDungeon.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/State.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/Tiredness.h"
#include "server/subjects/events/Deeds.h"
#include "state/HarvestInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {

namespace {

// Null stands both for no point and for a point without a resource, so callers need one test for
// the two.
const ResourceData* resourceOf(const NpcPointData* point) {
    return point ? Data::ResourceTable()->Get(point->resourceId) : nullptr;
}

// With an operateDist of 2 the unit may stand up to 3 away. The same limit holds when the work
// begins and when it ends.
bool canReach(const Monster& unit, const NpcPointData& point) {
    return MathHelper::CalcDist2D(unit.getPos(), point.pos) <= point.operateDist + 1;
}

// How the character fishes there. Null for what is no fish.
const FishingJobData* anglingOf(const TeamTable& team, const ResourceData& resource) {
    if (resource.type != ResourceData::ResourceType::fishing) return nullptr;
    const int32_t tired = Data::LoadedTable<GameParameters>().GetFatigueState(team.resrcFatigue).first;
    // The row depends on tiredness and on the level in the resource's job, so the one found at the
    // draw may differ from the one that set the waiting time.
    return Data::LoadedTable<FishingJobTable>().Find(tired, team.GetJobLevel(resource.job));
}

std::shared_ptr<RewardInfo> draw(const TeamInfo& team, const ResourceData& resource) {
    MersenneTwister& random = MersenneTwister::instance;
    const RewardData* const row = Data::RewardTable()->Get(resource.reward);
    const FishingJobData* const angling = anglingOf(team.team, resource);
    // A fishing resource for which no row was found falls through to the plain reward below.
    if (angling) return RewardInfoCreator::createFishRewardInfo(random, team, *angling, row);
    return RewardInfoCreator::createRewardInfo(random, team, -1, RewardInfoCreator::BonusInfo::Null, row, 0);
}

// Where each character has gathered.
const CharacterState<HarvestInfo> harvests("harvests");

// --- So much a day, where one comes to gather ---

struct Gathered {
    int32_t day = 0;              // see ResourceDungeonDefinition::DailyCount
    // A dungeon stands here once for each find made in it, so counting its name gives the number
    // of finds.
    List<std::string> dungeons{}; // where each find of that day was made

    void sync(ISynchronizer& s) {
        s.sync("day", day);
        s.sync("dungeons", dungeons);
    }
};
const CharacterState<Gathered> gathered("gatheredtoday");

// A player may be between battles, so the battle is tested before its world is asked.
bool isLimited(const Player& player) {
    return player.battle && player.battle->world().fieldData.type == BattleType::ResourceDungeon;
}
List<std::string>& findsOfToday(const Player& player) {
    Gathered& all = gathered.of(player);
    const int32_t today = ResourceDungeonDefinition::DailyCount();
    // The exchange stores today's number and yields the old one, so the list is emptied at the
    // first look on a new day and stays as it is after that. A new character starts with day 0 and
    // an empty list.
    if (std::exchange(all.day, today) != today) all.dungeons = {};
    return all.dungeons;
}
// Counts one more find of the player in this dungeon today, and tells his client. False when he has had all.
bool countFind(Player& player) {
    // Outside resource dungeons a find is neither counted nor refused.
    if (!isLimited(player)) return true;
    const int32_t most = ResourceDungeonDefinition::GetAcquisitionMaxCount(player.fieldId);
    List<std::string>& finds = findsOfToday(player);
    // Taken before the new find is added, hence the + 1 in the message. With a limit of 5 and 4
    // finds so far, this one is allowed and told as 5 of 5; the next is denied and leaves the list
    // alone.
    const auto count = static_cast<int32_t>(std::ranges::count(finds, player.fieldId));
    if (count >= most) {
        NetMsg::ResourceDungeon_AcquireDenialNotify denial;
        denial.amount = 1;
        player.push(denial);
        return false;
    }
    finds.edit().push_back(player.fieldId);
    NetMsg::ResourceDungeon_AcquisitionNotify news;
    news.acquisitionCurrentCount = count + 1;
    news.acquisitionMaxCount = most;
    player.push(news);
    return true;
}

// This merely informs the clients of players who are in such a dungeon now. The lists themselves
// are emptied in findsOfToday, when they are next needed.
void tellNewDay(GameServer& server) {
    for (const auto& [id, player] : server.players) {
        if (!isLimited(*player)) continue;
        NetMsg::ResourceDungeon_AcquisitionDailyReset news;
        news.acquisitionMaxCount = ResourceDungeonDefinition::GetAcquisitionMaxCount(player->fieldId);
        player->push(news);
    }
}
// It goes by the same DailyCount as findsOfToday, so both agree on when a day begins.
const Chore newDay(tellNewDay, ResourceDungeonDefinition::DailyCount);

} // namespace

Gathering::Gathering(FieldBattle& battle) {
    battle.world().events.onOperateEnded.add(
        [&battle](OperateType, Monster& unit, Entity* target, bool finished) {
            // Work that was broken off, or whose target is gone, gives no point and so ends here
            // without a result.
            const NpcPointData* const point =
                finished && target ? battle.world().findNpcData(target->getUid()) : nullptr;
            if (!resourceOf(point) || !canReach(unit, *point)) return; // he has gone on in the meantime
            // The unit may have left by the time this runs. So its id is kept instead of a
            // reference, and the player is looked up anew.
            battle.later([&battle, id = unit.getUid(), point] {
                if (Player* const player = battle.playerOf(id)) end(*player, *point);
            });
        });
}

bool Gathering::isNear(const Monster& unit, const Entity& thing) {
    constexpr float reach = 4; // metres
    return MathHelper::CalcDist2D(unit.getPos(), thing.getPos()) <= reach;
}

// Begins work on something that is no resource, such as a flag. The battle's course decides on that.
static void beginWork(const Player& player, OperateCmd& order) {
    const Monster& unit = *player.unit();
    const Course* const course = player.battle->course.get();
    const Entity* const thing = unit.world.findEntity(order.targetId);
    // This comes first because both pointers are dereferenced below.
    require(course && thing, "gathering.nothing");
    // The course answers with zero or less when the unit may not work on the thing, and is then
    // asked for the reason.
    order.duration = course->workSeconds(unit, *thing);
    require(order.duration > 0, course->whyNoWork(unit, *thing));
    require(Gathering::isNear(unit, *thing), "gathering.toofar");
}

void Gathering::begin(const Player& player, OperateCmd& order) {
    const Monster& unit = *player.unit();
    require(order.monsterUid == unit.getUid(), "gathering.nothing"); // nobody could stop a pet
    const NpcPointData* const point = unit.world.findNpcData(order.targetId);
    const ResourceData* const resource = resourceOf(point);
    // From here on the target is a resource; anything else is left to the course.
    if (!resource) return beginWork(player, order);
    require(canReach(unit, *point), "gathering.toofar");
    // A wait belongs to one character, one field and one point, so others may still gather here.
    require(!harvests.of(player).IsInCooltime(player.fieldId, point->uid()), "gathering.cooltime");
    const FishingJobData* const angling = anglingOf(player.team->team, *resource);
    const HarvestJobData* const skill =
        Data::LoadedTable<HarvestJobTable>().Get(player.team->team.GetJobLevel(resource->job));
    // Without a row for this job level, or with a power that is not positive, the pace is 1, which
    // also keeps the division valid. A harvestTime of 6 at a durationPower of 1.5 takes 4 seconds,
    // before the factor from Earnings. Fishing goes by the waitTime of its row and ignores the
    // pace.
    const float pace = skill && skill->durationPower > 0 ? skill->durationPower : 1;
    order.duration = (angling ? angling->waitTime : resource->harvestTime / pace) *
                     Earnings::ofGathering(player, angling != nullptr).time;
}

void Gathering::tellWaits(Player& player) {
    NetMsg::HarvestCooltimesNotify message;
    // The waits of all fields go into one message, not just those of the field where the player
    // is.
    for (const auto& [field, waits] : harvests.of(player).cooltimes) {
        message.cooltimes.edit().insert(message.cooltimes.edit().end(), waits.begin(), waits.end());
    }
    player.pushLater(std::move(message));
}

void Gathering::forgetWaits(const Player& player) {
    harvests.of(player).cooltimes.clear();
}

// Seconds until it is there again, however quick he is.
static float timeToGrow(const ResourceData& resource) {
    // If the highest delay lies below the lowest, the span becomes 0 and the lowest one counts.
    // With 60 and 90, a random 0.5 gives 75.
    const float more = std::max(resource.regenDelayMax - resource.regenDelayMin, 0.0f);
    return resource.regenDelayMin + more * MersenneTwister::instance.NextFloat();
}

// Counts the finds for achievements that ask for things of a certain grade.
static void tellGrades(Player& player, const ResourceData& resource, const RewardInfo* found) {
    if (!found) return;
    const auto tell = [&](int32_t type, int32_t number) {
        const ItemData* const item = Data::GetItemData(type);
        if (!item) return;
        const std::string grade(EnumUtil<GradeType>::ToString(item->grade));
        Deed{resource.getAchievementTaskWithLevel(), grade, number}.tell(player);
    };
    // Items count one by one, materials by the size of their stack: two items of a grade make two
    // deeds of 1, a stack of 5 makes one deed of 5.
    for (const auto& item : found->items) tell(item->type, 1);
    for (const auto& stack : found->materials) tell(stack->subId, stack->num);
}

void Gathering::end(Player& player, const NpcPointData& point) {
    if (harvests.of(player).IsInCooltime(player.fieldId, point.uid()))
        return; // he was ordered to do it twice
    // The resource can be dereferenced without a test because the listener in the constructor has
    // already made sure that this point has one.
    const ResourceData& resource = *resourceOf(&point);
    TeamInfo& team = *player.team;
    const auto [wait, chance] = Data::HarvestTable()->CalcCooltimeAndProbability(team, resource);
    // The longer of the two counts: a wait of 30 for the character and 75 for the regrowth give
    // 75.
    const float cooltime = std::max(wait, timeToGrow(resource));
    // Noted before success is decided, so a failed attempt costs the wait as well, and a second
    // call for the same work stops at the check above.
    harvests.of(player).AddCooltime(player.fieldId, point.uid(), cooltime);

    const bool isFishing = resource.type == ResourceData::ResourceType::fishing;
    const float luck = Tiredness::findRate(team.team) * Earnings::ofGathering(player, isFishing).chance;
    // The order matters: countFind runs only after a lucky draw, so bad luck uses up none of the
    // day's finds. When the day's limit is reached, a lucky draw still ends as a failure, without
    // experience or reward.
    const bool success = MersenneTwister::instance.hits(chance * luck) && countFind(player);
    std::shared_ptr<RewardInfo> reward;
    // Read before the experience is added, so that tellJobLevel can compare the level with the new
    // one.
    const int32_t before = team.team.GetJobLevel(resource.job);
    if (success) {
        // This precedes the draw, so a level gained just now already counts when the fishing row
        // is chosen.
        team.team.AddJobExp(resource.job, resource.exp);
        reward = draw(team, resource);
        if (reward) Earnings::makeRoom(player, *reward);
    }
    // One lambda fills both kinds of result. The exp it sends is the total after this find, and
    // success is set just where the message has such a field.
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
    if (isFishing) {
        tell(NetMsg::FishingResult());
    } else {
        tell(NetMsg::HarvestResult());
    }
    // The client has its result before the reward is given. After a failure the pointer is null.
    player.reward(reward.get());
    if (!success) return;
    Deed{resource.getAchievementTask()}.tell(player);
    Deed{AchievementTaskType::HarvestResourceAny, resource.id}.tell(player);
    tellGrades(player, resource, reward.get());
    tellJobLevel(player, resource.job, before);
}

} // namespace game
