#include "server/battle/FieldBattle.h"

#include <algorithm>

#include "battle/params/FieldBattleParam.h"
#include "battle/simulation/BattleSnapshot.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/Skill.h"
#include "battle/states/MonsterState.h"
#include "core/definitions/ResourceDungeonDefinition.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldData.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "data/framework/Data.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/parameters/GameParameters.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "messages/battle/AddEntities.h"
#include "messages/battle/Deaths.h"
#include "messages/inventory/RefreshInfo.h"
#include "messages/system/CharacterMsgs.h"
#include "messages/system/ServerMsgs.h"
#include "records/team/items/ItemSkillBuffSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/Parties.h"
#include "server/Tickets.h"
#include "server/battle/BattleDeeds.h"
#include "server/battle/BattleNews.h"
#include "server/battle/Course.h"
#include "server/battle/LastDeaths.h"
#include "server/battle/LeftBehind.h"
#include "server/battle/WaysOut.h"
#include "server/battle/Wear.h"
#include "server/subjects/Announcements.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/Chaotic.h"
#include "server/subjects/Deeds.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/Titles.h"
#include "server/subjects/guilds/Guilds.h"
#include "state/rewards/RewardInfo.h"

namespace game {

namespace {

constexpr float corpseSeconds = 5, petCorpseSeconds = 1; // as on clients
constexpr std::size_t firstSnapshotSize = 30000;         // bytes: a packet holds twice as many

std::shared_ptr<BattleParam> describe(std::shared_ptr<BattleParam> param, const FieldData& field) {
    static uint64_t lastId = 0;
    if (param->id == 0) param->id = ++lastId;
    param->fieldId = field.id;
    param->seed = 1;
    param->channelNumber = 0;
    return param;
}

// Before a portal, which would hide whoever stands in it. Ways within the field, a ferry, are none from
// outside.
Vector3 entryOf(const FieldData& field, std::string_view name) {
    const bool isOutside = !name.empty() && name != field.id.get();
    for (const NpcPointData* const point :
         {name.empty() ? nullptr : field.findNpc(name), isOutside ? field.findWarpPointIn(name) : nullptr,
          field.findNpc(NpcType::SpawnPosition), field.findNpc(NpcType::WarpPointIn)}) {
        if (!point) continue;
        const bool isPortal = point->npcType == NpcType::WarpPointIn;
        const Vector3 inwards = (field.getCenterPos().pos - point->pos).GetNormalized();
        return point->pos + inwards * (isPortal ? 1.5f : 0);
    }
    return field.getCenterPos().pos;
}

// Beside those who stand there already, on free ground: to the sides and further into the field, since behind
// it there may be a portal.
Vector3 besideOthers(const BattleWorld& world, const std::vector<Player*>& others, const Vector3& place) {
    constexpr float step = 1.5f;
    const auto isFree = [&](const Vector3& pos) {
        return std::ranges::none_of(others, [&](const Player* each) {
            return each->unit() && Vector3::Distance(each->unit()->getPos(), pos) < step / 2;
        });
    };
    if (isFree(place)) return place;
    Vector3 inwards = world.fieldData.getCenterPos().pos - place;
    inwards.y = 0;
    inwards = inwards.GetNormalized() * step;
    const Vector3 aside{inwards.z, 0, -inwards.x};
    for (const float row : {0.0f, 1.0f, 2.0f, 3.0f}) {
        for (const float column : {0.0f, 1.0f, -1.0f, 2.0f, -2.0f}) {
            const Vector3 next = place + inwards * row + aside * column;
            const bool isReached =
                world.getEndOfMovablePos(world.convertToGridPos(place), world.convertToGridPos(next));
            if (isReached && isFree(next)) return next;
        }
    }
    return place;
}

void remember(const Player& player, const Monster& dead) {
    LastDeaths& last = lastDeaths.of(player);
    (dead.isPlayer() ? last.hero : last.pet) = GameTime::GetGameTick();
    if (dead.isPet()) last.petId = dead.getUid();
}

// Some meals last beyond the field where they were eaten.
void keepMeals(TeamInfo& team, const Monster& unit) {
    team.itemSkillBuffs.clear();
    for (const auto& state : unit.getAllState()) {
        const ItemSkillData* const meal = Data::ItemSkillTable()->Get(state->itemSkillId());
        if (!meal || !meal->saveToDB || state->keepTime < 1) continue;
        const auto row = std::make_shared<ItemSkillBuffSchema>(team.Id(), meal->id);
        row->buffEndTime = TimeUtil::GetCurrentUSec() + static_cast<uint32_t>(state->keepTime);
        team.itemSkillBuffs.push_back(row);
    }
}
void resumeMeals(const TeamInfo& team, Monster& unit, BattleRules& rules) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    for (const auto& row : team.itemSkillBuffs) {
        const ItemSkillData* const meal = row ? Data::ItemSkillTable()->Get(row->itemSkillId()) : nullptr;
        if (meal && row->buffEndTime > now)
            unit.addItemSkillState(rules.newUid(), *meal, static_cast<float>(row->buffEndTime - now));
    }
}

// Seconds in which nobody hurts who has got up where one arrives, unless he strikes himself. Else his enemies
// would wait for him there, again and again, and he could not even leave the field.
float safetyIn(const FieldData& field) {
    constexpr float inFields = 10;
    if (field.type == BattleType::CastleBattle) return Data::GameParameters()->castleBattle.reviveImmuneTime;
    if (field.type == BattleType::ResourceDungeon) return ResourceDungeonDefinition::REVIVED_IMMUNE_TIME;
    return field.isPKDeathPenaltyArea() ? inFields : 0;
}

// As he was in his last battle.
void resume(const Player& player, Monster& unit, BattleRules& rules) {
    resumeMeals(*player.team, unit, rules);
    unit.setCurHp(unit.getMaxHp() * player.condition.hp);
    unit.setCurMp(unit.getMaxMp() * player.condition.mp);
    unit.SetCooltimes(player.condition.cooltimes);
}
void resumePose(const Player& player, Monster& unit) {
    unit.setRot(player.condition.angle);
    const auto vehicle = player.team->findVehicle(player.team->team.selectedVehicleId);
    const bool rides = player.condition.rides && unit.world.fieldData.isVehicleRidable();
    if (rides && vehicle) unit.rideOn(vehicle->type);
}

// Some meals bring something when their eater beats another player. Who falls again and again brings nothing
// more: friends would do it for each other, and beginners without end.
void payForMeals(const Player& winner, const Monster& unit, const TeamInfo& loser) {
    if (loser.team.pkDeathCount > 1 || isBeginner(loser)) return;
    for (const auto& state : unit.getAllState()) {
        const ItemSkillData* const meal = Data::ItemSkillTable()->Get(state->itemSkillId());
        if (!meal || meal->pkKillReward.empty()) continue;
        if (const auto reward = Earnings::draw(winner, {meal->pkKillReward.get()}))
            Earnings::send(winner.server, winner.team->Id(), *reward, PkKillRewardMailSender(loser.Name()));
    }
}

} // namespace

