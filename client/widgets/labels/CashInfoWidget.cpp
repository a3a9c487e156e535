/*
 * Ties the label to the template and does nothing else.
 */
#include "client/widgets/labels/CashInfoWidget.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CashInfoWidget, Component, tmp_info)

} // namespace game
