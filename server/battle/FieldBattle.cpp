#include "server/battle/FieldBattle.h"

#include <algorithm>

#include "battle/params/FieldBattleParam.h"
#include "battle/simulation/BattleSnapshot.h"
#include "core/time/GameTime.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/battle/AddEntities.h"
#include "messages/battle/Deaths.h"
#include "messages/inventory/RefreshInfo.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/battle/BattleNews.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/RewardInfo.h"

namespace game {

namespace {

constexpr float corpseSeconds = 5, petCorpseSeconds = 1; // as on clients
constexpr std::size_t firstSnapshotSize = 30000;         // bytes: a packet holds twice as many

std::shared_ptr<BattleParam> paramOf(const FieldData& field) {
    auto param = std::make_shared<FieldBattleParam>();
    param->fieldId = field.id;
    param->seed = 1;
    param->channelNumber = 0;
    return param;
}

Vector3 entryOf(const FieldData& field, std::string_view name) {
    for (const NpcPointData* const point :
         {field.findNpc(name), field.findWarpPointIn(name), field.findNpc(NpcType::SpawnPosition),
          field.findNpc(NpcType::WarpPointIn)}) {
        if (point) return point->pos;
    }
    return field.getCenterPos().pos;
}

} // namespace

class FieldBattle::Deaths : public IWorldEventCallback {
public:
    explicit Deaths(FieldBattle& battle) : battle_(battle) {}
    void onMonsterDie(Monster& unit, const DamageInfo&, Monster* killer) override {
        battle_.died(unit, killer);
    }

private:
    FieldBattle& battle_;
};

FieldBattle::FieldBattle(const FieldData& field) : simulation(paramOf(field), field) {
    simulation.frameController = std::make_unique<TimeFrameController>(GameTime::GetGameTick(), 1.0f);
    simulation.frameController->start();
    const auto tellAll = [this](const NetMsgResult& message, const Monster* except) {
        const auto isExcept = [&](const Player* player) { return except && player->unit() == except; };
        const auto found = std::ranges::find_if(players_, isExcept);
        tell(message, found == players_.end() ? nullptr : *found);
    };
    world().events.addEventCallback(std::make_shared<BattleNews>(world(), tellAll));
    world().events.addEventCallback(std::make_shared<Deaths>(*this));
    rules.addMonsters();
}

FieldBattle::~FieldBattle() = default;

// --- Who is there ---

void FieldBattle::enter(Player& player, NetMsg::EnterBattleState::Result& reply) {
    rules.addCharacter(*player.team, entryOf(world().fieldData, player.entry)); // the others hear of it
    player.battle = this;
    players_.push_back(&player);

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

void FieldBattle::leave(Player& player) {
    std::erase(players_, &player);
    player.battle = nullptr;
    const uint64_t id = player.team->Id();
    std::erase(reviving_, id);
    if (const Monster* const pet = world().findMyPet(id)) world().removeEntity(pet->getUid());
    world().removeEntity(id);
}

void FieldBattle::tell(const NetMsgResult& message, const Player* except) const {
    std::vector<uint8_t> packet;
    for (Player* const player : players_) {
        if (player == except) continue;
        if (packet.empty()) packet = player->server.wire.packet(message);
        player->connection.write(packet);
    }
}

void FieldBattle::refresh(Monster& unit) const {
    NetMsg::RefreshInfo message;
    message.uid = unit.getUid();
    message.snapshot = BattleNews::snapshotOf(unit);
    tell(message);
}

// --- What happens ---

void FieldBattle::update() {
    simulation.update(1);
    rewardKills();
    endRevivals();
    respawn();
}

void FieldBattle::died(Monster& unit, Monster* killer) {
    if (unit.isPlayer()) return;
    unit.setSpawnKeepDuration(unit.isPet() ? petCorpseSeconds : corpseSeconds);
    const SpawnPointData* const point = rules.pointOf(unit);
    if (point && !point->respawnDisabled())
        respawns_.push_back({point, point->GetSpawnTime(TimeUtil::Now())});
    if (killer)
        kills_.push_back({unit.getUid(), killer->ownerId() == 0 ? killer->getUid() : killer->ownerId()});
}

void FieldBattle::respawn() {
    const DateTimeOffset now = TimeUtil::Now();
    std::erase_if(respawns_, [&](const Respawn& respawn) {
        if (respawn.time > now) return false;
        rules.addMonster(*respawn.point, true);
        return true;
    });
}

// --- Rewards: after the frame, since a new level remakes the unit that is at work ---

void FieldBattle::rewardKills() {
    for (const Kill& kill : std::exchange(kills_, {})) {
        const auto isKiller = [&](const Player* player) { return player->team->Id() == kill.killer; };
        const auto player = std::ranges::find_if(players_, isKiller);
        const Monster* const killed = world().findMonster(kill.unit);
        if (player != players_.end() && killed) reward(**player, *killed);
    }
}

void FieldBattle::reward(Player& player, const Monster& killed) {
    NetMsg::RewardNotify message;
    message.deadMonsterUid = killed.getUid();
    message.reward = rules.createReward(*player.team, killed);
    if (!message.reward) return;
    message.inventoryFull =
        player.team->checkApplyReward(message.reward.get(), false) == ApplyRewardResult::InventoryFull;
    player.push(message);
    player.reward(message.reward.get());
}

// --- Revivals ---

void FieldBattle::revive(Monster& unit) {
    const auto& parameters = Data::LoadedTable<GameParameters>();
    NetMsg::Revive::StartNotify message;
    message.monsterUid = unit.getUid();
    message.revivePos = unit.getPos();
    message.angle = unit.getRot();
    message.hpRate = parameters.reviveHpRate;
    message.mpRate = parameters.reviveMpRate;
    unit.reviveStart(message.hpRate, message.mpRate, message.revivePos, message.angle, true);
    reviving_.push_back(unit.getUid());
    tell(message);
}

// The unit itself tells of its revival before it has its HP.
void FieldBattle::endRevivals() {
    std::erase_if(reviving_, [this](uint64_t uid) {
        Monster& unit = *world().findMonster(uid);
        if (unit.isReviving() || unit.IsDead()) return false;
        world().events.onMonsterRevive(unit);
        return true;
    });
}

} // namespace game