class FieldBattle::Listener : public IWorldEventCallback {
public:
    explicit Listener(FieldBattle& battle) : battle_(battle) {}
    void onExecuteOperationEffectToTarget(Monster&, Skill&, const SkillOperation&, int32_t, int32_t,
                                          Monster& target) override {
        hpBefore_[target.getUid()] = target.getCurHp();
    }
    void onExecuteOperationProcToTarget(Monster& self, Skill& skill, const SkillOperation&, int32_t, int32_t,
                                        Monster& target, const OperationResult& result) override {
        if (!result.dmgInfo) return;
        Monster* const striker = battle_.world().findMonster(BattleDeeds::doerOf(&self));
        battle_.peace_.disturb(target);
        if (striker) battle_.peace_.disturb(*striker);
        if (striker && striker->isPlayer() && &self != &target && !skill.isPassive())
            striker->removeLegacyState(MonsterStateType::Immune);
        const auto before = hpBefore_.extract(target.getUid());
        const float damage =
            before ? std::min(result.dmgInfo->realDmg, before.mapped()) : result.dmgInfo->realDmg;
        battle_.spoils_.hit(target, BattleDeeds::doerOf(&self), damage);
        if (battle_.course) return battle_.course->hit(self, target, damage);
        const Player* const by = damage > 0 ? battle_.playerOf(BattleDeeds::doerOf(&self)) : nullptr;
        const Player* const struck = by ? battle_.playerOf(BattleDeeds::doerOf(&target)) : nullptr;
        if (struck && struck != by) WaysOut::struck(*by, *struck);
    }
    void onMonsterDie(Monster& unit, const DamageInfo&, Monster* killer) override {
        battle_.died(unit, killer);
    }

private:
    FieldBattle& battle_;
    std::map<uint64_t, float> hpBefore_; // of who is being struck: the last blow takes no more than that
};

