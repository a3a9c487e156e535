/*
 * Notes for each request which widgets the asker stands in, so that turnAway can mark the requests
 * whose widget now shows another thing. Copies of an Asker share one Shown, and all_ holds it only
 * weakly.
 */
#include "client/ui/windows/Asker.h"

#include <algorithm>

namespace game {

constinit std::vector<std::weak_ptr<Asker::Shown>> Asker::all_;

Asker::Asker(Component* who) : who_(who), shown_(std::make_shared<Shown>()) {
    for (const SceneObject* at = who ? who->object() : nullptr; at; at = at->parent()) {
        if (const auto* const widget = at->get<WidgetBase>()) shown_->widgets.push_back(widget);
    }
    // Records whose askers are gone leave here, or the list would grow with each request.
    std::erase_if(all_, [](const auto& each) { return each.expired(); });
    all_.push_back(shown_);
}

bool Asker::hasTurnedAway() const {
    return shown_->isOver && who_ && who_->object()->active();
}

bool Asker::isSeen() const {
    return !shown_->isOver && who_ && who_->object()->active();
}

void Asker::turnAway(const WidgetBase& widget) {
    for (const auto& each : all_) {
        const auto shown = each.lock();
        const auto isIt = [&](const auto& one) { return one == &widget; };
        if (shown && std::ranges::any_of(shown->widgets, isIt)) shown->isOver = true;
    }
}

} // namespace game
