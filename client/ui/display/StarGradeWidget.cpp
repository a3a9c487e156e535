/*
 * Shows a grade as a number of stars, and plays the upgrade of a single star as a coroutine: an
 * effect for two seconds, then a fade-in of one second.
 */
#include "client/ui/display/StarGradeWidget.h"

#include "client/ui/helpers/GUIHelper.h"
#include "core/containers/ContainerExtention.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(StarGradeWidget, Component, several(5, Star))

void StarGradeWidget::Set(int32_t grade) {
    // Grades count from 0: grade 2 shows three stars, -1 none.
    for (int32_t i = 0; i < static_cast<int32_t>(Star.size()); ++i) Star[i]->setActive(i <= grade);
}

Running StarGradeWidget::PlayUpgradeEffect(GradeType to) {
    // A grade without a star gives an empty Running, and nothing plays.
    const Ref<SceneObject> star = ContainerExtention::Get(Star, static_cast<int32_t>(to));
    return star ? start(upgrade(star)) : Running();
}

namespace {

// Ends the animation of an upgrade, even if the window closes during it.
struct Upgraded {
    Ref<SceneObject> star, effect;
    ~Upgraded() {
        if (effect) effect->destroy();
        if (star) GUIHelper::setAlphaRecursive(star, 1);
    }
};

} // namespace

Routine StarGradeWidget::upgrade(Ref<SceneObject> star) {
    // As a local of the coroutine it is destroyed with it, whether that ends or is dropped
    // halfway.
    Upgraded upgraded{star, nullptr};
    star->setActive(true);
    GUIHelper::setAlphaRecursive(star, 0);
    upgraded.effect = Templates::make("Effect/Item_Upgrade_Loop", star);
    co_await seconds(2);
    // The last step stays below 1; full opacity comes from the destructor of Upgraded.
    for (float elapsed = 0; elapsed < 1; elapsed += FrameLoop::deltaTime()) {
        GUIHelper::setAlphaRecursive(star, elapsed);
        co_await nextFrame();
    }
}

} // namespace game
