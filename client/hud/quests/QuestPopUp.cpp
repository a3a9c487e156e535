#include "client/hud/quests/QuestPopUp.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(QuestPopUp, PopUpBase)

} // namespace game
