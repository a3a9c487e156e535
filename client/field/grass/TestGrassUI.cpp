/*
 * Ties a button to a switch over the grass components that the scenes hold. Each renderer is
 * flipped by its own state, so a mix of shown and hidden grass comes out inverted, not uniform.
 */
#include "client/field/grass/TestGrassUI.h"

#include "client/field/grass/GrassMeshComponent.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/log/Logger.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TestGrassUI, Component, optional(toggleButton))

void TestGrassUI::onCreate() {
    GUIHelper::AddButtonHandler(toggleButton, [this] { ToggleGrass(); });
}

void TestGrassUI::ToggleGrass() {
    for (const GrassMeshComponent* each : Scenes::all<GrassMeshComponent>()) {
        MeshRenderer* const shown = each->m_meshRenderer;
        if (shown) shown->setEnabled(!shown->enabled());
    }
    Logger::Log("ToggleGrass");
}

} // namespace game
