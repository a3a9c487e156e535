/*
 * Ties battles of the GlobalField type to their panel and their handling of death. A dying monster
 * takes the same path as a dying hero.
 */
#pragma once

#include "client/battle/scenes/BattleSceneParam.h"
#include "client/modes/dungeons/DungeonUIs.h"

namespace game {

namespace NetMsg {
// Declared only, as a reference needs no more; the .cpp includes the messages.
class DamageRanking;
}

// A field where the players of all servers meet.
class GlobalFieldBattleSceneParam : public BattleSceneParam {
public:
    BattleType battleType() const override { return BattleType::GlobalField; }
    DungeonUI* getUI() override { return ui_; }
    Routine initTest(std::string) override { co_return; }
    void doInit() override;
    void doStart() override { checkDeadHero(); }
    void onMonsterDie(Monster& monster, uint64_t) override { onHeroDied(monster, DeathPopUp::DungeonDie); }
    COMPONENT

private:
    void OnDamageRanking(const NetMsg::DamageRanking& ranking);

    Ref<GlobalFieldUI> ui_;
};

} // namespace game