FieldBattle::FieldBattle(const FieldData& field)
    : FieldBattle(field, std::make_shared<FieldBattleParam>(), nullptr) {
    rules.addMonsters();
}
FieldBattle::FieldBattle(const FieldData& field, std::unique_ptr<Course> itsCourse,
                         const std::vector<Player*>& players)
    : FieldBattle(field, itsCourse->createParam(players), std::move(itsCourse)) {
    course->begin(*this);
}
FieldBattle::FieldBattle(const FieldData& field, std::shared_ptr<BattleParam> param,
                         std::unique_ptr<Course> itsCourse)
    : simulation(describe(std::move(param), field), field), course(std::move(itsCourse)) {
    world().isServer = true;
    simulation.frameController = std::make_unique<TimeFrameController>(GameTime::GetGameTick(), 1.0f);
    simulation.frameController->start();
    const auto tellAll = [this](const NetMsgResult& message, const Monster* except) {
        tell(message, except ? playerOf(except->getUid()) : nullptr);
    };
    news_ = std::make_shared<BattleNews>(world(), tellAll);
    world().events.addEventCallback(news_);
    world().events.addEventCallback(std::make_shared<Listener>(*this));
}

FieldBattle::~FieldBattle() = default;

// --- Who is there ---

void FieldBattle::enter(Player& player, NetMsg::EnterBattleState::Result& reply) {
    const Condition& before = player.condition;
    const bool stays = player.staysInPlace && world().isMovable(before.place);
    const int32_t side = course ? course->sideOf(player.team->Id()) : BattleRules::characterSide;
    const Vector3 place = stays                          ? before.place
                          : course && course->hasAreas() ? placeOf(side).pos
                                                         : entryOf(world().fieldData, player.entry);
    Monster& unit =
        rules.addCharacter(*player.team, player.createHero(), // the others hear of it
                           besideOthers(world(), players_, place), player.server.parties.idFor(player), side);
    if (!player.preset) resume(player, unit, rules);
    if (stays) resumePose(player, unit);
    refresh(unit);
    player.battle = this;
    players_.push_back(&player);
    Tickets::beginStay(player);
    Gathering::tellWaits(player);
    Titles::tell(player);
    if (course) course->entered(player);
    later([this, id = player.team->Id()] {
        if (Player* const arrived = playerOf(id)) BattleDeeds::come(*arrived);
    });

    reply.buf = player.server.wire.packet(*simulation.param, SerializerIdx::BattleParam);
    reply.length = static_cast<int32_t>(reply.buf.size());
    reply.channelNumber = simulation.param->channelNumber;
    reply.snapshot = simulation.makeSnapshot();
    showAll(player, *reply.snapshot);
}

