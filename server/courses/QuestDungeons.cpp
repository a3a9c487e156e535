// The dungeons to which quests lead. Neither the player nor whom he protects must fall.
#include <algorithm>

#include "battle/params/DungeonKinds.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/WalkablePath.h"
#include "core/math/PlaneGeometry.h"
#include "core/time/GameTime.h"
#include "data/field/FieldData.h"
#include "data/field/kinds/QuestDungeonData.h"
#include "data/quests/QuestTask.h"
#include "messages/dungeons/QuestDungeon.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/PlayedQuests.h"

namespace game {
namespace {

// The course for quest dungeons, and the base of the three special kinds below. They inherit its
// param, its result message and its rules of defeat, and add to winner() or update() what is
// peculiar to them.
class QuestDungeon : public Course {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        auto param = std::make_shared<QuestDungeonBattleParam>();
        if (players.empty()) return param;
        const int32_t played = playedQuests.of(*players[0]).id;
        for (const auto& quest : players[0]->team->quest.quests) {
            const bool leadsHere = quest->task() && quest->task()->dungeonId == players[0]->fieldId;
            // The first quest that leads here is taken, but the one being played replaces it. If
            // 7, 9 and 12 lead here and 9 is played, 7 is set first, 9 overrides it, and 12
            // changes nothing. If none leads here, questId stays as it was.
            if (leadsHere && (param->questId == 0 || quest->questId == played))
                param->questId = quest->questId;
        }
        return param;
    }

    int32_t winner() const override {
        const auto hasFallen = [](const Monster* unit) { return unit && unit->IsDead(); };
        // Defeat is tested before the common rules, so a fall at the moment of victory still
        // loses. One fallen fighter is enough. A missing protected unit counts as not fallen.
        const bool isLost = isTimeUp() || hasFallen(vip()) || std::ranges::any_of(fighters(), hasFallen);
        return isLost ? BattleRules::monsterSide : Course::winner();
    }

    void tellResult(Player& player, int32_t winTeamFlag) override {
        NetMsg::QuestDungeon_Result::Result result;
        result.winTeamFlag = winTeamFlag;
        player.push(result);
        // All outcomes are told, but only a victory moves quests on. Tasks are matched by the
        // dungeon's id, not by the questId in the param.
        if (winTeamFlag != BattleRules::characterSide) return;
        player.progress(QuestTaskType::ClearDungeon, [&](const QuestInfo&, const QuestTask& task) {
            return task.dungeonId == field().id;
        });
    }

protected:
    // Whether the time for the area is over. Clients show such a clock only in plain quest dungeons.
    bool isTimeUp() const {
        // The derived kinds have other battle types, so they get null here and never run out of
        // time by this rule. A limit of 0 or less means none.
        const AreaData* const data =
            type() == BattleType::QuestDungeon ? field().getAreaData(area()) : nullptr;
        return data && data->limittime > 0 && fightSeconds() >= data->limittime;
    }
    Monster* vip() const { // or null
        // Only the first id is looked up. The cast throws if the field's data is of another kind.
        const auto& vips = dynamic_cast<const QuestDungeonBase&>(field()).vipIds;
        return vips.empty() ? nullptr : battle().world().findMonster(vips[0]);
    }
};
const Courses any(BattleType::QuestDungeon, Courses::make<QuestDungeon>);

// Won when the time is over.
class Defense : public QuestDungeon {
public:
    int32_t winner() const override {
        const int32_t soFar = QuestDungeon::winner();
        const float time = dynamic_cast<const QuestDungeonDefenseData&>(field()).totalTime;
        const bool isOver = battle().simulation.elapsedTicks() >= GameTime::secToTicks(time);
        // Time turns only an undecided battle (-1) into a victory. A defeat found in the same call
        // stands.
        return soFar == -1 && isOver ? BattleRules::characterSide : soFar;
    }
};
const Courses defense(BattleType::QuestDungeon_Defense, Courses::make<Defense>);

// An NPC has to be escorted. He walks on whenever no enemy is in his way.
class Escort : public QuestDungeon {
public:
    // Leads him along the path one point at a time. A new order is given only while he stands idle
    // in a running fight, so calling this on each update doesn't restart a walk.
    void update() override {
        QuestDungeon::update();
        Monster* const walker = vip();
        const SpawnPointData* const start = walker ? battle().rules.pointOf(*walker) : nullptr;
        if (!start || !isFighting() || walker->IsDead() || walker->isMoving() || !walker->isIdle(false))
            return;
        constexpr float inHisWay = 6; // metres
        if (passed_ >= start->pathPoints.size()) return;
        // He gets no order while an enemy is this near. Nothing is stored, so the next update
        // simply asks again.
        if (walker->world.monsterList().getNearestEnemy(*walker, inHisWay, {})) return;
        // Path points are offsets from the spawn point, not from each other: a start at x = 10 and
        // a point with x = 3 give x = 13.
        const Vector3 goal = start->pos->ToVector3() + start->pathPoints[passed_].ToVector3();
        if (MathHelper::IsFarFrom(walker->getPos(), goal, 2)) {
            const NavPath path = walkablePath(walker->world, walker->getPos(), goal);
            walker->selectMoveToTarget(SkillTarget(goal), 1, &path);
        } else {
            // Close enough counts as reached. The order for the next point follows on a later
            // update.
            ++passed_;
        }
    }

private:
    // Index of the path point he is heading for. Once it equals the number of points, he has
    // arrived and gets no more orders.
    std::size_t passed_ = 0;
};
const Courses escort(BattleType::QuestDungeon_Escort, Courses::make<Escort>);

// A fight against a single boss, who may give up before he is dead.
class SingleBoss : public QuestDungeon {
public:
    // Giving up is tested first, so it wins even if a player has fallen. With a rate of 0.2, the
    // battle is won once the boss has a fifth of his health or less. If he isn't found, the usual
    // rules decide.
    int32_t winner() const override {
        const auto& dungeon = dynamic_cast<const QuestDungeonSingleBossData&>(field());
        const Monster* const boss = battle().world().findMonster(dungeon.bossId);
        const bool givesUp = boss && boss->getCurHpRatio() <= dungeon.clearBossHpRate;
        return givesUp ? BattleRules::characterSide : QuestDungeon::winner();
    }
};
const Courses singleBoss(BattleType::QuestDungeon_SingleBoss, Courses::make<SingleBoss>);

} // namespace
} // namespace game
