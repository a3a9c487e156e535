#pragma once

#include "client/battle/scenes/BattleSceneParam.h"
#include "client/modes/dungeons/DungeonUIs.h"
#include "data/characters/JobType.h"

namespace game {

// Where players gather for one job, as long as they may. The server leads them out.
class ResourceDungeonBattleSceneParam : public BattleSceneParam {
public:
    int32_t difficulty = 0;
    JobType job = JobType::None;
    Ref<ResourceDungeonUI> ui;

    BattleType battleType() const override { return BattleType::ResourceDungeon; }
    DungeonUI* getUI() override { return ui; }
    void doInit() override;
    void doStart() override {}
    void onMonsterDie(Monster& monster, uint64_t) override { onHeroDied(monster, DeathPopUp::Die); }
    void save(FieldData& data) const override;
    COMPONENT

private:
    void RegisterNetMessageHandlers();
};

} // namespace game
