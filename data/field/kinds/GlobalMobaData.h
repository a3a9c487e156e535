#pragma once

#include "core/time/DateTimeOffset.h"
#include "core/values/Amount.h"
#include "data/field/kinds/MobaData.h"

namespace game {

// What a team has from a level on.
class LvUpgradeInfo {
public:
    Amount towerHPBuffAmount; // more hit points for its towers
    float exp = 0;            // of the team, that the level takes
    float minionRegenTime = 10;
    std::shared_ptr<NpcPointData> minionSpawnData;

    void sync(ISynchronizer& s);
};

// How soon the monsters that belong to no team come back: sooner with each grade.
class GlobalMobaMonsterSpawnInfo {
public:
    int32_t exp = 10;
    float respawnReductionIntervalInSec = 60; // from grade to grade
    float respawnReductionAmountInSec = 2;
    float maxRespawnTimeInSec = 10;
    float minRespawnTimeInSec = 2;

    int64_t GetRespawnTimeByGrade(int32_t grade) const; // seconds

    void sync(ISynchronizer& s);
};

// The team arena in which several game servers meet.
class GlobalMobaData : public TeamArenaData {
public:
    List<MobaSkillBuffList> dropBoxBuffs;
    List<LvUpgradeInfo> turretUpgradeInfo; // by their exp, the lowest first
    float dropBoxRegenTimeInSec = 0;
    Maybe<GlobalMobaMonsterSpawnInfo> mobaMonsterSpawnInfo;

    // Where a member of a team starts, by chance.
    Vector3 GetTeamSpawnPoint(int32_t teamFlag) const;
    // One by chance, or null.
    const MobaSkillBuffList* pickDropBoxBuff() const;

    // Levels count from 0. A team at the last one has 1 of 1 exp towards the next.
    const LvUpgradeInfo* GetNextLvUpgradeInfo(int32_t curUpgrade) const; // null behind the last one
    int32_t GetTeamLevel(float exp) const;                               // -1 without levels
    float GetNeededExp(int32_t lv) const;                                // from this level to the next
    float GetCurrentLevelExp(float exp) const;                           // since the level began

    int64_t GetSpawnCooldownByGrade(int32_t grade) const; // seconds
    DateTimeOffset GetNextSpawnReduceTick(const DateTimeOffset& now) const;

    bool IsGlobal() const override { return true; }
    // Only players open drop boxes.
    Relation getRelation(const Monster& m1, const Monster& m2) const override;
    ContentType GetContentType() const override { return ContentType::Battle_GlobalMoba; }
    // All but the chat.
    bool CheckContentLock(ContentLockType type) const override;
    void sync(ISynchronizer& s) override;
};

} // namespace game
