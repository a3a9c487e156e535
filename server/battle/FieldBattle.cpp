/*
 * Runs one battle on the server, from the building of its world to the removal of its last unit.
 * Callbacks set up in the constructor turn the simulation's blows and deaths into calls to the
 * course, the spoils and the peace keeper. These arrive in the middle of a simulation step, so
 * whatever could remove or remake units is queued with later() and run by update() once the step
 * is done. Players join through enter() and go through leave(), which may let the unit stay
 * without its player; endAbsences() or a new enter() then settles what becomes of it.
 */
#include "server/battle/FieldBattle.h"

#include <algorithm>

#include "battle/params/FieldBattleParam.h"
#include "battle/simulation/BattleSnapshot.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/Skill.h"
#include "core/time/GameTime.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldData.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "data/framework/Data.h"
#include "data/states/MonsterStateType.h"
#include "engine/loop/FrameLoop.h"
#include "messages/battle/AddEntities.h"
#include "messages/inventory/RefreshInfo.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/battle/BattleDeeds.h"
#include "server/battle/BattleNews.h"
#include "server/battle/BattlePace.h"
#include "server/battle/Course.h"
#include "server/battle/Meals.h"
#include "server/battle/OpenFights.h"
#include "server/battle/deaths/LastDeaths.h"
#include "server/battle/deaths/PlayerKills.h"
#include "server/battle/deaths/Wear.h"
#include "server/battle/ways/Entries.h"
#include "server/battle/ways/LastCondition.h"
#include "server/battle/ways/LeftBehind.h"
#include "server/battle/ways/Stays.h"
#include "server/battle/ways/Tickets.h"
#include "server/battle/ways/WaysBack.h"
#include "server/subjects/contests/Titles.h"
#include "server/subjects/social/Parties.h"

