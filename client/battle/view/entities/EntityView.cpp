/*
 * Ties an entity to its scene object from init until either of them goes. The model and the ring
 * are borrowed from the resource pool and handed back, while the HUD is destroyed. Both ways of
 * ending, destroy() and the scene's onDestroy, meet in forgetEntity, which clears the entity
 * pointer, so later code must be ready for none.
 */
#include "client/battle/view/entities/EntityView.h"

#include "battle/simulation/BattleSimulation.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/view/WorldProxy.h"
#include "client/battle/view/indicators/TargetCircleEffect.h"

namespace game {

void EntityView::init(Entity& entity, WorldProxy& worldProxy, const ResourcePath& resrcPath) {
    entity_ = &entity;
    worldProxy_ = &worldProxy;
    uid_ = entity.getUid();
    model_ = BattleResourcePool::getAvailableInstance(resrcPath, object());
    // Needs entity_ set above: without it getPos() would return the object's own position.
    object()->setPosition(StayOnGround::on(getPos()));
    object()->setRotation(Quaternion::Euler(0, entity.getRot(), 0));
}

void EntityView::makeTouchable() {
    PickingTarget::AddTo(*object(), {0, 1, 0}, Size, *this);
}

void EntityView::setHud(HudBase<>* hud) {
    hud_ = hud;
    if (hud && worldProxy_->simul().isPaused()) startForLife(holdHudBack());
}
Routine EntityView::holdHudBack() {
    hud_->object()->setActive(false);
    // The view, its HUD or the world may go during the wait, so a lost one ends it too, and the
    // HUD is checked again afterwards.
    co_await until([this] { return !hud_ || !worldProxy_ || !worldProxy_->simul().isPaused(); });
    if (hud_) hud_->OnVisibleUpdated();
}

Vector3 EntityView::getPos() const {
    return entity_ ? entity_->getPos() : object()->position();
}

// --- The ring ---

void EntityView::showCircle(const std::string& circleType) {
    // Gives back the ring held so far before circle_ is overwritten.
    hideCircle();
    circle_ = BattleResourcePool::allocTargetCircle(circleType);
    if (!circle_) return;
    circle_->get<TargetCircleEffect>()->target = object();
    circle_->setParent(object());
}
void EntityView::hideCircle() {
    BattleResourcePool::poolResource(circle_);
}
void EntityView::onPicked(bool show) {
    if (show) {
        showCircle("me");
    } else {
        hideCircle();
    }
}

// --- The end ---

void EntityView::destroy() {
    // A second call finds no entity and does nothing.
    if (!entity_) return;
    forgetEntity();
    leaveScene();
}

// Also runs when the scene is destroyed while the battle goes on.
void EntityView::forgetEntity() {
    if (entity_) entity_->setProxy(nullptr);
    entity_ = nullptr;
    hideCircle();
    if (hud_) hud_->destroy();
    BattleResourcePool::poolResource(model_);
}

} // namespace game
