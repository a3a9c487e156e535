/*
 * Gives AUTHORED the popup's base and its one field, closeDelay.
 */
#include "client/widgets/popups/QuestChapterCompletePopUp.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(QuestChapterCompletePopUp, PopUpBase, closeDelay)

} // namespace game
