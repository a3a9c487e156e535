#pragma once

#include "core/generic/Enum.h"

namespace game {

// An image of a tutorial page. Custom is one of the page's own.
GAME_ENUM(TutorialTextureType, Custom = 1, None, Point_Default = 100, Point_Box_00, Point_Intro_00,
          Point_Teller_00, Arrow_Default = 200, TextBox_Default = 300, TextBox_Intro_00)

} // namespace game
