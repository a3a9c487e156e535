/*
 * Switches its object once, on creation, by the stage of the build.
 */
#include "client/widgets/UIActivator.h"

#include <algorithm>

#include "core/settings/BuildSetting.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UIActivator, Component, targetOnStages, controlDefault)

void UIActivator::onCreate() {
    if (targetOnStages.empty()) return;
    const bool isNamed = std::ranges::count(targetOnStages, BuildSetting::runtimeStage()) > 0;
    // With controlDefault off, a named stage hides the object and another one shows it.
    object()->setActive(isNamed == controlDefault);
}

} // namespace game
