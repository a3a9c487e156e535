/*
 * Keeps the open groups as a stack and tells its owner whenever another group comes to the front.
 */
#include "client/tools/cheats/Menu.h"

namespace game {

void MenuStack::Push(IMenuGroup& group) {
    stack_.push_back(&group);
    changed();
}

bool MenuStack::Pop() {
    if (stack_.size() < 2) return false;
    stack_.pop_back();
    changed();
    return true;
}

void MenuStack::changed() {
    // Clearing the filter also makes a group list its rows on first opening, so it must come
    // before the callback.
    cur()->SetFilter("");
    onChanged_();
}

void MenuStack::SetFilter(const std::string& filter) {
    if (cur()) cur()->SetFilter(filter);
}

void MenuStack::Set(int32_t idx, SceneObject& obj, bool) {
    GUIHelper::setText(obj.getInTree<Label>(), stack_[idx]->name);
}

} // namespace game
