// The dungeons of single characters and parties: how each begins, and what it brings.
#include <algorithm>
#include <utility>

#include "battle/params/DungeonKinds.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "core/time/GameTime.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/rewards/RewardTable.h"
#include "engine/loop/FrameLoop.h"
#include "messages/dungeons/BossDungeon.h"
#include "messages/dungeons/ChaosDungeon.h"
#include "messages/dungeons/DailyDungeon.h"
#include "messages/dungeons/DatingDungeon.h"
#include "messages/dungeons/ExpDungeon.h"
#include "messages/dungeons/NormalDungeon.h"
#include "messages/dungeons/TutorialDungeon.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/BattleDeeds.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Strikes.h"
#include "server/battle/ways/Tickets.h"
#include "server/battle/ways/WaysBack.h"
#include "server/subjects/DungeonNews.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/contests/DungeonRooms.h"
#include "server/subjects/events/RewardsOfDay.h"
#include "state/rewards/RewardInfo.h"

namespace game {
namespace {

using namespace NetMsg;

constexpr auto clearReward = "Dungeon_Clear";

// The reward that the dungeon's window promises. Dungeons without one of their own share one.
std::string rewardOf(const FieldData& field, int32_t difficulty) {
    const RewardData* const own = Data::FieldRewardTable()->GetCommonReward(field.id, difficulty);
    return own ? own->id : clearReward;
}

// Whether the player has fought here. Everybody gets the whole reward, so friends could come at the end or
// only stand there. If nobody had to fight, it counts as done.
bool hasFought(const Player& player) {
    return Strikes::hasFoughtHere(player) ||
           std::ranges::none_of(player.battle->players(),
                                [](const Player* each) { return Strikes::hasFoughtHere(*each); });
}

template <class Result>
class Dungeon : public Course {
public:
    void tellResult(Player& player, int32_t winTeamFlag) override {
        Result result;
        result.winTeamFlag = winTeamFlag;
        const bool isWon = winTeamFlag == BattleRules::characterSide;
        if (isWon && !takesPart(player)) {
            Tickets::turnBack(player, true);
            tellOfDungeon(player, field().id, "onlooker");
        } else if (isWon) {
            result.reward = Earnings::draw(player, {rewardOf(field(), difficulty())});
        }
        Earnings::bring(player, std::move(result), BatteRewardMailSender(type(), field().id));
    }
    void decided(int32_t winTeamFlag) override {
        if (winTeamFlag != BattleRules::characterSide || battle().players().empty()) return;
        GameServer& server = battle().players().front()->server;
        const BatteRewardMailSender sender(type(), field().id);
        for (const uint64_t teamId : absentWinners(server)) {
            if (!Earnings::sendDrawn(server, teamId, rewardOf(field(), difficulty()), sender)) continue;
            Tickets::settle(server, teamId, battle());          // else he has his entry back, too
            if (Strikes::hasFoughtIn(battle(), server, teamId)) // not who has only opened it
                BattleDeeds::fightAway(server, teamId, field(), true);
        }
    }

    // The players lose when time is up, by the clock that clients show, or when all of them are dead.
    int32_t winner() const override {
        const int32_t soFar = Course::winner();
        const int64_t limit = GameTime::secToTicks(duration());
        const bool isTimeUp = limit > 0 && battle().simulation.elapsedTicks() >= limit;
        const bool isLost = isTimeUp || (!offersRevival() && haveAllFallen());
        return soFar == -1 && isLost ? BattleRules::monsterSide : soFar;
    }
    bool hasTimeForNewcomers() const override {
        constexpr float needed = 150; // seconds
        const float passed = GameTime::ticksToSec(battle().simulation.elapsedTicks());
        return duration() == 0 || passed + needed <= duration();
    }
    // A player who has not fought gets his entry back instead of a reward.
    bool takesPart(const Player& player) const override { return hasFought(player); }
    void addMonsters(int32_t area) override {
        Course::addMonsters(area);
        strength_ = 1;
        toughenFor(fighters().size());
    }
    // The monsters also become stronger for friends who come later, as soon as these fight. Otherwise they
    // would let one begin alone.
    void update() override {
        Course::update();
        if (FrameLoop::frame() % Chore::onceInSecond != 0) return;
        const auto fights = [](const Player* each) { return Strikes::hasFoughtHere(*each); };
        toughenFor(static_cast<std::size_t>(std::ranges::count_if(battle().players(), fights)));
    }

protected:
    // Whether dead players are asked to come back to life.
    virtual bool offersRevival() const { return false; }
    virtual int32_t difficulty() const { return 0; } // for its reward
    virtual float duration() const { return 0; }     // of all areas, in seconds; 0 for any
    // The characters whose reward comes by mail: they have fought, and lost their connections.
    virtual std::vector<uint64_t> absentWinners(GameServer& server) const {
        std::vector<uint64_t> all = cutOff();
        std::erase_if(all, [&](uint64_t id) { return !Strikes::hasFoughtIn(battle(), server, id); });
        return all;
    }

private:
    // Gives the monsters the health that they have for so many. They keep it when somebody goes: he may have
    // his reward by mail.
    void toughenFor(std::size_t players) {
        const float needed = strengthFor(players);
        if (needed <= strength_) return;
        strength_ = needed;
        for (Entity& entity : battle().world().getEntities()) {
            Monster* const unit = entity.asMonster();
            if (!unit || unit->IsDead() || unit->teamFlag != BattleRules::monsterSide) continue;
            toughen(*unit, strength_);
            battle().refresh(*unit);
        }
    }
    bool haveAllFallen() const {
        const auto units = fighters();
        return !units.empty() &&
               std::ranges::all_of(units, [](const Monster* unit) { return unit->IsDead(); });
    }

