#pragma once

#include "core/values/Color.h"
#include "engine/objects/Component.h"

namespace game {

// A figure whose rims shine in a colour of the stage's mood.
class RimLightReceiver : public Component {
public:
    int32_t rimType = 0; // which of the colours; to be changed by the next one
    void setRimType(int32_t type);
    void setColor(const Color& color); // of all meshes below it that bones move

    void onEnable() override;
    void onDisable() override;
    COMPONENT
};

} // namespace game
