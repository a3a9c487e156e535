#pragma once

#include <string_view>

#include "engine/objects/SceneObject.h"

namespace game {

// A window with the parts that a text names, one a line, as a class without a template would have them:
//
//     label tmp_name Sword of the Northern Wind      a text that was set
//     image icon sword                               what its name says
//     button Btn_Equip                               tab, toggle, input, slider hp 0.7, mark noSell
//     group BtnsEquip                                those below it are shown and hidden together
//     pane detail                                    those below it are its own
//     list grid 5                                    of so many rows with the parts below it, which may be
//                                                    lists, too. Their values take turns: Anna | Bren | Lio
SceneObject* makePartsWindow(std::string_view parts, SceneObject* parent);

} // namespace game
