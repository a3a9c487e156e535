/*
 * Adds up the preferred heights of the listed parts and the group's spacing, gives its own
 * rectangle that height and moves the enclosing scroll view to the top.
 */
#include "client/ui/lists/VerticalLayoutter.h"

#include "core/log/StepLog.h"
#include "engine/templates/Authored.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/layout/LineGroup.h"

namespace game {

AUTHORED(VerticalLayoutter, Component, childs)

void VerticalLayoutter::CalcLayout() {
    constexpr const char* log = "layoutter";
    Rect& own = Rect::of(*object());
    // Read at the first call only; later calls set the same width again.
    if (width_ < 0) width_ = own.size().x;
    StepLog::start(log);
    float height = 0;
    for (const Rect* child : childs) {
        if (!child) continue;
        const float preferred = Layout::heightOf(*child->object()).preferred;
        height += preferred;
        StepLog::log(log, "{0}", preferred);
    }
    const auto* group = object()->get<VerticalGroup>();
    // Spacing lies only between parts: three parts with a spacing of 10 add 20.
    if (group && !childs.empty()) height += group->spacing * static_cast<float>(childs.size() - 1);
    StepLog::log(log, "height {0}", height);
    StepLog::end(log, true);
    own.setSize({width_, height});
    if (auto* scroll = object()->getInParents<ScrollView>()) {
        scroll->stop();
        scroll->setNormalizedPosition({scroll->normalizedPosition().x, 1});
    }
}

} // namespace game
