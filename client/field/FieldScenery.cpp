#include "client/field/FieldScenery.h"

#include "client/field/grass/MakeTerrainMesh.h"
#include "engine/scene/Ground.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(FieldScenery, Component, drawing, soil)

void FieldScenery::onCreate() {
    if (!drawing) return;
    landscape_ =
        std::make_unique<Landscape>(drawing->text(), object(), soil, !object()->get<MakeTerrainMesh>());
}

void FieldScenery::onEnable() {
    Ground::height = &Land::heightAt;
}

void FieldScenery::onDisable() {
    Ground::height = nullptr;
}

} // namespace game
