/*
 * Switches a skill's close-up on and off: the dark cover, the second camera, the layer of the
 * combatant and the HUD change together. shown_ remembers who was moved, so that he can be put
 * back even if target has changed since.
 */
#include "client/battle/presentation/camera/SkillEffectCamera.h"

#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/character/Character.h"
#include "client/ui/helpers/EngineHelper.h"
#include "engine/scene/Layers.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SkillEffectCamera, Component, optional(darken), optional(focusedCamera))

static void moveToLayer(Combatant* combatant, int32_t layer) {
    if (!combatant) return;
    EngineHelper::setLayer(layer, combatant->object());
    if (Character* const body = combatant->character()) body->effectSpawner.setLayer(layer);
}

void SkillEffectCamera::SetFocus(bool val) {
    // Starting needs both parts; ending goes on without them, so that layer and HUD are restored.
    if (val && (!darken || !focusedCamera)) return;
    const int32_t everybody = Layers::number("Default");
    EngineHelper::setActive(darken, val);
    if (focusedCamera) {
        if (const Camera* const own = object()->get<Camera>()) focusedCamera->fieldOfView = own->fieldOfView;
        focusedCamera->object()->setActive(val);
    }
    // The former one goes back before the next is moved, so a repeated call leaves only the latest
    // in the focused layer.
    moveToLayer(shown_, everybody);
    shown_ = val ? target : nullptr;
    moveToLayer(shown_, Layers::number("focused"));
    if (val) EngineHelper::setLayer(everybody, darken);
    if (IBattleUI::instance) IBattleUI::instance->setHUD(!val);
    isOn_ = val;
}

} // namespace game
