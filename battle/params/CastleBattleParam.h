#pragma once

#include <memory>

#include "battle/params/BattleParam.h"
#include "core/containers/Dictionary.h"
#include "core/generic/Enum.h"

namespace game {

class GuildSimpleInfo;

// A tower that guilds fight for.
class CastleBattleTowerState : public ISyncObjectNullable {
public:
    GAME_NESTED_ENUM(State, Empty, Building, Captured)

    uint64_t towerId = 0; // its point in the field
    State state = State::Empty;
    int32_t teamFlag = -1; // of the guild that builds or holds it, -1 for none
    float buildingRate = 0;
    uint32_t buildCompleteTime = 0; // USec
    uint32_t scoreCalcedTime = 0;   // USec at which its score was last counted

    void sync(ISynchronizer& s) override;
};

// The siege of a castle: guilds capture its towers.
class CastleBattleParam : public BattleParam {
public:
    Text castleId;
    List<std::shared_ptr<GuildSimpleInfo>> guilds; // by their team flags
    int64_t startTick = 0;
    int64_t limitTick = 0; // when it ends
    List<std::shared_ptr<CastleBattleTowerState>> towerStates;
    Dictionary<int32_t, int32_t> scores; // by team flag

    bool started() const;
    bool ended() const;

    int32_t getTeamFlag(uint64_t guildId) const;                                   // -1 for none
    std::shared_ptr<CastleBattleTowerState> GetTowerState(uint64_t towerId) const; // null for none

    // Counts the scores anew: one for each tower that is held.
    void UpdateScore();
    // Both by guild id, 0 for those without any: the towers that each holds, and its score, counted anew.
    Dictionary<uint64_t, int32_t> GetTowerCounts() const;
    Dictionary<uint64_t, int32_t> GetScoreCounts();

    // Takes over the state of the siege from what the server sent. The guilds and towers are then in both.
    void CopyFrom(const CastleBattleParam& src);

protected:
    void doSync(ISynchronizer& s) override;

private:
    const GuildSimpleInfo* guildOf(int32_t teamFlag) const; // null for none
};

} // namespace game
