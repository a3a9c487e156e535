#include "client/battle/scenes/FieldBattleSceneParam.h"

#include "battle/monsters/Monster.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/view/WorldProxy.h"
#include "data/field/FieldData.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(FieldBattleSceneParam, BattleSceneParam, pkMode)

void FieldBattleSceneParam::save(FieldData& data) const {
    BattleSceneParam::save(data);
    data.SetPkMode(pkMode);
}

void FieldBattleSceneParam::onMonsterDie(Monster& monster, uint64_t) {
    if (worldProxy() && worldProxy()->isHero(monster.getUid())) C(showDiePopUp_Field(2));
}
// Unless he lives again by then.
Routine FieldBattleSceneParam::showDiePopUp_Field(float delay) {
    co_await seconds(delay);
    const Monster* const hero = WorldProxy::heroMonster();
    if (hero && hero->IsDead() && IBattleUI::instance) IBattleUI::instance->showDieHelp(true);
}
void FieldBattleSceneParam::onMonsterRevive(Monster& monster) {
    const bool isHero = worldProxy() && worldProxy()->isHero(monster.getUid());
    if (isHero && IBattleUI::instance) IBattleUI::instance->showDieHelp(false);
}

} // namespace game