namespace game {

namespace {

constexpr float corpseSeconds = 5, petCorpseSeconds = 1; // as on clients
constexpr std::size_t firstSnapshotSize = 30000;         // bytes: a packet holds twice as many

// Completes the parameters before the simulation is built from them, as the constructor calls this
// within its first initializer. The counter is shared by all battles of the process; parameters
// that bring an id of their own keep it.
std::shared_ptr<BattleParam> describe(std::shared_ptr<BattleParam> param, const FieldData& field) {
    static uint64_t lastId = 0;
    if (param->id == 0) param->id = ++lastId;
    param->fieldId = field.id;
    param->seed = static_cast<int32_t>(param->id); // else the first dodge in each would end alike
    return param;
}

// Notes when the hero or the pet died. The pet's id is kept with the time so that bringPet() holds
// back just that one: if the player selects another, it may appear at once.
void remember(const Player& player, const Monster& dead) {
    LastDeaths& last = lastDeaths.of(player);
    (dead.isPlayer() ? last.hero : last.pet) = GameTime::GetGameTick();
    if (dead.isPet()) last.petId = dead.getUid();
}

// HP or MP when a character comes back: its share of the new maximum, but no more than it had. Better
// equipment does not heal. `before` is 0 if nothing is known.
float amountOf(float most, float part, float before) {
    // With a maximum of 1000 and a share of 0.5, a hero who had 300 gets 300, one who had 800 gets
    // 500, and one of whom nothing is known gets 500.
    return before > 0 ? std::min(most * part, before) : most * part;
}
// Gives the hero the health, meals and waiting times of his last battle.
void resume(const Player& player, Monster& unit, BattleRules& rules) {
    const Condition& before = player.condition;
    // Meals come before health and mana, so that the maxima read below already include whatever
    // the meals change in them.
    Meals::resume(*player.team, unit, rules);
    unit.setCurHp(amountOf(unit.getMaxHp(), before.hp, before.hitPoints));
    unit.setCurMp(amountOf(unit.getMaxMp(), before.mp, before.mana));
    unit.SetCooltimes(player.condition.cooltimes);
}
void resumePose(const Player& player, Monster& unit) {
    unit.setRot(player.condition.angle);
    const auto vehicle = player.team->findVehicle(player.team->team.selectedVehicleId);
    // He must have been riding, the field must allow it, and the selected vehicle must still be
    // found; otherwise he arrives on foot.
    const bool rides = player.condition.rides && unit.world.fieldData.isVehicleRidable();
    if (rides && vehicle) unit.rideOn(vehicle->type);
}
// Makes a new unit for a player who has none here. The place is his old one if he stays and can
// still stand there, else the start of his side if the course has areas, else the entry that
// belongs to his visit.
Monster& arrive(FieldBattle& battle, const Player& player) {
    const Condition& before = player.condition;
    const BattleWorld& world = battle.world();
    const Course* const course = battle.course.get();
    const bool stays = player.visit.staysInPlace && world.isMovable(before.place);
    const int32_t side = course ? course->sideOf(player.team->Id()) : BattleRules::characterSide;
    const Vector3 place = stays                          ? before.place
                          : course && course->hasAreas() ? battle.placeOf(side).pos
                                                         : entryOf(world, player.visit.entry);
    Monster& unit =
        battle.rules.addCharacter(*player.team, player.createHero(), // the others hear of it
                                  besideOthers(battle, place), player.server.parties.idFor(player), side);
    // A preset visit neither takes over the stored condition here nor writes it in leave(), so
    // such a battle leaves no trace in the player's usual health and mana.
    if (!player.visit.preset) resume(player, unit, battle.rules);
    // Angle and vehicle belong to the old place, so they return only with it.
    if (stays) resumePose(player, unit);
    return unit;
}
// Gives a player his unit back, which has stayed in the battle without him.
Monster& comeBack(FieldBattle& battle, Player& player, Monster& unit) {
    unit.stopMove(unit.getPos());
    if (unit.IsDead()) remember(player, unit); // his client begins to wait only now
    // leave() has removed the pet even though the hero's unit stayed.
    battle.bringPet(player);
    player.changed();
    return unit;
}

} // namespace

// Turns the blows of the simulation into credit for hunters, course and open fights. Each effect
// comes as a pair of events: the first stores the target's HP, the second takes it out again and
// compares it with the result.
class FieldBattle::Listener : public IWorldEventCallback {
public:
    explicit Listener(FieldBattle& battle) : battle_(battle) {}
    void onExecuteOperationEffectToTarget(Monster&, Skill&, const SkillOperation&, int32_t, int32_t,
                                          Monster& target) override {
        hpBefore_[target.getUid()] = target.getCurHp();
    }
    void onExecuteOperationProcToTarget(Monster& self, Skill& skill, const SkillOperation&, int32_t, int32_t,
                                        Monster& target, const OperationResult& result) override {
        // Taking the entry out, not just reading it, keeps the map small and keeps a later result
        // from being measured against old HP. The handle is empty if no first event came.
        const auto before = hpBefore_.extract(target.getUid());
        // Without damage the effect may have been a help, which matters only in an open field and
        // only if the HP before it is known.
        if (!result.dmgInfo) {
            if (before && !battle_.course) OpenFights::helped(battle_, self, target, result, before.mapped());
            return;
        }
        // Credit goes to the doer's id, which need not be that of `self`. The doer may no longer
        // be in the world, hence the checks of `striker` below.
        const uint64_t doer = BattleDeeds::doerOf(&self);
        Monster* const striker = battle_.world().findMonster(doer);
        battle_.peace_.disturb(target);
        if (striker) battle_.peace_.disturb(*striker);
        // A player who strikes somebody else gives up his immunity. Passive skills and damage to
        // oneself do not end it, as he did not choose to attack anyone.
        if (striker && striker->isPlayer() && &self != &target && !skill.isPassive())
            striker->removeLegacyState(MonsterStateType::Immune);
        // A blow of 500 against a target with 120 HP counts as 120, so that the shares of the
        // hunters do not grow by a needlessly strong last blow.
        const float damage =
            before ? std::min(result.dmgInfo->realDmg, before.mapped()) : result.dmgInfo->realDmg;
        battle_.spoils_.hit(target, doer, damage);
        // A course judges its own hits; the rules for fights among players in open fields are then
        // skipped.
        if (battle_.course) return battle_.course->hit(self, target, damage);
        if (striker && damage > 0) OpenFights::hurt(battle_, *striker, target);
    }
    void onMonsterDie(Monster& unit, const DamageInfo&, Monster* killer) override {
        battle_.died(unit, killer);
    }

private:
    FieldBattle& battle_;
    std::map<uint64_t, float> hpBefore_; // of who is being struck: the last blow takes no more than that
};

// The shared constructor runs first, so the rules and callbacks are ready when monsters appear.
// Points with fixed times of day, and all field bosses, are left to the respawns; the others are
// filled at once.
FieldBattle::FieldBattle(const FieldData& field)
    : FieldBattle(field, std::make_shared<FieldBattleParam>(), nullptr) {
    for (const auto& point : field.spawns) {
        const SpawnInfoData* const spawn = point->spawnInfoData();
        if (!spawn) continue;
        spawn->spawnTimeInSecOfDay.empty() ? rules.addMonster(*point, false) : respawns_.begin(*point);
    }
    for (const auto& boss : field.fieldBosses) respawns_.begin(*boss);
}
FieldBattle::FieldBattle(const FieldData& field, std::unique_ptr<Course> itsCourse,
                         const std::vector<Player*>& players)
    : FieldBattle(field, itsCourse->createParam(players), std::move(itsCourse)) {
    // Called only when the battle is fully set up, since the course gets the whole battle and may
    // use its world and rules.
    course->begin(*this);
}
// The simulation is the first member, so the parameters are completed and the world exists before
// the rules and the other helpers, which refer to it, are built.
FieldBattle::FieldBattle(const FieldData& field, std::shared_ptr<BattleParam> param,
                         std::unique_ptr<Course> itsCourse)
    : simulation(describe(std::move(param), field), field),
      course(std::move(itsCourse)),
      news_(std::make_shared<BattleNews>(world(), [this](const NetMsgResult& message, const Monster* except) {
          // The exception is given as a unit but messages go to players. If the unit has no player
          // here, playerOf() is null and everybody is told.
          tell(message, except ? playerOf(except->getUid()) : nullptr);
      })) {
    world().isServer = true;
    simulation.frameController = std::make_unique<TimeFrameController>(GameTime::GetGameTick(), 1.0f);
    simulation.frameController->start();
    world().events.addEventCallback(news_);
    world().events.addEventCallback(std::make_shared<Listener>(*this));
    // Damage over time has its own event. If the poisoner has left the world, nobody gets credit
    // for the dose. The spoils count it for the doer, while the course is given the poisoner
    // itself.
    world().events.onDotDamage.add([this](Monster& unit, uint64_t by, int32_t, const DamageInfo& dose) {
        Monster* const poisoner = world().findMonster(by);
        if (!poisoner || unit.IsDead()) return; // the last dose takes no more than there was
        spoils_.hit(unit, BattleDeeds::doerOf(poisoner), dose.realDmg);
        if (course) course->hit(*poisoner, unit, dose.realDmg);
    });
}

// Defined here because destroying the unique_ptr needs the whole Course, which the header only
// declares.
FieldBattle::~FieldBattle() = default;

// --- Who is there ---

void FieldBattle::enter(Player& player, NetMsg::EnterBattleState::Result& reply) {
    // A unit is still here if leave() has let it stay, or if the player enters twice. It is then
    // reused, with its present health and place.
    Monster* const left = world().findMonster(player.team->Id());
    Monster& unit = left ? comeBack(*this, player, *left) : arrive(*this, player);
    // The exchange stands first so that the waking mark is used up on every entry, even when the
    // second condition alone would decide. Only a new unit in an open field gets the protection.
    const bool isSafe = std::exchange(wakingUp.of(player), {}).isSafe || !player.visit.staysInPlace;
    if (!left && !course && isSafe) protectArrival(*this, unit);
    // On a first entry he is not in players_ yet, so this reaches the others; he gets the unit
    // with his own snapshot.
    refresh(unit);
    if (std::exchange(player.battle, this) != this) { // else he has entered twice, and it counts once
        players_.push_back(&player);
        Stays::begin(player);
        // Captures the id and not the player, who may be gone before the queue is run; playerOf()
        // then gives null.
        later([this, id = player.team->Id()] {
            if (Player* const arrived = playerOf(id)) BattleDeeds::come(*arrived);
        });
    }
    // Otherwise endAbsences() would still remove the unit when the old time is over, with its
    // player back in the battle.
    awaited_.erase(player.team->Id());
    Tickets::arrive(player);
    Tickets::tellLost(player);
    Gathering::tellWaits(player);
    Titles::tell(player);
    if (course) course->entered(player);

    reply.buf = player.server.wire.packet(*simulation.param, SerializerIdx::BattleParam);
    reply.length = static_cast<int32_t>(reply.buf.size());
    reply.channelNumber = simulation.param->channelNumber;
    simulation.frameController->setTimeScale(battlePace.seenBy(player).timeScale);
    reply.snapshot = simulation.makeSnapshot();
    showAll(player, *reply.snapshot);
}

// Shows all that is there. What has no room in the snapshot comes after it.
void FieldBattle::showAll(Player& player, BattleSnapshot& snapshot) const {
    // The size counts what did not fit, too, so it never falls. With units of 12000 bytes two fit,
    // the third makes 36000, and from then on even a small unit goes into the later messages.
    std::size_t size = 0;
    NetMsg::AddEntities more;
    for (Entity& entity : world().getEntities()) {
        if (entity.syncRange() == EntitySyncRange::None) continue; // each world has its own
        const auto unit = BattleNews::snapshotOf(entity);
        size += unit->buf.size();
        if (size <= firstSnapshotSize) {
            snapshot.addMonster(unit);
        } else if (!more.Add(unit)) {
            // Add() refuses a unit when the message is full. The full one is sent, and the unit is
            // tried again in an empty one; if it is too big even for that, it travels alone.
            if (!more.monSnapshots.empty()) player.pushLater(std::exchange(more, {}));
            if (!more.Add(unit)) player.pushLater(BattleNews::arrivalOf(entity));
        }
    }
    if (!more.monSnapshots.empty()) player.pushLater(std::move(more));
}

void FieldBattle::leave(Player& player, bool isGone) {
    Stays::end(player);
    // The condition is stored while the unit still exists, and before the course hears of the
    // departure and may change it.
    if (const Monster* const unit = player.visit.preset ? nullptr : player.unit()) {
        player.condition = Condition(*unit);
        lastFields.of(player) = world().fieldData.id;
        Meals::keep(*player.team, *unit);
    }
    // His battle may end with that, and bring rewards. What fails then, as a disk can, nobody else catches
    // when he has lost his line: the server would end.
    if (course) FrameLoop::guarded("who leaves a battle", [&] { course->left(player); });
    const uint64_t id = player.team->Id();
    // Looked up again, as the course may have removed the unit when it was told.
    const Monster* const unit = player.unit();
    const float seconds = course && unit ? course->staysFor(player) : 0;
    // A unit is left behind only if its player quits the game during a fight in an open field. Who
    // merely goes to another field takes his living unit with him at once.
    const bool isLeftBehind = isGone && !course && unit && !unit->IsDead() && isDisturbed(player);
    if (isLeftBehind) LeftBehind::add(player);
    if (seconds > 0) awaited_[id] = GameTime::tickIn(seconds);
    // From here on messages to the battle no longer reach him, and playerOf() no longer finds him,
    // so the removals below are told to the others only.
    std::erase(players_, &player);
    player.battle = nullptr;
    rules.removePet(id);
    if (!isLeftBehind && seconds <= 0) remove(id);
}
void FieldBattle::endAbsences() {
    // The ids are collected first because remove() erases from awaited_, which would invalidate
    // the iterator of a loop over it.
    std::vector<uint64_t> over;
    for (const auto& [id, until] : awaited_) {
        if (GameTime::GetGameTick() >= until) over.push_back(id);
    }
    for (const uint64_t id : over) remove(id);
}
void FieldBattle::remove(uint64_t teamId) {
    const Monster* const unit = world().findMonster(teamId);
    // The course must hear of it while the unit is still valid; the entity itself goes last.
    if (course && unit) course->removed(*unit);
    awaited_.erase(teamId);
    revivals_.forget(teamId);
    peace_.forget(teamId);
    rules.removePets(teamId);
    world().removeEntity(teamId);
}

void FieldBattle::bringPet(const Player& player) {
    constexpr float seconds = 3; // until its client misses it
    const LastDeaths& last = lastDeaths.of(player);
    // If pet 7 died two seconds ago and is still selected, it stays away. After three seconds, or
    // with pet 8 selected, the pet is added.
    const bool rests =
        last.petId == player.team->team.selectedPetId && !LastDeaths::isLongerAgo(last.pet, seconds);
    rests ? rules.removePet(player.team->Id()) : rules.addPet(*player.team);
}

Player* FieldBattle::playerOf(uint64_t teamId) const {
    // Any player here leads to the server, which knows the players of all battles; hence the check
    // that the one found is in this battle. An empty battle has nobody to find.
    Player* const player = players_.empty() ? nullptr : players_.front()->server.findPlayer(teamId);
    return player && player->battle == this ? player : nullptr;
}

bool FieldBattle::isDisturbed(const Player& player) const {
    return peace_.isDisturbed(player.team->Id());
}

PosRot FieldBattle::placeOf(int32_t side) const {
    using enum NpcType;
    const AreaData* const area = course ? world().fieldData.getAreaData(course->area()) : nullptr;
    if (area && area->pos.present() && side == BattleRules::characterSide)
        return {area->pos->ToVector3(), area->angle};
    // The first kind that the field has decides, even if it has fewer places than there are sides.
    for (const NpcType kind : {CastleBattleStartArea, WorldBossStartArea, SpawnPosition}) {
        const auto places = world().fieldData.findNpcs(kind);
        if (places.empty()) continue;
        // Sides share places when there are too few: with two places side 3 gets index 1. Negative
        // sides count as 0.
        const NpcPointData& place = *places[static_cast<std::size_t>(std::max(side, 0)) % places.size()];
        return {place.pos, place.angle};
    }
    return {entryOf(world()), 0};
}

void FieldBattle::tell(const NetMsgResult& message, const Player* except) const {
    pushToAll(players_, message, except);
}

void FieldBattle::refresh(Monster& unit, Player* only) const {
    NetMsg::RefreshInfo message;
    message.uid = unit.getUid();
    message.snapshot = BattleNews::snapshotOf(unit);
    only ? only->push(message) : tell(message);
}

// --- What happens ---

// Only some changes of a crowd are shown in one frame, so each frame begins with others.
static void showChanges(const std::vector<Player*>& players) {
    constexpr std::size_t some = 10;
    // With 25 players, frame 3 begins at 30 % 25 = 5 and frame 4 at 15. Everyone is still called
    // in each frame; only the order turns.
    const std::size_t first = players.size() > some ? FrameLoop::frame() * some % players.size() : 0;
    for (std::size_t i = 0; i < players.size(); ++i) players[(first + i) % players.size()]->showChange();
}

void FieldBattle::update() {
    simulation.update(1);
    // The queue is emptied before it is run. An action may thus call later() without disturbing
    // this loop, and what it adds waits for the next frame.
    for (const auto& action : std::exchange(later_, {})) action();
    peace_.update();
    revivals_.update();
    respawns_.update();
    endAbsences();
    if (course) course->update();
    showChanges(players_);
}

// Called in the middle of a simulation step, so it only takes notes and queues the rest. The
// queued actions hold ids, since the units may be gone by then.
void FieldBattle::died(Monster& unit, Monster* killer) {
    if (course) course->died(unit, killer);
    // Death replaces the time that an absent player's unit had left.
    if (awaits(unit.getUid())) awaited_[unit.getUid()] = GameTime::tickIn(WaysBack::untilHeIsThere);
    const uint64_t uid = unit.getUid(), by = BattleDeeds::doerOf(killer);
    if (const Player* const player = playerOf(BattleDeeds::doerOf(&unit))) remember(*player, unit);
    if (unit.isPlayer()) {
        later([this, uid, by] {
            Player* const player = playerOf(uid);
            // Somebody who caused his own death was not killed by a player, and a killer counts as
            // one only while he is in this battle.
            const bool byPlayer = by != uid && playerOf(by);
            if (player && !player->visit.preset)
                wearOut(*player->team, world().fieldData.type, byPlayer, player);
            if (!course) settlePlayerKill(*this, uid, by);
        });
        // Heroes end here: corpse time, respawning and spoils concern only the other units.
        return;
    }
    bosses_.gone(unit);
    unit.setSpawnKeepDuration(unit.isPet() ? petCorpseSeconds : corpseSeconds);
    const SpawnPointData* const point = rules.pointOf(unit);
    if (!point) return; // it was summoned
    const bool comesBack = !course || course->monstersComeBack();
    // Queued ahead of the sharing below, so the hunters are read before share() deals with them.
    if (comesBack)
        later([this, point] { respawns_.add(*point, spoils_.hunters()); }); // the last blow counts, too
    later([this, uid, by] {
        // Found anew, as an earlier action of the queue may have removed it.
        const Monster* const killed = world().findMonster(uid);
        if (killed) spoils_.share(*killed, by);
    });
}

} // namespace game
