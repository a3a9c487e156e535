#pragma once

#include <vector>

#include "battle/params/DungeonBattleParam.h"

namespace game {

class ArenaOpponentInfo;
class MonsterInfo;

// One side of a duel.
class ArenaBattleMember : public ISyncObjectNullable {
public:
    std::shared_ptr<ArenaOpponentInfo> info;
    std::shared_ptr<MonsterInfo> monsterInfo; // who fights
    float takenDamage = 0;
    float damageDeal = 0;

    uint64_t teamId() const; // 0 without info

    // Only when that character is this side.
    void AddTakenDamage(uint64_t id, float damage);
    void AddDamageDeal(uint64_t id, float damage);

    void sync(ISynchronizer& s) override;
};

// A duel of two characters.
class ArenaBattleParam : public DungeonBattleParam {
public:
    std::shared_ptr<ArenaBattleMember> redTeam;
    std::shared_ptr<ArenaBattleMember> blueTeam;
    bool applyResult = false;        // kept for the server
    std::vector<uint64_t> observers; // characters

    bool IsObserver(uint64_t teamId) const override;
    // Where getPlayerTeamFlag has 0 for both, this tells the sides apart: 0 red, 1 blue, -1 for all others.
    int32_t getTeamFlag(uint64_t teamId) const;

    // The character's own side, or with `me` false the other one. Null for a side that is not set. For a
    // character of neither side, blue counts as its own.
    std::shared_ptr<ArenaOpponentInfo> getInfo(uint64_t myTeamId, bool me) const;
    std::shared_ptr<MonsterInfo> getMonster(uint64_t myTeamId, bool me) const;

    void AddTakenDamage(uint64_t teamId, float damage);
    void AddDamageDeal(uint64_t teamId, float damage);

protected:
    void doSync(ISynchronizer& s) override;

private:
    const ArenaBattleMember* side(uint64_t myTeamId, bool me) const;
};

} // namespace game