// Those for whom the snapshot has no room come behind it.
void FieldBattle::showAll(Player& player, BattleSnapshot& snapshot) const {
    std::size_t size = 0;
    NetMsg::AddEntities more;
    for (Entity& entity : world().getEntities()) {
        if (entity.syncRange() == EntitySyncRange::None) continue; // each world has its own
        const auto unit = BattleNews::snapshotOf(entity);
        size += unit->buf.size();
        if (size <= firstSnapshotSize) {
            snapshot.addMonster(unit);
        } else if (!more.Add(unit)) {
            player.pushLater(std::exchange(more, {}));
            more.Add(unit);
        }
    }
    if (!more.monSnapshots.empty()) player.pushLater(std::move(more));
}

void FieldBattle::leave(Player& player, bool isGone) {
    Tickets::endStay(player);
    if (const Monster* const unit = player.preset ? nullptr : player.unit()) {
        player.condition = Condition(*unit);
        keepMeals(*player.team, *unit);
    }
    if (course) course->left(player);
    const uint64_t id = player.team->Id();
    const Monster* const its = player.unit();
    const bool stays = isGone && !course && its && !its->IsDead() && isDisturbed(player);
    if (stays) LeftBehind::add(player);
    std::erase(players_, &player);
    player.battle = nullptr;
    std::erase(reviving_, id);
    rules.removePets(id);
    if (!stays) remove(id);
}
void FieldBattle::remove(uint64_t teamId) {
    peace_.forget(teamId);
    world().removeEntity(teamId);
}

Player* FieldBattle::playerOf(uint64_t teamId) const {
    const auto isIt = [&](const Player* player) { return player->team->Id() == teamId; };
    const auto found = std::ranges::find_if(players_, isIt);
    return found == players_.end() ? nullptr : *found;
}

bool FieldBattle::isDisturbed(const Player& player) const {
    return peace_.isDisturbed(player.team->Id());
}

PosRot FieldBattle::placeOf(int32_t side) const {
    const auto places = world().fieldData.findNpcs(NpcType::SpawnPosition);
    if (places.empty()) return {entryOf(world().fieldData, ""), 0};
    const NpcPointData& place = *places[static_cast<std::size_t>(std::max(side, 0)) % places.size()];
    return {place.pos, place.angle};
}

void FieldBattle::tell(const NetMsgResult& message, const Player* except) const {
    std::vector<uint8_t> packet;
    for (Player* const player : players_) {
        if (player == except) continue;
        if (packet.empty()) packet = player->server.wire.packet(message);
        player->connection.write(packet);
    }
}

void FieldBattle::refresh(Monster& unit, Player* only) const {
    NetMsg::RefreshInfo message;
    message.uid = unit.getUid();
    message.snapshot = BattleNews::snapshotOf(unit);
    only ? only->push(message) : tell(message);
}

// --- What happens ---

void FieldBattle::update() {
    simulation.update(1);
    for (const auto& action : std::exchange(later_, {})) action();
    peace_.update();
    endRevivals();
    respawn();
    if (course) course->update();
    for (Player* const player : players_) player->showChange();
}

void FieldBattle::died(Monster& unit, Monster* killer) {
    if (course) course->died(unit, killer);
    const uint64_t uid = unit.getUid(), by = BattleDeeds::doerOf(killer);
    if (const Player* const player = playerOf(BattleDeeds::doerOf(&unit))) remember(*player, unit);
    if (unit.isPlayer()) {
        later([this, uid, by] {
            Player* const player = playerOf(uid);
            const bool byPlayer = by != uid && playerOf(by);
            if (player && !player->preset) wearOut(*player->team, world().fieldData.type, byPlayer, player);
            if (!course) killed(uid, by);
        });
        return;
    }
    bosses_.died(unit);
    unit.setSpawnKeepDuration(unit.isPet() ? petCorpseSeconds : corpseSeconds);
    const SpawnPointData* const point = rules.pointOf(unit);
    if (!point) return; // it was summoned
    const bool comesBack = !course || course->monstersComeBack();
    if (!point->respawnDisabled() && comesBack) // the last blow counts, too
        later([this, point] { respawns_.push_back({point, respawnTimeOf(*point)}); });
    later([this, uid, by] {
        const Monster* const killed = world().findMonster(uid);
        if (killed) spoils_.share(*killed, by);
    });
}

