#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "battle/monsters/MonsterGenerator.h"
#include "battle/params/MobaBattleParam.h"
#include "battle/world/BattleWorld.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/MobaData.h"
#include "data/framework/Data.h"
#include "data/modes/ShowDownSingleTable.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/WaysBack.h"
#include "server/courses/Contest.h"

namespace game {

// A match of two sides with a tower each. A side wins when it has enough points, has more of them when time
// is up, or is the only one that is still there. Param, User and Tower are the records by which clients know
// the match, its players and its towers: the kinds of team arenas have different ones.
template <class Param, class User, class Tower>
class TeamArena : public Contest {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        param_->startTick = -1;
        const auto* const arena =
            dynamic_cast<const TeamArenaData*>(Data::FieldTable()->Get(players.front()->fieldId));
        if (arena && arena->playTimeLimitInSec > 0) duration = arena->playTimeLimitInSec;
        const int32_t places = arena && arena->maxTeamMemberCount > 0 ? arena->maxTeamMemberCount : 5;
        for (const auto& team : gather(players, 2, static_cast<std::size_t>(places) * 2)) {
            auto user = std::make_shared<User>();
            user->uid = team->Id();
            user->teamFlag = redOrBlue(param_->users.size());
            if constexpr (requires { user->presetInfo; }) user->presetInfo = presetOf(*team);
            param_->users.edit().push_back(std::move(user));
        }
        if (match() && match()->time > 0) {
            duration = static_cast<float>(match()->time) * 60;
            pointsToWin = match()->isScore ? match()->scoreSuddenDeath : std::numeric_limits<int32_t>::max();
        }
        return param_;
    }
    void begin(FieldBattle& battle) override {
        Contest::begin(battle);
        for (const auto& point : field().npcs) {
            if (point && point->npcType == NpcType::MobaTurretPoint) buildTower(point);
        }
    }
    void addMonsters(int32_t area) override { // the monsters are as strong as the strongest player
        battle().rules.monsterLevel = highestLevel();
        Contest::addMonsters(area);
    }
    void started(int64_t tick) override {
        Contest::started(tick);
        const uint64_t room = battle().players().front()->room;
        for (const auto& team : teams()) {
            const bool comes = !isGone(*team) || WaysBack::isExpected(server(), team->Id(), field().id, room);
            if (!unitOf(team->Id()) && comes) beginAbsence(team->Id());
        }
        param_->startTick = tick;
        param_->gameState = MobaGameState::Playing;
    }
    int32_t winner() const override {
        const auto isThere = [this](int32_t side) {
            const auto isHere = [=, this](const Monster* unit) {
                const bool isAbandoned = unit->IsDead() && battle().awaits(unit->getUid());
                return unit->teamFlag == side && !isAbandoned;
            };
            return std::ranges::any_of(fighters(), isHere) || waitsForSide(side);
        };
        if (isThere(0) != isThere(1)) return isThere(0) ? 0 : 1;
        const int32_t red = pointsOf(0), blue = pointsOf(1);
        if (std::max(red, blue) < pointsToWin && fightSeconds() < duration) return -1;
        return red == blue ? MonsterTeamFlagType::Draw : red > blue ? 0 : 1;
    }
    void hit(Monster& by, Monster& unit, float damage) override {
        const auto user = param_->FindUserProfile(by.getUid());
        if (!user) return;
        user->damageToOthers += damage;
        if (by.teamFlag != unit.teamFlag) lastBlows_[unit.getUid()] = {fightSeconds(), by.getUid()};
    }
    void entered(Player& player) override {
        Contest::entered(player);
        const auto back = absences_.find(player.team->Id());
        if (back != absences_.end()) back->second.end(fightSeconds());
    }
    void left(Player& player) override {
        Contest::left(player);
        if (!isOver() && WaysBack::isAwaited(player)) beginAbsence(player.team->Id());
        Monster* const unit = player.unit();
        if (unit && !unit->IsDead() && isFighting() && !WaysBack::isAwaited(player)) flee(*unit);
    }
    void died(Monster& unit, Monster* killer) override {
        Contest::died(unit, killer);
        if (Tower* const tower = towerOf(unit)) {
            tower->state = MobaTurretState::State::Broken;
            return tellFall(*tower, killer ? killer->getUid() : 0);
        }
        const auto victim = param_->FindUserProfile(unit.getUid());
        const auto by = killer ? param_->FindUserProfile(killer->getUid()) : nullptr;
        if (!victim) return;
        lastBlows_.erase(unit.getUid());
        ++victim->death;
        if (unit.getBrain()) revivals_.emplace_back(fightSeconds() + 5, unit.getUid());
        if (!by) return;
        ++by->kill;
        tellKill(unit.getUid(), *by);
    }
    // Also brings dead rivals back to life. Players ask for that themselves.
    void update() override {
        Contest::update();
        std::erase_if(revivals_, [this](const auto& revival) {
            if (fightSeconds() < revival.first) return false;
            battle().revive(*unitOf(revival.second));
            return true;
        });
        if (!isFighting() || fightSeconds() < nextBeast_) return;
        nextBeast_ += std::max(beastSeconds(), 1.0f);
        sendBeast();
    }

protected:
    bool keepsPlaces() const override { return true; }

