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

// How one battle of the sample game's server goes, from its first area to its result. Open fields have none.
//
// This class itself suits any dungeon. First it gathers the players who are on their way. Then it prepares
// one area after the other: all stand at their places until every client is ready, and fight until the area
// has a winner. Nobody can hold up the others: after half a minute they go on without a player who still
// loads or does not answer, and he joins them later.
//
// A type of battle that differs has a class of its own, in a file in server/courses/ that registers it:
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
// What is asked without the battle goes by its type alone, in lists: whom ways/Tickets.cpp lets in, whom
// ways/WaysBack.cpp leads back after a lost connection, where the dead get up before the end
// (server/answers/Fighting.cpp), and for which quests and achievements it counts (BattleDeeds.cpp).
//
// A request that leads into the battle calls player.goTo(dungeonId). Players who go to the same room fight
// together.
class Course {
public:
    virtual ~Course() = default;

    // --- What a type of battle decides ---

    // Creates what all clients know of the battle, except for its id and field, which the caller sets. It is
    // called before `begin`, while the players are still on their way.
    virtual std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players);
    // Whether the battle consists of areas. One without them can be fought in from the start, and only ends
    // when a derived class calls `end`.
    virtual bool hasAreas() const;
    // The side that has won the present area, MonsterTeamFlagType::Draw for none, -1 while the fight goes on.
    virtual int32_t winner() const;
    virtual bool monstersComeBack() const { return false; } // after their death, as in open fields
    // Whether players fight against players here. Such a battle does not wait for lost connections, and a new
    // level does not heal: players would save one up for the fight.
    virtual bool isBetweenPlayers() const { return false; }

    // Whether the battle stays open when all players have left it, so that they find the same monsters when
    // they come back.
    virtual bool staysOpenEmpty() const { return false; }
    // Whether an empty battle waits for players who are on their way to it. Otherwise it ends, and they begin
    // another one.
    virtual bool waitsForArrivals() const { return !hasBegun(); }
    // Whether a player who arrives after the end begins another battle. Otherwise he is sent home. By default
    // that happens to those who fought in this one and lost their connections: each would be alone in the new
    // one.
    virtual bool beginsAnother(const Player& late) const;
    // Whether enough time is left for a player who comes now to win. Otherwise his party fights in another
    // room.
    virtual bool hasTimeForNewcomers() const { return true; }
    virtual float timeToLoad() const { return 30; } // the longest that others wait for a player, in seconds

    // Called once when the battle is over, before tellResult. Players may be away, or all have left.
    virtual void decided(int32_t /*winTeamFlag*/) {}
    virtual void tellResult(Player&, int32_t /*winTeamFlag*/) {} // sends the result to a player who is there
    // Sends what a player who comes after the start must know besides the area and its start.
    virtual void tellState(Player&) {}
    virtual bool counts() const { return true; } // whether the result counts for achievements and quests
    // Whether the player has done enough for the result to count for him.
    virtual bool takesPart(const Player&) const { return true; }

    virtual int32_t sideOf(uint64_t teamId) const;  // the side on which a player's character fights
    virtual std::vector<Monster*> fighters() const; // the units that get a place at the start of an area
    // The numbers of the first area and of the one after `area`, INT32_MAX after the last.
    virtual int32_t firstArea() const;
    virtual int32_t areaAfter(int32_t area) const;
    virtual void addMonsters(int32_t area);
    virtual void populate(); // adds the monsters of a battle without areas, before the first player is there
    // Puts a fighter on its place before an area begins. All clients do the same by themselves.
    virtual void prepare(Monster& unit, const PosRot& place);
    // The game tick at which the area begins, asked when nobody waits for others any more.
    virtual int64_t nextStart() const;
    // Called when the start of an area is settled: `tick` is that of the start, and lies ahead.
    virtual void started(int64_t /*tick*/) {}

    virtual void hit(Monster& /*by*/, Monster& /*unit*/, float /*damage*/) {}
    virtual void died(Monster&, Monster* /*killer*/) {}     // the killer is null when nobody killed it
    virtual bool bringsBackTheDead() const { return true; } // whether players may ask for their revival
    // How long the unit works to take, build or open the thing, in seconds. 0 when it cannot do so now; then
    // whyNoWork gives the reason for its player, a key of "errormsgs".
    virtual float workSeconds(const Monster&, const Entity& /*thing*/) const { return 0; }
    virtual const char* whyNoWork(const Monster&, const Entity& /*thing*/) const {
        return "gathering.nothing";
    }

    // --- Where it stands ---

    // The most seconds that can pass from the way there until the first area begins, whoever is slow.
    static constexpr uint32_t longestStart = 150;
    // False while players gather or wait for an area to begin, and after the end. Always true without areas.
    bool isFighting() const;
    bool hasBegun() const { return !hasAreas() || step_ != Step::Gathering; }
    bool isOver() const { return step_ == Step::Over; }
    int32_t area() const { return area_; } // the present one
    // Whether the empty battle waits for players who have lost their connections. It does when there are
    // several, since friends often share a connection. It does so only a few times: otherwise they could
    // disconnect whenever their skills need time to recover, and beat any boss.
    bool waitsForCutOff() const {
        return !isBetweenPlayers() && hasTimeForNewcomers() && mayBeEmptyAgain() && cutOff().size() > 1;
    }
    // For how many seconds the unit of a player who leaves stays in the battle, where it can still be hurt. 0
    // unless he has lost his connection. A dead one lies there until he can be back. One in a fight with
    // other players stays for a while: otherwise programs could disconnect before each last blow.
    float staysFor(const Player& player) const;
    // The player's progress with the tasks of the present area, as in a quest; null when it has none. Who
    // completes them first wins the area for all players.
    QuestTotalInfo* tasksOf(const Player& player);

    // --- What happens to it: the server calls these ---

    virtual void begin(FieldBattle& battle);
    virtual void entered(Player& player); // also tells the player how far the battle is
    virtual void left(Player& player);    // while his unit is still there, also for a lost connection
    virtual void removed(const Monster& /*unit*/) {} // the unit of a player who has left goes now
    virtual void abandoned() {}                      // everybody has left before there was a result
    virtual void update();                           // once a frame

    void ready(Player& player); // the player's client is ready for the area to begin
    // Ends the present area: the next one follows if the players have won and there is one. Otherwise the
    // battle ends.
    void endArea(int32_t winTeamFlag);
    void end(int32_t winTeamFlag); // ends the battle at once; does nothing when it is over

    // Draws what a row of RewardTable gives, `times` times. The caller sends it to the client and passes it
    // to Player::reward. What has no room in the bag is sent by mail; if the message can say so, use
    // Earnings::bring instead. An unknown row is logged.
    static std::shared_ptr<RewardInfo> createReward(Player& player, const std::string& rewardId,
                                                    int32_t times = 1);
    static std::shared_ptr<RewardInfo> createReward(Player& player,
                                                    const std::vector<std::string>& rewardIds);

