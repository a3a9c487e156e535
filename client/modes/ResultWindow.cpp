/*
 * Closes a leave question that is still open once the result is shown, and brings the player back
 * to his field when a subclass calls OnReturn.
 */
#include "client/modes/ResultWindow.h"

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/scenes/LeaveQuestion.h"
#include "client/battle/view/WorldProxy.h"
#include "data/field/FieldData.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ResultWindow, WidgetWindow)

// The question whether to leave may still be open, also for a spectator.
void ResultWindow::OnPostShow() {
    LeaveQuestion::close();
}

void ResultWindow::OnReturn(bool isPatient) {
    const WorldProxy* const world = WorldProxy::instance();
    if (world && world->fieldData().isField()) {
        // The base version is named outright, because this class overrides Close to do nothing and
        // return false.
        WidgetWindow::Close();
    } else if (!isPatient) {
        FieldBattleSceneParam::GoBackToField(onReturnToField);
    } else {
        FieldBattleSceneParam::GoBackToFieldWithDelay(static_cast<int32_t>(object()->id), onReturnToField);
    }
}

} // namespace game
