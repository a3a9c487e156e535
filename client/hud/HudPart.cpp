#include "client/hud/HudPart.h"

#include "client/widgets/popups/PopUpBase.h"
#include "engine/templates/Templates.h"

namespace game {

SceneObject* HudPartBase::get() {
    if (made_) return made_;
    made_ = Templates::make(path_, owner_->object());
    if (made_) made_->setActive(false);
    return made_;
}

void HudPartBase::bring() {
    if (!made_ && Templates::find(path_)) made_ = Templates::make(path_, owner_->object());
}

void HudPartBase::Close() {
    if (!isActive()) return;
    if (auto* const popUp = made_->get<PopUpBase>()) {
        popUp->DoClose();
    } else {
        made_->setActive(false);
    }
}

} // namespace game
