/*
 * Activates the target page first and then deactivates the root's other children.
 */
#include "client/ui/helpers/MenuContext.h"

#include "engine/templates/Authored.h"
#include "engine/ui/Toggle.h"

namespace game {

AUTHORED(MenuContext, Component, target, root)

void MenuContext::ChangeContext() {
    target->setActive(true);
    for (SceneObject* page : root->children()) {
        if (page != target) page->setActive(false);
    }
}

void MenuContext::onEnable() {
    // A toggle that goes off changes nothing here: its page stays until another one replaces it.
    if (auto* toggle = object()->get<Toggle>()) listen(toggle->changed, [this](bool on) { OnActivate(on); });
}

} // namespace game
