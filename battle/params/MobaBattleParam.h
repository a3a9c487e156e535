#pragma once

#include <vector>

#include "battle/params/BattleParam.h"
#include "battle/params/MobaTurretState.h"
#include "data/characters/presets/PresetInfo.h"

namespace game {

// A player of a team arena.
class MobaUserProfile : public ISyncObjectNullable {
public:
    GAME_NESTED_ENUM(ReadyState, HoldOn, Ready)

    ReadyState readyState = ReadyState::Ready;
    uint64_t uid = 0; // the character
    int32_t kill = 0;
    int32_t death = 0;
    double takenDamage = 0;
    double damageToOthers = 0;
    int32_t teamFlag = -1;                  // 0 red, 1 blue, -1 for none yet
    std::shared_ptr<PresetInfo> presetInfo; // in custom matches

    void sync(ISynchronizer& s) override;
};

// The team arena of a single game server.
class MobaBattleParam : public BattleParam {
public:
    int64_t roomId = 0; // of a custom match. Does not travel
    List<std::shared_ptr<MobaUserProfile>> users;
    int32_t blueTeamScore = 0;
    int32_t redTeamScore = 0;
    List<std::shared_ptr<MobaTurretState>> turrets;
    MobaGameState gameState = MobaGameState::Ready;
    int64_t startTick = 0; // of the game time
    // Of a custom match, -1 for what the field says.
    int64_t gameTime = -1;       // its length in ticks
    int32_t customWinScore = -1; // that ends it

    int32_t getPlayerTeamFlag(uint64_t teamId) const override;                 // -1 for none
    std::shared_ptr<MobaUserProfile> FindUserProfile(uint64_t clientId) const; // null for none
    std::vector<std::shared_ptr<MobaUserProfile>> GetTeamUsers(int32_t teamFlag) const;
    std::vector<uint64_t> GetTeamUserIds(int32_t teamFlag) const;
    bool CheckAllPlayerIsReady() const;

    // Only red and blue have a score.
    void PlusScore(int32_t teamFlag, int32_t amount);
    void SetScore(int32_t redScore, int32_t blueScore);

    // Takes over the state of the match from what the server sent, but not its settings. The players and
    // towers are then in both.
    void CopyFrom(const MobaBattleParam& param);

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
