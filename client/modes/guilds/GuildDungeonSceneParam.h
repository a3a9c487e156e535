#pragma once

#include "client/battle/scenes/TeamBattleSceneParam.h"

namespace game {

// A guild's dungeon. Its boss is always to be seen above.
class GuildDungeonSceneParam : public TeamBattleSceneParam {
public:
    void doStart() override;
    Routine doPrepareArea(int32_t area, NetMsg::AreaPreparedNotify notify) override;

protected:
    DeathPopUp deathPopUp() const override { return DeathPopUp::DungeonDie; }
    // The guild gets what it brings, not the player.
    void showResult(bool win, std::function<void()> onReturnToField);

private:
    void showBoss() const;
};

} // namespace game
