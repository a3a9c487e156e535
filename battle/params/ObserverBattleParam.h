#pragma once

#include <memory>

#include "battle/params/BattleParam.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "sync/ISynchronizer.h"

namespace game {

// A battle that the player only watches. It answers like the watched one, and like a BattleParam without one.
class ObserverBattleParam : public BattleParam {
public:
    uint64_t targetUid = 0; // whom the player watches
    // Of the watched battle. It does not travel: whoever has it puts it here.
    std::shared_ptr<const BattleParam> targetParam;

    int32_t CurArea() const override { return targetParam ? targetParam->CurArea() : 0; }
    bool showReadyStartEffect() const override { return targetParam && targetParam->showReadyStartEffect(); }
    bool IsDungeon() const override { return targetParam && targetParam->IsDungeon(); }
    bool IsField() const override { return targetParam && targetParam->IsField(); }
    int32_t getPlayerTeamFlag(uint64_t /*teamId*/) const override { return MonsterTeamFlagType::Observer; }

protected:
    void doSync(ISynchronizer& s) override { s.sync("targetUid", targetUid); }
};

} // namespace game