protected:
    FieldBattle& battle() const { return *battle_; } // from `begin` on, not yet in createParam
    // Gives the unit `times` its usual health, of which it keeps the part that it has now. For clients that
    // know the unit already, call FieldBattle::refresh afterwards.
    void toughen(Monster& unit, float times);
    // By how much to toughen a monster that one player can beat, so that several do not kill it before it has
    // struck.
    static float strengthFor(std::size_t players);
    const FieldData& field() const;
    BattleType type() const { return type_; }
    float fightSeconds() const; // since the area has begun; below 0 before that
    // The characters whose players have lost their connections here and may still come back. If the battle
    // ends before that, they have taken part like the others.
    std::vector<uint64_t> cutOff() const;
    bool awaitsOthers() const; // whether players are still on their way; somebody must be there
    // Whether all players may leave once more without ending the battle, if it waits for any.
    bool mayBeEmptyAgain() const { return timesEmpty_ <= 2; }

private:
    friend class Courses;
    enum class Step : int8_t { Gathering, Preparing, Fighting, Over };

    bool awaitsAnswers() const; // whether clients that are there still have to be ready
    void prepareArea(int32_t area);
    void startArea();
    void holdCooltimes() const;
    void beginTasks();
    bool areTasksDone() const;

    FieldBattle* battle_ = nullptr;
    BattleType type_ = BattleType::None;
    Step step_ = Step::Gathering;
    int64_t since_ = 0; // a game tick: while players gather that of the last arrival, then the area's start
    int64_t patientUntil_ = 0; // the game tick at which waiting for others ends; 0 while nobody waits
    int64_t pausedSince_ = 0;  // the game tick at which the pause before the present area began
    int32_t area_ = 0;
    std::vector<uint64_t> waiting_; // the characters whose players are not ready for the area
    std::set<uint64_t> late_;       // those for whom others have waited in vain, and do not wait again
    std::shared_ptr<const QuestData> tasks_;                      // of the present area, null for none
    std::map<uint64_t, std::shared_ptr<QuestTotalInfo>> tasksOf_; // by characters
    std::map<uint64_t, int64_t> cutOff_; // by characters: the game tick until which they may come back
    int32_t timesEmpty_ = 0;             // how often the last player has left
    uint64_t toughness_ = 0;             // the uid of the state by which `toughen` adds health
};

// Knows which class of Course a type of battle has. A static object of this class registers one.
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