void FieldBattle::killed(uint64_t victim, uint64_t killer) {
    Player* const winner = playerOf(killer);
    if (!winner || victim == killer) return;
    const Player* const present = playerOf(victim);
    TeamInfo* const loser = present ? present->team.get() : LeftBehind::killed(winner->server, victim);
    if (!loser) return;
    if (present) WaysOut::free(*present);
    const Monster* const striker = winner->unit();
    const bool attacks = striker && striker->checkState(MonsterStateType::PK); // others defend themselves
    if (attacks) countPlayerKill(*winner);
    Deed{AchievementTaskType::KillPerson}.tell(*winner);
    TeamTable& record = loser->team;
    const uint32_t now = TimeUtil::GetCurrentUSec();
    record.pkDeathCount = record.GetPkDeathCount(now) + 1;
    record.pkDeathTime = now;
    if (striker) payForMeals(*winner, *striker, *loser);
    NetMsg::PvpStateNotify message;
    message.killer = GuildLife::cardOf(winner->server, winner->team->Id());
    message.victim = GuildLife::cardOf(winner->server, victim);
    message.pkDeathCount = record.pkDeathCount;
    message.pkDeathTime = now;
    tell(message);
    const auto news = std::make_shared<NetMsg::PkNotify>();
    news->killer = message.killer;
    news->victim = message.victim;
    announce(*winner, news);
}

// The more hunt there, the sooner it comes back, but for bosses and those that have their hours.
DateTimeOffset FieldBattle::respawnTimeOf(const SpawnPointData& point) {
    const DateTimeOffset now = TimeUtil::Now();
    if (!point.spawnInfoData()->spawnTimeInSecOfDay.empty()) return point.GetSpawnTime(now);
    const float haste = point.boss ? 1.0f : spoils_.hunters();
    return now + TimeUtil::SecondsToTicks(point.respawnDelay() / haste);
}

void FieldBattle::respawn() {
    const DateTimeOffset now = TimeUtil::Now();
    std::erase_if(respawns_, [&](const Respawn& respawn) {
        const bool isGone =
            !world().findMonster(respawn.point->monsterUid); // its corpse lies there for a while
        if (respawn.time > now || !isGone) return false;
        rules.addMonster(*respawn.point, true);
        return true;
    });
}

// --- Revivals ---

// Where the field begins, or its side, away from who has killed it.
static Vector3 startOf(const FieldBattle& battle, const Monster& unit) {
    return battle.course && battle.course->hasAreas() ? battle.placeOf(unit.teamFlag).pos
                                                      : entryOf(battle.world().fieldData, "");
}

void FieldBattle::revive(Monster& unit, bool inPlace) {
    const auto& parameters = Data::LoadedTable<GameParameters>();
    const Vector3 place = inPlace ? unit.getPos() : startOf(*this, unit);
    unit.reviveStart(parameters.reviveHpRate, parameters.reviveMpRate, place, unit.getRot(), true);
    news_->reviveStarted(unit, parameters.reviveHpRate, parameters.reviveMpRate);
    reviving_.push_back(unit.getUid());
}

// The unit itself tells of its revival before it has its HP.
void FieldBattle::endRevivals() {
    std::erase_if(reviving_, [this](uint64_t uid) {
        Monster* const unit = world().findMonster(uid);
        if (unit && (unit->isReviving() || unit->IsDead())) return false;
        if (!unit) return true;
        world().events.onMonsterRevive(*unit);
        const float safety = safetyIn(world().fieldData);
        if (safety > 0 && Vector3::Distance(unit->getPos(), startOf(*this, *unit)) < 1)
            unit->addLegacyState(rules.newUid(), MonsterStateType::Immune, true, {}, safety, nullptr);
        return true;
    });
}

} // namespace game