    float strength_ = 1; // so many times their health the monsters of this area have
};

// Each difficulty has a field of its own.
class Exp : public Dungeon<ExpDungeon_Result::Result> {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        auto param = std::make_shared<ExpDungeonBattleParam>();
        const auto& fields = *Data::FieldTable()->expDungeons;
        const auto isHere = [&](const auto& each) { return each->id == players.front()->fieldId; };
        param->difficulty = static_cast<int32_t>(std::ranges::find_if(fields, isHere) - fields.begin());
        return param;
    }

protected:
    float duration() const override { return 300; }
};
const Courses exp(BattleType::ExpDungeon, Courses::make<Exp>);
const Courses daily(BattleType::DailyDungeon, Courses::make<Dungeon<DailyDungeon_Result::Result>>);
const Courses dating(BattleType::DatingDungeon, Courses::make<Dungeon<DatingDungeon_Result>>);

// A boss who is as hard as the players have chosen in their room.
class Boss : public Dungeon<BossDungeon_Result> {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        if (!players.empty()) {
            const auto* const room = dungeonRooms.of(*players.front()).ofBattle(players.front()->room);
            if (room) param_->difficulty = room->difficulty;
        }
        return param_;
    }
    void begin(FieldBattle& battle) override {
        const auto& levels = *dynamic_cast<const BossDungeonData&>(battle.world().fieldData).limitLevels;
        constexpr int32_t stronger = 3; // than the lowest level that may enter
        if (difficulty() > 0)
            battle.rules.monsterLevel = levels[static_cast<std::size_t>(difficulty())] + stronger;
        Dungeon::begin(battle);
    }
    // Whoever loads until his friends have won would stand before the next boss alone. He has his entry back.
    bool beginsAnother(const Player&) const override { return false; }

protected:
    int32_t difficulty() const override { return param_->difficulty; }

private:
    const std::shared_ptr<BossDungeonBattleParam> param_ = std::make_shared<BossDungeonBattleParam>();
};
const Courses boss(BattleType::BossDungeon, Courses::make<Boss>);

// A chaos dungeon. One player has opened it with his ticket, and it begins when he does. For developers there
// may be no such player.
class Chaos : public Dungeon<ChaosDungeon_Result::Result> {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        const auto opener =
            std::ranges::find_if(players, [](const Player* each) { return Tickets::isOpener(*each); });
        if (opener != players.end()) opener_ = param_->masterId = (*opener)->team->Id();
        return param_;
    }
    bool waitsForArrivals() const override { return mayBeEmptyAgain(); } // he has no ticket for another one
    void abandoned() override { end(BattleRules::monsterSide); }
    bool beginsAnother(const Player&) const override { return false; }
    bool hasTimeForNewcomers() const override { return true; } // another one would take a ticket of his own
    void left(Player& player) override {
        Dungeon::left(player);
        if (isOpener(player.team->Id()) && !WaysBack::isAwaited(player))
            param_->masterId = 0; // he has left on purpose
    }
    void decided(int32_t winTeamFlag) override {
        Dungeon::decided(winTeamFlag);
        // Friends who are there at the end have used the ticket, also when its owner has left them. When all
        // have lost their lines, he has it back.
        if (!battle().players().empty())
            Tickets::spendThing(battle().players().front()->server, opener_, battle());
    }
    bool takesPart(const Player& player) const override {
        return isOpener(player.team->Id()) || Dungeon::takesPart(player); // the others fight by his ticket
    }

