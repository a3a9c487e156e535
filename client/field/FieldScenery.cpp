/*
 * Builds a field's landscape from its drawing on creation, and supplies the ground's height
 * function while the component is enabled.
 */
#include "client/field/FieldScenery.h"

#include "client/app/options/OptionManager.h"
#include "client/field/grass/MakeTerrainMesh.h"
#include "engine/scene/Ground.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(FieldScenery, Component, drawing, soil)

void FieldScenery::onCreate() {
    if (!drawing) return;
    // Tufts need both: no MakeTerrainMesh on this object, and the grass option at 1.
    const bool hasTufts = !object()->get<MakeTerrainMesh>() && OptionManager::options.grassVisible.get() == 1;
    landscape_ = std::make_unique<Landscape>(drawing->text(), object(), soil, hasTufts);
}

void FieldScenery::onEnable() {
    Ground::height = &Land::heightAt;
}

void FieldScenery::onDisable() {
    Ground::height = nullptr;
}

} // namespace game