    float duration = 300; // seconds; createParam sets what the field or the match says
    int32_t pointsToWin = 5;

    virtual float beastSeconds() const { return 60; } // between two beasts
    virtual void sendBeast() {
        const auto* const bonus = Data::LoadedTable<ShowDownSingleTable>().pickDropBoxBuff();
        if (bonus) addBeast(*bonus);
    }

    virtual int32_t pointsOf(int32_t side) const = 0;
    virtual void tellKill(uint64_t victim, const User& by) = 0;
    virtual void tellFall(const Tower& tower, uint64_t killer) = 0; // the killer is 0 for nobody
    Tower* towerOf(const Monster& unit) const {                     // null when the unit is no tower
        const auto& towers = param_->turrets;
        const auto found =
            std::ranges::find(towers, unit.getUid(), [](const auto& each) { return each->turretMonsterId; });
        return found == towers.end() ? nullptr : found->get();
    }

    // How many times its health a tower has: as often as there are players on the larger side. Otherwise a
    // team would break it before the others could come to defend it.
    float towerStrength() const {
        const auto red =
            std::ranges::count(param_->users, 0, [](const auto& user) { return user->teamFlag; });
        return static_cast<float>(std::max<std::ptrdiff_t>({red, std::ssize(param_->users) - red, 1}));
    }

    const std::shared_ptr<Param> param_ = std::make_shared<Param>();

private:
    static constexpr float secondsOfFight = 10; // after a blow

    // Tells how long the match waits for a player who has lost his connection. Until then his side does not
    // count as gone. All his absences share one limit: otherwise a program could keep the others there for
    // ever.
    struct Absence {
        // The seconds that are left, and since which second of the fight he is away; below 0 while he is
        // there.
        float patience = 60, since = -1;
        bool isAwaited(float now) const { return since >= 0 && now < since + patience; }
        void end(float now) {
            if (since >= 0) patience -= std::max(now - since, 0.0f);
            since = -1;
        }
    };
    bool waitsForSide(int32_t side) const {
        return std::ranges::any_of(absences_, [=, this](const auto& each) {
            return sideOf(each.first) == side && each.second.isAwaited(fightSeconds());
        });
    }
    void beginAbsence(uint64_t teamId) {
        const int32_t side = sideOf(teamId);
        Absence& absence = absences_[teamId];
        absence.since = std::max(fightSeconds(), 0.0f);
        const auto isMate = [=, this](const Player* other) {
            return other->team->Id() != teamId && sideOf(other->team->Id()) == side;
        };
        if (side == MonsterTeamFlagType::Observer || !absence.isAwaited(absence.since) ||
            std::ranges::any_of(battle().players(), isMate))
            return;
        pushToAll(battle().players(), *refusal(nullptr, "match.awaited"), battle().playerOf(teamId));
    }

    float secondsSinceBlow(const Monster& unit) const {
        const auto blow = lastBlows_.find(unit.getUid());
        return blow == lastBlows_.end() ? secondsOfFight : fightSeconds() - blow->second.first;
    }
    // Call it when a player leaves. If somebody was about to kill his unit, it counts as killed by him.
    void flee(Monster& unit) {
        constexpr float healthy = 0.5f;
        if (unit.getCurHpRatio() >= healthy || secondsSinceBlow(unit) >= secondsOfFight) return;
        Monster* const striker = unitOf(lastBlows_.at(unit.getUid()).second);
        if (striker) died(unit, striker);
    }

    // Builds a tower at the point, first that of the red side, then that of the blue one.
    void buildTower(const std::shared_ptr<NpcPointData>& point) {
        auto& tower = *param_->turrets.edit().emplace_back(std::make_shared<Tower>());
        tower.npcPointData = point;
        tower.isMainTurret = true;
        tower.teamFlag = param_->turrets.size() == 1 ? 0 : 1;
        BattleWorld& world = battle().world();
        const auto unit = world.createMonster(MonsterGenerator::generateNpc(*point), tower.teamFlag,
                                              point->pos, point->angle, nullptr);
        tower.turretMonsterId = unit->getUid();
        toughen(*unit, towerStrength());
        world.addEntity(unit);
    }

    std::vector<std::pair<float, uint64_t>> revivals_; // the second of the fight, and the unit
    // By the unit that was struck: the second of the fight, and who struck it.
    std::map<uint64_t, std::pair<float, uint64_t>> lastBlows_;
    std::map<uint64_t, Absence> absences_; // by team ids
    float nextBeast_ = 30;                 // in seconds of the fight
};

} // namespace game
