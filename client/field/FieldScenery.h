#pragma once

#include <memory>

#include "client/field/landscape/Landscape.h"
#include "engine/assets/TextAsset.h"

namespace game {

// The field of a scene, made from its drawing when the scene loads. All that is there stands on its ground.
// Grass comes from a MakeTerrainMesh beside it; without one a few tufts do, unless the player wants none.
class FieldScenery : public Component {
public:
    Ref<TextAsset> drawing; // fields/WolfMeadow
    Soil soil;              // its fields are the component's own in templates

    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    COMPONENT

private:
    std::unique_ptr<Landscape> landscape_;
};

} // namespace game
