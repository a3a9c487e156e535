#pragma once

#include <string>
#include <vector>

#include "core/effects/LineEffectData.h"
#include "engine/objects/Component.h"

namespace game {

// The kinds of lines that a scene has under names of its own: see LineEffect::doCreateLineRenderer.
class LineEffectManager : public Component {
public:
    struct EffectEntry : LineEffectConfig {
        std::string name;
        void authored(Authored& fields);
    };
    std::vector<EffectEntry> effects;

    static LineEffectManager& Instance(); // that of the scene, which gets an empty one where there is none
    const LineEffectConfig* findConfig(const std::string& name) const; // none for an unknown name
    COMPONENT
};

} // namespace game
