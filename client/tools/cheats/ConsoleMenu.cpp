#include "client/tools/cheats/ConsoleMenu.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ConsoleMenu, Component, commandGrid, Btn_back, menuName, filter)

} // namespace game
