/*
 * Carries a battle through its steps: players gather, an area is prepared while the simulation is
 * paused, it is fought, and then the next one is prepared or the battle is over. The update of
 * each frame moves it on, but does nothing for an empty battle or one without areas. Arrivals,
 * departures and ready clients change what it reads: who is waited for, the deadline, and a tick
 * whose meaning depends on the step. Virtual methods let a type of battle replace single
 * decisions, and a registry at the end picks the class for a type.
 */
#include "server/battle/Course.h"

#include <algorithm>
#include <utility>

#include "battle/params/ArenaBattleParam.h"
#include "battle/params/CastleBattleParam.h"
#include "battle/params/DungeonKinds.h"
#include "battle/params/FieldBattleParam.h"
#include "battle/params/GlobalFieldBattleParam.h"
#include "battle/params/GlobalMobaBattleParam.h"
#include "battle/params/GuildBattleFieldBattleParam.h"
#include "battle/params/GuildPvPBattleParam.h"
#include "battle/params/MobaBattleParam.h"
#include "battle/params/ShowDownSingleBattleParam.h"
#include "battle/params/ShowDownSingleBountyBattleParam.h"
#include "core/log/Logger.h"
#include "core/time/GameTime.h"
#include "data/field/FieldData.h"
#include "data/quests/QuestData.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "engine/loop/FrameLoop.h"
#include "messages/battle/Areas.h"
#include "server/GameServer.h"
#include "server/battle/AmongEnemies.h"
#include "server/battle/BattleDeeds.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Entries.h"
#include "server/battle/ways/Tickets.h"
#include "server/battle/ways/WaysBack.h"
#include "server/subjects/Earnings.h"
#include "state/quests/QuestTotalInfo.h"
#include "state/rewards/RewardInfo.h"

