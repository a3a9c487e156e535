/*
 * Shows a particle mark where it is asked to. One mark is shared by successive calls: show makes
 * it when there is none, and Play moves and restarts it. Once no particle system is alive, onFrame
 * switches the object off until the next Play.
 */
#include "client/battle/control/ClickEffect.h"

#include <algorithm>

#include "engine/templates/Templates.h"

namespace game {

AUTHORED(ClickEffect, Component)

void ClickEffect::show(const Vector3& position) {
    static Ref<ClickEffect> mark;
    if (!mark) mark = Templates::make<ClickEffect>("Effect/ClickEffect", nullptr);
    mark->Play(position);
}

void ClickEffect::onCreate() {
    for (Particles* const each : object()->allInTree<Particles>(true)) particles_.emplace_back(each);
}

void ClickEffect::Play(const Vector3& position) {
    object()->setPosition(position);
    object()->setActive(true);
    for (const auto& each : particles_) {
        each->stop(false);
        each->clear(false);
        each->play(false);
    }
}

void ClickEffect::onFrame() {
    if (std::ranges::none_of(particles_, [](const auto& each) { return each && each->alive(false); }))
        object()->setActive(false);
}

} // namespace game
