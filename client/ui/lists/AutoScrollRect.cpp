/*
 * Sets a scroll view to its starting position when enabled, and decides in each frame whether it
 * is elastic.
 */
#include "client/ui/lists/AutoScrollRect.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AutoScrollRect, Component, autoLock, autoPositionSet, autoPositionSetValue)

ScrollView* AutoScrollRect::scrollRect() {
    if (!scrollRect_) scrollRect_ = object()->get<ScrollView>();
    return scrollRect_;
}

void AutoScrollRect::ResetPosition() {
    ScrollView* scroll = scrollRect();
    if (!scroll || !autoPositionSet) return;
    // Stopped first, so that a movement still under way does not carry on from the new position.
    scroll->stop();
    scroll->setNormalizedPosition(autoPositionSetValue);
}

void AutoScrollRect::onFrame() {
    ScrollView* scroll = scrollRect();
    if (!autoLock || !scroll || !scroll->content) return;
    // Content 500 high in a view of 300 hides 200 and may be pulled; at 200 high it gives -100 and
    // may not.
    const Vector2 hidden = scroll->content->size() - scroll->view().size();
    scroll->elastic = (scroll->horizontal && hidden.x > 0) || (scroll->vertical && hidden.y > 0);
}

} // namespace game
