#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "battle/events/BattleWorldEvents.h"
#include "battle/skills/ReactionChain.h"
#include "battle/world/BattleGrid.h"
#include "battle/world/EntityList.h"
#include "battle/world/IMonsterListHandler.h"
#include "core/log/PerfCounter.h"
#include "core/random/MersenneTwister.h"

namespace game {

struct MonsterLink;
class NpcPointData;

// The world of one battle: its ground and all that lives on it. It belongs to the thread that runs the
// battle.
class BattleWorld : public BattleGrid {
public:
    using IMonsterListHandler = game::IMonsterListHandler;

    // With the field's NPCs in it. See BattleGrid for what is shared.
    explicit BattleWorld(const FieldData& fieldData, int32_t seed = 0, bool useSharedCollision = true,
                         bool useSharedPathFinder = true);
    ~BattleWorld();
    static std::unique_ptr<BattleWorld> create(const FieldData& fieldData, int32_t seed,
                                               bool useSharedCollision, bool useSharedPathFinder);

    // Whether it decides what happens, as a server's does, or is told. For who makes it, before units come.
    bool isServer = false;
    BattleWorldEvents events;

    // The host's search for units.
    IMonsterListHandler& monsterList() const { return *monsterList_; }
    void setMonsterList(std::shared_ptr<IMonsterListHandler> handler); // null for one that finds nobody

    // --- Entities ---

    // Takes the place of one with the same uid, which is removed first. It appears after spawnDelay seconds,
    // and at spawnPos when there is one. The spawn data, which may be null, is for those who hear of it.
    void addEntity(std::shared_ptr<Entity> entity, float spawnDelay = 0, bool spawn = false,
                   const SpawnData* spawnData = nullptr, const Maybe<Vec3>& spawnPos = {});
    // The entity, or null. All hear of it, whoever of them fails.
    std::shared_ptr<Entity> removeEntity(uint64_t uid);

    // All of them, in the order of their uids.
    const EntityList& getEntities() const { return entities_; }
    int32_t getEntityCount() const { return entities_.size(); }
    // Each is null when there is none.
    Entity* findEntity(uint64_t uid) const { return entities_.find(uid); }
    Monster* findMonster(uint64_t uid) const;
    std::shared_ptr<MonsterLink> findMonsterLink(uint64_t uid) const;
    const NpcPointData* findNpcData(uint64_t npcUid) const;
    Monster* findBoss() const;
    Monster* findMyPet(uint64_t owner) const;

    bool isAlive(const Monster& monster) const;
    bool isAlive(const Projectile& projectile) const; // its shooter lives and still has it
    // Pets and summoned units do not count.
    bool isAllDead(int32_t teamFlag) const;

    // --- Units ---

    // A new unit that is not yet in the world. The owner may be null.
    std::shared_ptr<Monster> createMonster(const std::shared_ptr<MonsterInfo>& info, int32_t teamFlag,
                                           const Vector3& pos, float rot, Monster* owner);
    // A copy of another unit, without an owner.
    std::shared_ptr<Monster> createMonster(const Monster& created, const Vector3& pos, float rot);
    // Its body blocks nobody.
    void onDead(Monster& monster);
    // The server says that it is dead. Here it dies at once, or a little later.
    void deadFromServer(Monster& monster, bool blowaway, bool immidiately);

    // --- The course of the battle ---

    // One frame of so many seconds. now is the battle's time in ticks of 100 ns. The failure of an entity
    // goes to events.onError, and the frame goes on.
    void update(float deltaTime, int64_t now, PerfCounter& pf = PerfCounter::Null);
    // What a frame does for one entity: for a monster list that does the frame in an order of its own.
    void updateEntity(Entity& entity, float deltaTime, int64_t now);
    PerfCounter& pf() const { return *pf_; } // of the current frame

    void onBattleStart();
    void onBattleEnd();
    void startArea(int32_t area);
    int32_t getWinTeamFlag() const { return winTeamFlag_; } // -1 for none
    // Takes all entities out. Their views hear of it, the events do not.
    void destroy();

    // The same numbers for the same seed. Only for what client and servers draw alike.
    MersenneTwister& getRandom() { return random_; }
    int32_t getSeed() const { return seed_; }
    void resetSeed(int32_t seed);

    bool isField() const;
    static Vector3 getForward(int32_t team) { return team == 1 ? Vector3::right : Vector3::left; }

    ReactionChain reactions;            // that run now
    std::vector<std::string> summoning; // the skills whose units arrive now

    // Kept for the host.
    int32_t accumTick = 0;
    int32_t limitTick = 0;

private:
    // Hears of each step of a removal that failed. The others run all the same.
    using OnFailure = std::function<void(const std::exception& e)>;
    std::shared_ptr<Entity> remove(Entity& entity, const OnFailure& onFailure);
    static void tellRemoved(Entity& entity, const OnFailure& onFailure);
    // The first unit that the predicate passes, or null.
    template <class Wanted>
    Monster* firstMonster(Wanted wanted) const;

    std::shared_ptr<IMonsterListHandler> monsterList_;
    int32_t seed_;
    MersenneTwister random_;
    PerfCounter* pf_ = &PerfCounter::Null;
    int32_t winTeamFlag_ = -1;
    std::vector<const Entity*> leaving_; // of which listeners hear now
    EntityList entities_;                // last, so that entities go while the world is still there
};

} // namespace game
