#pragma once

#include "client/modes/dungeons/DungeonSceneParam.h"
#include "client/modes/dungeons/DungeonUIs.h"

namespace game {

// The dungeon for experience: area by area, against the clock.
class ExpDungeonBattleSceneParam : public DungeonSceneParam<ExpDungeonUI> {
public:
    static void GoToBattle(const std::string& id, int32_t difficulty); // nothing for an unknown field

    BattleType battleType() const override { return BattleType::ExpDungeon; }
    Routine initTest(std::string fieldId) override;
    void doInit() override;
    void doStart() override {}
    Routine doStartArea(int32_t area, NetMsg::AreaStartedNotify notify) override;
    COMPONENT
};

} // namespace game
