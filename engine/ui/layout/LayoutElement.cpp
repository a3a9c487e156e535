/*
 * Registers the fields of LayoutElement with AUTHORED, as LineGroup.cpp does for its groups.
 */
#include "engine/ui/layout/LayoutElement.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LayoutElement, Component, minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth,
         flexibleHeight, priority, ignoreLayout)

} // namespace game
