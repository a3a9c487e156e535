#pragma once

#include <vector>

#include "battle/params/BattleParam.h"
#include "battle/params/MobaTurretState.h"
#include "data/field/kinds/MobaData.h"

namespace game {

namespace NetMsg::Competition {
class GuildData;
}

// A monster of the arena between game servers.
class GlobalMobaMonsterInfo : public ISyncObjectNullable {
public:
    GAME_NESTED_ENUM(GlobalMobaMonsterType, None, Minion, Monster)

    GlobalMobaMonsterType monsterType = GlobalMobaMonsterType::None;
    std::shared_ptr<SpawnPointData> spawn;
    float regenTimeInSec = 0; // until it comes back
    float exp = 0;            // for the team that kills it
    int32_t grade = 0;

    void sync(ISynchronizer& s) override;
};

// A player there.
class GlobalMobaUserProfile : public ISyncObjectNullable {
public:
    uint64_t uid = 0;      // the character
    int32_t teamFlag = -1; // 0 red, 1 blue, -1 for none yet
    int32_t kill = 0;
    int32_t death = 0;
    double damageToOthers = 0;

    void sync(ISynchronizer& s) override;
};

// The team arena between game servers.
class GlobalMobaBattleParam : public BattleParam {
public:
    List<std::shared_ptr<GlobalMobaUserProfile>> users;
    List<std::shared_ptr<GlobalMobaTurretState>> turrets;
    std::vector<float> teamExps;       // by team flag. GlobalMobaData tells the levels
    Maybe<MobaSkillBuffList> boxBuffs; // what a drop box gives
    MobaGameState gameState = MobaGameState::Ready;
    int64_t startTick = 0;
    int64_t gameTimeTick = -1; // its length in ticks, -1 for what the field says
    std::shared_ptr<NetMsg::Competition::GuildData> redTeamGuild;
    std::shared_ptr<NetMsg::Competition::GuildData> blueTeamGuild;
    int32_t observerServerIndex = 0; // the game server of those who watch

    // Only on this side: sync leaves them out.
    uint64_t roomId = 0;
    std::shared_ptr<GlobalMobaMonsterInfo> mobaMonsterInfo;
    uint64_t redMainTurretMonsterId = 0;
    uint64_t blueMainTurretMonsterId = 0;

    bool IsGlobalDungeon() const override { return true; }
    int32_t getPlayerTeamFlag(uint64_t teamId) const override; // -1 for none
    bool IsObserver(uint64_t teamId) const override { return getPlayerTeamFlag(teamId) == -1; }

    std::shared_ptr<GlobalMobaUserProfile> FindUserProfile(uint64_t clientId) const; // null for none
    const Maybe<MobaSkillBuffList>& GetBoxBuffUnit() const { return boxBuffs; }

    // Takes over all that travels, but what every BattleParam has. The players, towers and guilds are then in
    // both.
    void CopyFrom(const GlobalMobaBattleParam& param);

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
