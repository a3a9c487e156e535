#pragma once

#include "battle/world/IMonsterListHandler.h"

namespace game {

// Searches all units of a world, in the order of their uids. It keeps nothing of its own, so it always sees
// them as they are. Nobody finds units that are no valid targets, and a unit counts with its radius. A list
// that is full already may get one more.
class ClientMonsterList : public IMonsterListHandler {
public:
    explicit ClientMonsterList(const BattleWorld& world) : world_(world) {}

    Monster* getNearestEnemy(Monster& self, float maxDist, const List<RaceType>& races) override;
    int32_t getCountOfMonsterInRange(Monster& member, const Checker& checker, const Vector3& pos,
                                     float range) override;
    void getEnemyListInRange(Monster& self, const Checker& checker, const Vector3& pos, float range,
                             Monsters& outResult, int32_t maxTargets, Monster* firstAdd) override;
    void getFriendListInRange(Monster& self, const Checker& checker, const Vector3& pos, float range,
                              Monsters& outResult, int32_t maxTargets, Monster* firstAdd) override;
    void getListInArc(bool enemy, Monster& self, const Checker& checker, const Vector3& pos,
                      const Vector3& dir, float range, float angle, Monsters& outResult, int32_t maxTargets,
                      Monster* firstAdd) override;
    void getEnemyListInBox(Monster& self, const Checker& checker, const Vector3& pos, const Vector3& dir,
                           float width, float height, Monsters& outResult, int32_t maxTargets,
                           Monster* firstAdd, bool pivotIsCenter) override;
    void getFriendListInBox(Monster& self, const Checker& checker, const Vector3& pos, const Vector3& dir,
                            float width, float height, Monsters& outResult, int32_t maxTargets,
                            Monster* firstAdd, bool pivotIsCenter) override;
    void getAllMonsterList(const Vector3& mypos, Monster& self, float maxdist, bool enemy,
                           Monsters& outResult, int32_t maxTargets) override;
    void getAllMonsterList(Monster& self, const Checker& checker, float maxdist, bool enemy,
                           Monsters& outResult, int32_t maxTargets) override;
    void getAllMonsterListOutside(const Checker& checker, const Vector3& mypos, float maxdist,
                                  Monsters& outResult, int32_t maxTargets) override;
    // The best one of the first 20.
    Monster* getMonsterByDistDir(Monster& self, const Vector3& dir, const Checker& checker, float maxdist,
                                 bool isEnemy) override;

private:
    // Calls action for every valid target in the area that is wanted, until it gives false.
    template <class InArea, class IsWanted, class Action>
    void forUnits(InArea inArea, IsWanted isWanted, Action action) const;
    template <class InArea, class IsWanted>
    void fill(Monsters& units, int32_t maxTargets, InArea inArea, IsWanted isWanted) const;
    template <class InArea, class IsWanted>
    void fillArea(Monsters& units, int32_t maxTargets, InArea inArea, IsWanted isWanted) const;

    const BattleWorld& world_;
};

} // namespace game
