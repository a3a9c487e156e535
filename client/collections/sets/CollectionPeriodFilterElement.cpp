/*
 * Turns a tap on a filter switch into a changed state and a call to whoever set updateFilter.
 */
#include "client/collections/sets/CollectionPeriodFilterElement.h"

#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CollectionPeriodFilterElement, WidgetBase, filterType, selectTab)

void CollectionPeriodFilterElement::Init() {
    selectTab->setSelected(filterType != FilterType::includeCompleted);
    selectTab->callback = [this](TabMenu& tab) {
        // Toggled before the call, so that the listener already reads the new state.
        TabMenu::Toggle(tab);
        if (updateFilter) updateFilter(*this);
    };
}

bool CollectionPeriodFilterElement::Equals(CollectionType type) const {
    // Two different enums are compared by the names of their values, so their numbers need not
    // agree but their spelling must.
    return isKind() && toText(filterType) == toText(type);
}

} // namespace game
