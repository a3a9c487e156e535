#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "battle/monsters/Monster.h"
#include "data/field/BattleType.h"
#include "data/field/points/PosRot.h"

namespace game {

class BattleParam;
class FieldBattle;
class FieldData;
class Player;
class QuestData;
class QuestTotalInfo;
class RewardInfo;

// How a battle that is no open field goes at the sample game's server, from its first area to its result. As
// it is here it suits any dungeon: who comes waits for the others, fights through the areas, and has won when
// no monster is left. Nobody stops it for the others: who loads, reads or says nothing is waited for half a
// minute, and comes in later. A type of battle that differs has a class of its own, which names itself in its
// file in server/courses/:
//
//     class ExpDungeon : public Course {
//         void tellResult(Player& player, int32_t winTeamFlag) override {
//             ExpDungeon_Result::Result result;
//             ...
//             player.push(result);
//         }
//     };
//     const Courses exp(BattleType::ExpDungeon, Courses::make<ExpDungeon>);
//
// A request that leads there calls player.goTo(dungeonId); who shall fight together goes to the same room.
class Course {
public:
    virtual ~Course() = default;

    // What all clients know of the battle. The id and the field are set by others. Those who come are on
    // their way.
    virtual std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players);
    virtual bool hasAreas() const; // false: the fight begins at once, and nothing ends it here
    // The side that has won the area, MonsterTeamFlagType::Draw for none, -1 as long as they fight.
    virtual int32_t winner() const;
    virtual bool monstersComeBack() const { return false; } // as in open fields
    // When all have left. Else whoever comes back finds its monsters there again at once.
    virtual bool goesOnAlone() const { return false; }
    // When all have left, but somebody is still on his way. Else he begins another.
    virtual bool awaitsLate() const { return !hasBegun(); }
    // Whoever is still on his way when it is over begins another. Who has fought in this one and lost his
    // line would be alone there, as where many were called together, and goes home instead.
    virtual bool beginsAnewFor(const Player& late) const;
    // Whether who comes now can still win. Else he fights another one: he would lose his entry at once.
    virtual bool hasTimeFor() const { return true; }
    // Seconds, behind which the others begin without who is still on his way.
    virtual float timeToLoad() const { return 30; }
    virtual bool levelsHeal() const { return true; } // not where players would save them up for a fight
    // The battle is over: once for all, and for each who is there.
    virtual void decided(int32_t /*winTeamFlag*/) {}
    virtual void tellResult(Player&, int32_t /*winTeamFlag*/) {}
    virtual void tellState(Player&) {} // to who comes when it has begun: beyond the area and its start

    virtual bool counts() const { return true; }                 // the result, for achievements and quests
    virtual bool takesPart(const Player&) const { return true; } // else it counts for the others alone

    virtual int32_t sideOf(uint64_t teamId) const;  // of a player's character
    virtual std::vector<Monster*> fighters() const; // who gets a place where an area begins
    // INT32_MAX behind the last.
    virtual int32_t firstArea() const;
    virtual int32_t areaBehind(int32_t area) const;
    virtual void addMonsters(int32_t area);
    virtual void prepare(Monster& unit, const PosRot& place); // a player's, as his client does
    virtual int64_t nextStart() const;        // the game tick at which the area begins if all are ready
    virtual void started(int64_t /*tick*/) {} // it will, then
    virtual void hit(Monster& /*by*/, Monster& /*unit*/, float /*damage*/) {}
    virtual void died(Monster&, Monster* /*killer*/) {}     // the killer may be null
    virtual bool bringsBackTheDead() const { return true; } // when their players ask for it
    // For somebody who takes, builds or opens a thing of the battle; 0 when he cannot now.
    virtual float workSeconds(const Monster&, const Entity& /*thing*/) const { return 0; }
    // What he reads then: a key of "errormsgs".
    virtual const char* whyNoWork(const Monster&, const Entity& /*thing*/) const {
        return "gathering.nothing";
    }