namespace game {

using namespace NetMsg;

// In this order: how long nobody may have arrived before gathering ends, how far ahead the start
// of an area is set, and how long the others have once the first client is ready.
constexpr float gatheringSeconds = 1, readySeconds = 3, patienceSeconds = 30;

// --- What its type says ---

template <class Param>
static std::shared_ptr<BattleParam> make() {
    // Returns the base type, so that all instances have one signature and fit into the table below
    // as plain function pointers.
    return std::make_shared<Param>();
}

std::shared_ptr<BattleParam> Course::createParam(const std::vector<Player*>&) {
    static const std::map<BattleType, std::shared_ptr<BattleParam> (*)()> params{
        {BattleType::NormalDungeon, make<NormalDungeonBattleParam>},
        {BattleType::Arena, make<ArenaBattleParam>},
        {BattleType::BossDungeon, make<BossDungeonBattleParam>},
        {BattleType::ExpDungeon, make<ExpDungeonBattleParam>},
        {BattleType::InfTowerDungeon, make<InfTowerBattleParam>},
        {BattleType::DailyDungeon, make<DailyDungeonBattleParam>},
        {BattleType::ResourceDungeon, make<ResourceDungeonBattleParam>},
        {BattleType::WorldBoss, make<WorldBossBattleParam>},
        {BattleType::ChaosDungeon, make<ChaosDungeonBattleParam>},
        {BattleType::TutorialDungeon, make<TutorialBattleParam>},
        {BattleType::ShowDown_Single, make<ShowDownSingleBattleParam>},
        {BattleType::GuildBattleField, make<GuildBattleFieldBattleParam>},
        {BattleType::DatingDungeon, make<DatingDungeonBattleParam>},
        {BattleType::Moba, make<MobaBattleParam>},
        {BattleType::ShowDown_SingleBounty, make<ShowDownSingleBountyBattleParam>},
        {BattleType::GuildRaid, make<GuildRaidBattleParam>},
        {BattleType::GuildPvP, make<GuildPvPBattleParam>},
        {BattleType::CastleBattle, make<CastleBattleParam>},
        {BattleType::GuildExpDungeon, make<GuildExpDungeonBattleParam>},
        {BattleType::GlobalField, make<GlobalFieldBattleParam>},
        {BattleType::GlobalMoba, make<GlobalMobaBattleParam>},
        {BattleType::Test, make<TestBattleParam>}};
    const auto found = params.find(type_);
    if (found != params.end()) return found->second();
    // A type that is not in the table still gets a param, that of a quest's dungeon. This is an
    // error only if the type is none of those.
    if (!BattleTypeHelper::isQuestDungeon(type_))
        Logger::Error(
            format("Clients take it for a quest's dungeon: server/battle/Course.cpp has no {0}", type_));
    return make<QuestDungeonBattleParam>();
}

// The types named here can be fought in from the start: begin fills them with monsters, and update
// never ends them.
bool Course::hasAreas() const {
    return type_ != BattleType::NormalDungeon && type_ != BattleType::ResourceDungeon &&
           type_ != BattleType::GlobalField && type_ != BattleType::Test;
}

// The dead leave after a while, and so does whom they have called. Whoever goes last need not have fallen.
int32_t Course::winner() const {
    for (Entity& entity : battle().world().getEntities()) {
        const Monster* const unit = entity.asMonster();
        // One living monster is enough to keep the fight going, also a summoned one. Characters of
        // players do not count, even when they fight on this side.
        if (!unit || unit->teamFlag != BattleRules::monsterSide || unit->isPlayer()) continue;
        if (!unit->IsDead()) return -1;
    }
    // Without this check an area that has no monsters would be won in its first frame. prepareArea
    // resets the flag for each area.
    return battle().rules.hasMonsters ? BattleRules::characterSide : -1;
}

// --- Its steps ---

const FieldData& Course::field() const {
    return battle().world().fieldData;
}

// A flag below characterSide counts as characterSide, so a param that assigns no higher side puts
// the player there.
int32_t Course::sideOf(uint64_t teamId) const {
    return std::max(battle().simulation.param->getPlayerTeamFlag(teamId), BattleRules::characterSide);
}
// Leaves out players without a unit, and does not list pets.
std::vector<Monster*> Course::fighters() const {
    std::vector<Monster*> units;
    for (const Player* const player : battle().players()) {
        if (Monster* const unit = player->unit()) units.push_back(unit);
    }
    return units;
}

bool Course::isFighting() const {
    // The step changes to Fighting some seconds before the area starts, so the tick has to be
    // checked too.
    return !hasAreas() || (step_ == Step::Fighting && GameTime::GetGameTick() >= since_);
}

float Course::fightSeconds() const {
    return GameTime::ticksToSec(GameTime::GetGameTick() - since_);
}

void Course::begin(FieldBattle& battle) {
    battle_ = &battle;
    // Counts from the creation of the battle. The first player to enter sets it anew.
    patientUntil_ = GameTime::tickIn(timeToLoad());
    if (!hasAreas()) populate();
}

void Course::populate() {
    battle().rules.addMonsters();
}

void Course::entered(Player& player) {
    cutOff_.erase(player.team->Id());
    // Each arrival starts the quiet second again, so that friends who come shortly after each
    // other begin together.
    if (step_ == Step::Gathering) since_ = GameTime::GetGameTick();
    // The time in which the battle stood empty does not count against those who are still loading.
    if (step_ == Step::Gathering && battle().players().size() == 1)
        patientUntil_ = GameTime::tickIn(timeToLoad());
    if (!hasAreas() || step_ == Step::Gathering) return;
    AreaPreparedNotify prepared;
    prepared.area = area_;
    prepared.needPause = step_ == Step::Preparing;
    player.pushLater(prepared);
    // Whoever comes during the preparation is waited for like the others, unless he only watches.
    // He gets the start later, with everybody, from startArea.
    if (step_ == Step::Preparing) {
        if (!player.visit.watches) waiting_.push_back(player.team->Id());
        return;
    }
    AreaStartedNotify started;
    started.area = area_;
    started.startTick = since_;
    player.pushLater(started);
    tellState(player);
}
void Course::left(Player& player) {
    std::erase(waiting_, player.team->Id());
    // The player who leaves is still in the list, so a size of 1 means that he is the last.
    if (battle().players().size() == 1) ++timesEmpty_;
    if (WaysBack::isAwaited(player)) cutOff_[player.team->Id()] = GameTime::tickIn(WaysBack::untilHeIsThere);
}
// The deadline does not matter here: an entry stays until the character enters again, even when
// cutOff no longer lists it.
bool Course::beginsAnother(const Player& late) const {
    return !cutOff_.contains(late.team->Id());
}
std::vector<uint64_t> Course::cutOff() const {
    std::vector<uint64_t> all;
    for (const auto& [teamId, until] : cutOff_) {
        if (GameTime::GetGameTick() < until) all.push_back(teamId);
    }
    return all;
}
float Course::staysFor(const Player& player) const {
    constexpr float inFight = 10;
    if (!WaysBack::isAwaited(player)) return 0;
    // The dead are handled first, so the shorter time for a fight does not apply to them. The
    // player must still have his unit when this is asked.
    if (player.unit()->IsDead()) return WaysBack::untilHeIsThere;
    return isAmongEnemies(player) && battle().isDisturbed(player) ? inFight : 0;
}

bool Course::awaitsOthers() const {
    const Player& one = *battle().players().front();
    // Players who are bound for this field and room but have no battle yet are on their way.
    return std::ranges::any_of(one.server.playersOf(one.fieldId, one.room), [](const Player* player) {
        return !player->battle && !player->visit.watches;
    });
}

// Whether to wait for players who are not ready. Once anybody is, the others wait no more for those who have
// been late before.
bool Course::awaitsAnswers() const {
    // prepareArea sets patientUntil_ to 0 and the first ready client sets it. If only 7 is missing
    // and was late before, the area starts as soon as another player is ready, not 30 seconds
    // later.
    const bool isAnyReady = patientUntil_ != 0;
    return std::ranges::any_of(waiting_, [&](uint64_t id) { return !isAnyReady || !late_.contains(id); });
}

void Course::update() {
    const int64_t now = GameTime::GetGameTick();
    if (!hasAreas() || battle().players().empty()) return;
    // A deadline of 0 means none, so a player who is alone in an area's preparation is not
    // hurried.
    const bool isPatient = patientUntil_ == 0 || now < patientUntil_;
    if (step_ == Step::Gathering) {
        const bool isQuiet = now >= since_ + GameTime::secToTicks(gatheringSeconds);
        // If the last player arrives at second 5 and nobody else is on the way, this happens at
        // second 6. With somebody still loading it waits for the deadline.
        if (!isPatient || (isQuiet && !awaitsOthers())) prepareArea(firstArea());
    } else if (step_ == Step::Preparing && (!isPatient || !awaitsAnswers())) {
        startArea();
    } else if (step_ == Step::Fighting && now >= since_) {
        // Completed tasks win the area even while monsters are alive.
        const int32_t winTeamFlag = areTasksDone() ? int32_t{BattleRules::characterSide} : winner();
        if (winTeamFlag != -1) endArea(winTeamFlag);
    }
}

void Course::prepareArea(int32_t area) {
    step_ = Step::Preparing;
    patientUntil_ = 0;
    pausedSince_ = GameTime::GetGameTick();
    waiting_.clear();
    area_ = area;
    battle().simulation.pause(-1);
    // Must come before addMonsters, which sets it again when the area has monsters.
    battle().rules.hasMonsters = false;
    addMonsters(area);
    AreaPreparedNotify notify;
    notify.area = area;
    notify.needPause = true;
    for (Monster* const unit : fighters()) {
        unit->stopAll(); // as all clients do
        PosRot place = battle().placeOf(unit->teamFlag);
        // Refuses places that this loop has already given away. For that, each place has to be in
        // the message before the next one is sought.
        const auto isFree = [&](const Vector3& pos) {
            return std::ranges::none_of(notify.positions,
                                        [&](const auto& listed) { return listed->pos.pos == pos; });
        };
        place.pos = besideOthers(battle().world(), place.pos, place.forward(), isFree);
        prepare(*unit, place);
        auto& listed = *notify.positions.edit().emplace_back(std::make_shared<PosRotByTeamId>());
        listed.monsterUid = unit->getUid();
        listed.pos = place;
        // The uid of a player's character serves as his team's id here: ready and left remove it
        // by that id. Fighters without a player are not waited for.
        if (battle().playerOf(unit->getUid())) waiting_.push_back(unit->getUid());
    }
    battle().tell(notify);
}

int32_t Course::firstArea() const {
    return field().areas.empty() ? 0 : field().areas[0]->area;
}
int32_t Course::areaAfter(int32_t area) const {
    return field().getNextArea(area);
}
void Course::addMonsters(int32_t area) {
    battle().rules.addMonsters(area);
}
// The state is removed before it is added, so a second call replaces the first instead of adding
// to it. The health ratio is read before either changes the maximum. With 500 of 1000 and `times`
// 1.6, the unit ends with 800 of 1600.
void Course::toughen(Monster& unit, float times) {
    if (toughness_ == 0) toughness_ = battle().rules.newUid();
    const float rest = unit.getCurHpRatio();
    unit.removeStates({&toughness_, 1});
    const SkillBuffUnit more{MonsterAbilityType::MaxHp, Amount::Rate(times - 1)};
    unit.addLegacyState(toughness_, MonsterStateType::None, true, {more}, 0, nullptr);
    unit.setCurHp(rest * unit.getMaxHp());
}
float Course::strengthFor(std::size_t players) {
    constexpr float forEachFriend = 0.6f; // of its health
    // Gives 1 for one player and 2.2 for three. The cast comes before the subtraction, so that 0
    // players give -1 and then 1, not a huge unsigned number.
    return 1 + forEachFriend * std::max(static_cast<float>(players) - 1, 0.0f);
}
void Course::prepare(Monster& unit, const PosRot& place) {
    unit.setPos(place.pos);
    unit.setRot(place.rot);
    unit.stopMove(place.pos);
}

// The player's client has loaded. From now on the others have limited time. A player who is alone can take as
// long as he likes.
void Course::ready(Player& player) {
    std::erase(waiting_, player.team->Id());
    // Only the first ready client sets the deadline; later ones do not extend it.
    if (step_ == Step::Preparing && patientUntil_ == 0) patientUntil_ = GameTime::tickIn(patienceSeconds);
}

// Sets up the tasks of the area, in the same way as clients do.
void Course::beginTasks() {
    tasks_ = nullptr;
    // Finished tasks of the last area would otherwise win this one at once.
    tasksOf_.clear();
    const AreaData* const data = field().getAreaData(area_);
    if (!data || data->tasks.empty()) return;
    const auto quest = std::make_shared<QuestData>();
    quest->id = QuestInfo::customTaskQuestId;
    quest->category = QuestCategory::BattleStage;
    for (const auto& task : data->tasks) quest->tasks.push_back(*task);
    tasks_ = quest;
}
QuestTotalInfo* Course::tasksOf(const Player& player) {
    if (!tasks_ || !isFighting() || player.visit.watches) return nullptr;
    // Each player gets his own copy of the tasks when they are first asked for in the fight. The
    // map owns it, and the next beginTasks deletes it.
    auto& tasks = tasksOf_[player.team->Id()];
    if (!tasks) {
        tasks = std::make_shared<QuestTotalInfo>();
        tasks->quests.push_back(std::make_shared<QuestInfo>(*tasks_));
    }
    return tasks.get();
}
bool Course::areTasksDone() const {
    // A player's tasks are done when no quest is left in his list. Players whose tasks nobody has
    // asked for have no entry and do not count.
    return std::ranges::any_of(tasksOf_, [](const auto& each) { return each.second->quests.empty(); });
}

// Keeps cooldowns from running while players wait before the next area. Otherwise a player could wait until
// all his skills are ready.
void Course::holdCooltimes() const {
    if (area_ == firstArea()) return;
    for (const Player* const player : battle().players()) {
        for (Monster* const unit : {player->unit(), battle().world().findMyPet(player->team->Id())}) {
            if (!unit || unit->GetCooltimes().empty()) continue;
            auto cooltimes = unit->GetCooltimes();
            // Moves the end by the length of the pause, including the seconds before the start.
            // With a pause from tick 1000 to 1400, a cooldown that would end at 1100 ends at 1500,
            // so 100 ticks are still left when the fight begins.
            for (Monster::Cooltime& each : cooltimes) each.endTick += since_ - pausedSince_;
            unit->SetCooltimes(std::move(cooltimes));
            battle().refresh(*unit);
        }
    }
}

void Course::startArea() {
    step_ = Step::Fighting;
    // Whoever is still in waiting_ now has been waited for in vain, which awaitsAnswers takes into
    // account in later areas.
    late_.insert(waiting_.begin(), waiting_.end());
    // Must be set before holdCooltimes and pauseUntil, which both use the new start.
    since_ = nextStart();
    holdCooltimes();
    battle().simulation.pauseUntil(since_);
    battle().world().startArea(area_);
    beginTasks();
    AreaStartedNotify notify;
    notify.area = area_;
    notify.startTick = since_;
    battle().tell(notify);
    started(since_);
}
int64_t Course::nextStart() const {
    return GameTime::tickIn(readySeconds);
}

void Course::endArea(int32_t winTeamFlag) {
    const int32_t next = areaAfter(area_);
    for (Player* const player : battle().players()) {
        // This also happens for the last area, before end sends the result.
        if (winTeamFlag == sideOf(player->team->Id()) && takesPart(*player))
            BattleDeeds::clearArea(*player, field());
    }
    // Only a win of the characters leads to the next area. A draw or a defeat ends the battle,
    // even if areas are left.
    if (winTeamFlag != BattleRules::characterSide || next == INT32_MAX) return end(winTeamFlag);
    AreaEndedNotify notify;
    notify.area = area_;
    notify.winTeamFlag = winTeamFlag;
    battle().tell(notify);
    prepareArea(next);
}

void Course::end(int32_t winTeamFlag) {
    if (step_ == Step::Over) return;
    // Set before anything else is called, so that a call of end from decided or tellResult returns
    // at once and nobody gets two results.
    step_ = Step::Over;
    battle().simulation.pause(-1);
    // This may also concern players who are away, and fail with the disk. Those who are here get their
    // results all the same.
    FrameLoop::guarded("the result of a battle", [&] { decided(winTeamFlag); });
    for (Player* const player : battle().players()) {
        tellResult(*player, winTeamFlag);
        if (winTeamFlag != sideOf(player->team->Id())) Tickets::letTryAgain(*player);
        Tickets::settle(*player);
        // Watchers get the result and are settled too, but earn no deeds.
        if (counts() && !player->visit.watches && takesPart(*player))
            BattleDeeds::fight(*player, field(), winTeamFlag == sideOf(player->team->Id()));
    }
}

// Repeats the row's id, so each time is a draw of its own in one common reward. `times` must not
// be negative, because it becomes an unsigned size.
std::shared_ptr<RewardInfo> Course::createReward(Player& player, const std::string& rewardId, int32_t times) {
    return createReward(player, std::vector(static_cast<std::size_t>(times), rewardId));
}
std::shared_ptr<RewardInfo> Course::createReward(Player& player, const std::vector<std::string>& rewardIds) {
    std::shared_ptr<RewardInfo> reward = Earnings::draw(player, rewardIds);
    // The draw may give null, which is passed on, so callers have to check for it.
    if (reward) Earnings::makeRoom(player, *reward);
    return reward;
}

// --- By type ---

std::map<BattleType, Courses::Make>& Courses::all() {
    // A static inside the function exists as soon as the first Courses object registers itself,
    // whatever the order in which the files' static objects are created.
    static std::map<BattleType, Make> courses;
    return courses;
}
std::unique_ptr<Course> Courses::create(BattleType type) {
    const auto found = all().find(type);
    auto course = found == all().end() ? std::make_unique<Course>() : found->second();
    // Set only after construction, so constructors of derived classes do not know the type yet.
    // hasAreas below needs it.
    course->type_ = type;
    // A type without a class of its own runs as a plain Course, whose tellResult sends nothing.
    // That matters only if the battle has areas and so comes to an end by itself.
    if (found == all().end() && course->hasAreas())
        Logger::Error(format("Players hear of no result: server/courses/ has no Course for {0}", type));
    return course;
}

} // namespace game