protected:
    bool offersRevival() const override { return true; }
    float duration() const override {
        const FieldInfoData* const info = Data::FieldInfoTable()->Get(field().id);
        const auto usual = static_cast<float>(Data::GameParameters()->chaosDungeonDefaultDuration);
        return info && info->duration > 0 ? info->duration : usual;
    }
    std::vector<uint64_t> absentWinners(GameServer& server) const override { // also the opener, in any case
        std::vector<uint64_t> all = Dungeon::absentWinners(server);
        const uint64_t opener = param_->masterId;
        if (opener != 0 && !battle().playerOf(opener) && std::ranges::count(all, opener) == 0)
            all.push_back(opener);
        return all;
    }

private:
    bool isOpener(uint64_t teamId) const { return teamId == param_->masterId; }

    // Its masterId is the opener as long as he has his part in any case: 0 when he has left on purpose.
    const std::shared_ptr<ChaosDungeonBattleParam> param_ = std::make_shared<ChaosDungeonBattleParam>();
    uint64_t opener_ = 0; // whose ticket it is
};
const Courses chaos(BattleType::ChaosDungeon, Courses::make<Chaos>);

// A dungeon that ends when all monsters are dead. These come when all are there who were on their way at the
// beginning, or after half a minute: else one friend would have won before the other one has loaded.
class Normal : public Course {
public:
    void populate() override { openedAt_ = GameTime::GetGameTick(); }
    void entered(Player& player) override {
        Course::entered(player);
        addMonstersInTime();
    }
    // As poison may kill the last monster while all have lost their connections, it ends when one is back.
    void update() override {
        if (battle().players().empty()) return;
        addMonstersInTime();
        if (winner() == BattleRules::characterSide) end(BattleRules::characterSide);
    }
    // Players who have fought and lost their connections get their rewards by mail.
    void decided(int32_t) override {
        if (battle().players().empty()) return;
        GameServer& server = battle().players().front()->server;
        const BatteRewardMailSender sender(type(), field().id);
        for (const uint64_t teamId : cutOff()) {
            if (!Strikes::hasFoughtIn(battle(), server, teamId)) continue;
            BattleDeeds::fightAway(server, teamId, field(), true);
            if (takeReward(server, teamId, field().id, rewardsADay))
                Earnings::sendDrawn(server, teamId, rewardOf(field(), 0), sender);
        }
    }
    void tellResult(Player& player, int32_t) override {
        NormalDungeon_Result::Result result;
        if (!hasFought(player)) tellOfDungeon(player, field().id, "watched");
        result.reward = hasFought(player) && takeReward(player, field().id, rewardsADay)
                            ? createReward(player, rewardOf(field(), 0))
                            : std::make_shared<RewardInfo>();
        player.push(result);
        player.reward(result.reward.get());
    }
    bool takesPart(const Player& player) const override { return hasFought(player); }

private:
    static constexpr int32_t rewardsADay = 3; // from each dungeon

    void addMonstersInTime() {
        constexpr float secondsToLookAround = 2;
        if (battle().rules.hasMonsters) return;
        const float waited = GameTime::ticksToSec(GameTime::GetGameTick() - openedAt_);
        if (waited >= timeToLoad() || !awaitsOthers()) return battle().rules.addMonsters();
        if (waited < secondsToLookAround || std::exchange(hasToldWhy_, true)) return;
        battle().tell(*refusal(nullptr, "dungeon.friendsawaited"));
    }

    int64_t openedAt_ = 0;    // the game tick at which the first player came
    bool hasToldWhy_ = false; // there are no monsters yet
};
const Courses normal(BattleType::NormalDungeon, Courses::make<Normal>);

// Newcomers who fall there get up again by themselves.
class Tutorial : public Course {
public:
    void died(Monster& unit, Monster*) override {
        if (unit.isPlayer()) risesAt_ = GameTime::tickIn(5);
    }
    void update() override {
        Course::update();
        if (risesAt_ == 0 || GameTime::GetGameTick() < risesAt_) return;
        risesAt_ = 0;
        for (Monster* const unit : fighters()) {
            if (unit->IsDead()) battle().revive(*unit);
        }
    }
    void tellResult(Player& player, int32_t) override { player.push(TutorialDungeon_Result::Result()); }

private:
    int64_t risesAt_ = 0; // the tick at which he does; 0 while he stands
};
const Courses tutorial(BattleType::TutorialDungeon, Courses::make<Tutorial>);

} // namespace
} // namespace game
