/*
 * Shows overimg on the message "over" and hides it on "overout"; a template may do without the
 * picture.
 */
#include "client/widgets/buttons/BtnOver.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BtnOver, WidgetBase, optional(overimg))

void BtnOver::show(bool on) {
    if (overimg) overimg->setActive(on);
}
void BtnOver::onMessage(std::string_view name, const std::any&) {
    if (name == "over") over();
    if (name == "overout") overout();
}

} // namespace game
