/*
 * Hands TestBattleSceneParam and its base to AUTHORED, without fields of its own.
 */
#include "client/battle/scenes/TestBattleSceneParam.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TestBattleSceneParam, BattleSceneParam)

} // namespace game
