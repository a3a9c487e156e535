/*
 * Turns a missing team into an exception, and makes a click's action the sole one by removing the
 * button's earlier actions first.
 */
#include "client/ui/windows/Window.h"

namespace game {

TeamInfo& mine() {
    TeamInfo* const team = Session::getTeamInfo();
    if (!team) throw InvalidOperationException("Nobody plays a character");
    return *team;
}

void onClick(SceneObject* object, std::function<void()> action, const std::string& sound) {
    if (!object) return;
    object->need<ButtonHandler>().removeActions();
    GUIHelper::AddButtonHandler(object, std::move(action), sound);
}

} // namespace game
