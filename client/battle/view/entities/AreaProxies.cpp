/*
 * Makes the views of flag goals, start areas and drop boxes, each from an entity and a fixed
 * effect. A view is made for its entity first, then set up with the world and the effect; flag
 * goals and drop boxes are made touchable last, start areas are not.
 */
#include "client/battle/view/entities/AreaProxies.h"

#include "core/log/Logger.h"

namespace game {

const ResourcePath FlagGoalAreaProxy::resrcPath("Effect/Vexa_Final_Effect/Common/fx_siege_goal_area.prefab");
const ResourcePath StartAreaProxy::resrcPath("Effect/Vexa_Final_Effect/Common/fx_siege_lock_area.prefab");
const ResourcePath DropBoxProxy::resrcPath("Effect/Vexa_Final_Effect/Common/fx_siege_lock_area.prefab");

FlagGoalAreaProxy* FlagGoalAreaProxy::create(FlagGoalArea& flagGoalArea, WorldProxy& worldProxy) {
    auto* const made = make<FlagGoalAreaProxy>("StartArea", flagGoalArea);
    made->init(flagGoalArea, worldProxy, resrcPath);
    made->makeTouchable();
    return made;
}

Vector3 FlagGoalAreaProxy::getPos() const {
    // The place comes from the entity while there is one; after that the general position of a
    // view has to do.
    return entity() ? entity()->place() : EntityView::getPos();
}

StartAreaProxy* StartAreaProxy::create(StartArea& startArea, WorldProxy& worldProxy) {
    auto* const made = make<StartAreaProxy>("StartArea", startArea);
    made->init(startArea, worldProxy, resrcPath);
    return made;
}

Vector3 StartAreaProxy::getPos() const {
    return entity() ? entity()->place() : EntityView::getPos();
}

DropBoxProxy* DropBoxProxy::create(DropBox& dropBox, WorldProxy& worldProxy) {
    auto* const made = make<DropBoxProxy>("DropBox", dropBox);
    // Uses its own resrcPath, which names the same effect as that of the start area.
    made->init(dropBox, worldProxy, resrcPath);
    made->makeTouchable();
    return made;
}
void DropBoxProxy::Damage() {
    Logger::Info("Damage by DropBox");
}

} // namespace game
