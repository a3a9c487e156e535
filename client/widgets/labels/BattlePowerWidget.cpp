/*
 * Writes a 64-bit number to its label through GUIHelper and keeps no copy of it.
 */
#include "client/widgets/labels/BattlePowerWidget.h"

#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BattlePowerWidget, Component, tmp_power)

void BattlePowerWidget::Set(int64_t val) {
    GUIHelper::setInt(tmp_power, val, true);
}

} // namespace game
