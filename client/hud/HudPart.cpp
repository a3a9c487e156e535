/*
 * Makes a part from its template on first use, keeps it in made_ for later calls, and closes it.
 */
#include "client/hud/HudPart.h"

#include "client/widgets/layout/Spot.h"
#include "client/widgets/popups/PopUpBase.h"
#include "engine/templates/Templates.h"

namespace game {

SceneObject* HudPartBase::get() {
    if (made_) return made_;
    made_ = Templates::make(path_, owner_->object());
    if (!made_) return nullptr;
    made_->setActive(false);
    Spot::put(*made_, *owner_->object());
    return made_;
}

void HudPartBase::bring() {
    if (!made_) made_ = Templates::make(path_, owner_->object());
}

void HudPartBase::Close() {
    auto* const popUp = made_ ? made_->get<PopUpBase>() : nullptr;
    // A popup that is still coming is not active yet, so isActive alone would miss it and it would
    // appear after Close.
    if (popUp && (isActive() || popUp->isComing())) return popUp->DoClose();
    if (isActive()) made_->setActive(false);
}

} // namespace game
