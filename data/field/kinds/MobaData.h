#pragma once

#include "data/field/FieldData.h"
#include "data/quests/ContentType.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

// A buff of a team arena, and the state that it shows as.
class MobaSkillBuffUnit : public SkillBuffUnit {
public:
    MonsterStateType buffType = MonsterStateType::None;

    // Without the state.
    SkillBuffUnit Convert() const { return *this; }

    void sync(ISynchronizer& s);
    bool operator==(const MobaSkillBuffUnit&) const = default;
};

// What a team arena hands out: one of several buffs.
class MobaSkillBuffList {
public:
    List<uint64_t> monsterIds; // whoever kills one of these gets it
    List<MobaSkillBuffUnit> buffs;
    float duration = 0;      // seconds
    bool isTeamBuff = false; // for the whole team

    MobaSkillBuffList() = default;
    MobaSkillBuffList(MobaSkillBuffUnit buff, float duration, bool isTeamBuff)
        : buffs{std::move(buff)}, duration(duration), isTeamBuff(isTeamBuff) {}

    void sync(ISynchronizer& s);
};

// Where two teams try to destroy each other's towers.
class TeamArenaData : public FieldData {
public:
    int32_t maxTeamMemberCount = 0;
    float playTimeLimitInSec = 0;
    float startDelayInSec = 0;

    int64_t GetGameDuration() const; // ticks

    bool isVehicleRidable() const override { return false; }
    bool petAvailable() const override { return false; }
    bool isMonsterHealEnabled() const override { return true; }

protected:
    // Where member `idx` of a team starts: on a circle around its start area. The field's centre without one.
    Vector3 teamSpawnPoint(int32_t teamFlag, int32_t idx) const;
};

// The one of a single game server.
class MobaData : public TeamArenaData {
public:
    List<MobaSkillBuffList> monsterBuffs;
    int32_t scorePerTurretKill = 5;
    int32_t scorePerPlayerKill = 1;

    Vector3 GetTeamSpawnPoint(int32_t teamFlag, int32_t idx) const { return teamSpawnPoint(teamFlag, idx); }
    // One of the list's buffs by chance.
    static MobaSkillBuffList GetRandomBuff(const MobaSkillBuffList& src);
    // What killing the monster brings, or null.
    const MobaSkillBuffList* FindMonsterKillBuff(uint64_t monsterUid) const;

    // Monsters that belong to nobody do not fight each other.
    Relation getRelation(const Monster& m1, const Monster& m2) const override;
    ContentType GetContentType() const override { return ContentType::Battle_Moba; }
    void sync(ISynchronizer& s) override;
};

} // namespace game