    // Seconds from when friends set out until they fight, whoever holds them up.
    static constexpr uint32_t longestStart = 150;
    bool isFighting() const; // nobody waits for anything
    bool hasBegun() const { return !hasAreas() || step_ != Step::Gathering; }
    bool isOver() const { return step_ == Step::Over; }
    virtual void begin(FieldBattle& battle);
    virtual void entered(Player& player); // he hears where things stand
    virtual void left(Player& player);    // or lost his connection: his unit is still there
    // For so many seconds it stays, and what happens to it counts. The fallen lie there until he is back. Who
    // loses his line in a fight with others stands there for a while: else a program would cut it before each
    // last blow, and nobody would ever fall.
    float staysFor(const Player& player) const;
    // Several have lost their lines in it, and may come back: friends often share one. It waits for them, but
    // not again and again: else they would cut it until their skills are ready, and beat any boss.
    bool isAwaited() const { return levelsHeal() && hasTimeFor() && mayPause() && awaitsCutOff(); }
    virtual void removed(const Monster& /*unit*/) {} // of a player who has left
    virtual void abandoned() {}                      // by all of them, before anything was decided
    void ready(Player& player);                      // has seen what comes before the area
    // An area may have tasks: whoever is through with them has won it for all. What he still has to do there,
    // as in his quests; null without any.
    QuestTotalInfo* tasksOf(const Player& player);
    virtual void update(); // once a frame
    // Ends the area or, behind the last one, the battle. Also for whoever wants to decide it.
    void endArea(int32_t winTeamFlag);
    void end(int32_t winTeamFlag);

    // Draws what a RewardTable row gives, so many times: for the message that brings it, and then for
    // Player::reward. The log names an unknown row. Things without room come by mail; a message that can say
    // so goes out by Earnings::bring instead.
    static std::shared_ptr<RewardInfo> createReward(Player& player, const std::string& rewardId,
                                                    int32_t times = 1);
    static std::shared_ptr<RewardInfo> createReward(Player& player,
                                                    const std::vector<std::string>& rewardIds);

protected:
    FieldBattle& battle() const { return *battle_; } // not in createParam
    // Gives it so many times its usual health, and leaves it the same part of that. Clients that know it
    // already need FieldBattle::refresh.
    void toughen(Monster& unit, float times);
    // So many times its health has whom one can beat alone, for several together. Else he would fall to them
    // before he has struck.
    static float strengthFor(std::size_t players);
    const FieldData& field() const;
    BattleType type() const { return type_; }
    int32_t area() const { return area_; } // the present one
    float fightSeconds() const;            // since the area has begun
    // Who have lost their lines there and may still come back. They have fought like the others, also when it
    // ends before that.
    std::vector<uint64_t> cutOff() const;
    bool mayPause() const { return timesLeft_ <= 2; }                 // once more, without anybody there
    virtual bool awaitsCutOff() const { return cutOff().size() > 1; } // when nobody else is there

private:
    friend class Courses;
    enum class Step : int8_t { Gathering, Preparing, Fighting, Over };

    bool awaitsOthers() const;  // who are on their way
    bool awaitsAnswers() const; // of who is there
    void prepareArea(int32_t area);
    void startArea();
    void holdCooltimes() const; // over the pause before the area
    void beginTasks();
    bool areTasksDone() const;

    FieldBattle* battle_ = nullptr;
    BattleType type_ = BattleType::None;
    Step step_ = Step::Gathering;
    int64_t since_ = 0;             // the game tick of the last arrival, or at which the fight begins
    int64_t patientUntil_ = 0;      // the game tick; 0 as long as nobody waits for others
    int64_t pausedSince_ = 0;       // the game tick at which all have stopped for it
    int32_t area_ = 0;              // the present one
    std::vector<uint64_t> waiting_; // characters whose players are not ready yet
    std::set<uint64_t> late_;       // for whom the others have waited in vain
    std::shared_ptr<const QuestData> tasks_; // of the present area, null for none
    std::map<uint64_t, std::shared_ptr<QuestTotalInfo>> tasksOf_;
    std::map<uint64_t, int64_t> cutOff_; // until which game tick they may come back
    int32_t timesLeft_ = 0;              // by all
    uint64_t toughness_ = 0;             // the uid of the state that monsters have by toughen
};

// The courses by their types of battle.
class Courses {
public:
    using Make = std::unique_ptr<Course> (*)();

    Courses(BattleType type, Make make) { all()[type] = make; }
    template <class T>
    static std::unique_ptr<Course> make() {
        return std::make_unique<T>();
    }
    static std::unique_ptr<Course> create(BattleType type);

private:
    static std::map<BattleType, Make>& all();
};

} // namespace game
