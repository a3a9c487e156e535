/*
 * Looks up line effects by name in the list that a component of the scene carries. The first
 * caller without such a component gets a new one, whose list is still empty, so its lookups yield
 * null.
 */
#include "client/battle/presentation/effects/LineEffectManager.h"

#include <algorithm>

#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(LineEffectManager::EffectEntry, name, materialPath, width, uvSpeed, duration, rateLength,
                trailLength, lineType, startname)
AUTHORED(LineEffectManager, Component, effects)

LineEffectManager& LineEffectManager::Instance() {
    if (auto* const there = Scenes::find<LineEffectManager>(true)) return *there;
    return *SceneObject::create("LineEffectManager")->add<LineEffectManager>();
}

const LineEffectConfig* LineEffectManager::findConfig(const std::string& name) const {
    const auto found = std::ranges::find(effects, name, &EffectEntry::name);
    // With two entries of one name the first counts. The pointer leads into the list itself and
    // holds only until that list changes.
    return found == effects.end() ? nullptr : &*found;
}

} // namespace game
