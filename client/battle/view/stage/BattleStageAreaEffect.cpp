/*
 * Shows a frame around the battle's area while the hero is near its border. Set removes the
 * earlier effect and builds a new one from the world. After that onFrame asks the callback where
 * the hero is, and SetState touches the frame only when the answer changes.
 */
#include "client/battle/view/stage/BattleStageAreaEffect.h"

#include "battle/world/BattleWorld.h"
#include "data/field/FieldData.h"
#include "engine/scene/Renderer.h"
#include "engine/templates/Templates.h"

namespace game {

void BattleStageAreaEffect::Set(const BattleWorld& world, GetHeroPos getHeroPos) {
    if (instance_) instance_->object()->destroyNow();
    // The earlier effect is already destroyed here, so entering a field leaves none. A field of
    // type Test still gets one.
    if (world.fieldData.isField() && world.fieldData.type != BattleType::Test) return;
    instance_ = SceneObject::create("BattleStageAreaEffect")->add<BattleStageAreaEffect>();
    instance_->init(world);
    instance_->getHeroPos_ = std::move(getHeroPos);
}

void BattleStageAreaEffect::init(const BattleWorld& world) {
    world_ = &world;
    eff_ = Templates::make("Effect/BattleStageAreaEffect", object());
    if (!eff_) return;
    const FieldData& field = world.fieldData;
    const PosRot center = field.getCenterPos();
    object()->setPosition(center.pos);
    object()->setRotation(Quaternion::Euler(0, center.rot, 0));
    eff_->setLocalScale({static_cast<float>(field.sizex), 1, static_cast<float>(field.sizez)});
    const auto* const renderer = eff_->getInTree<Renderer>(true);
    if (renderer) material_ = renderer->material();
    // SetState skips a value that is not new, so the fresh object must be matched to state_ here.
    eff_->setActive(state_);
}

void BattleStageAreaEffect::onFrame() {
    constexpr int32_t edge = 5; // cells
    if (!eff_) return;
    const std::optional<Vector3> pos = getHeroPos_ ? getHeroPos_() : std::nullopt;
    if (!pos) return SetState(false);
    const GridPos cell = world_->convertToGridPos(*pos);
    // In a grid 30 cells wide, columns 0 to 4 and 25 to 29 count as edge.
    SetState(cell.X < edge || cell.X >= world_->getGridWidth() - edge || cell.Y < edge ||
             cell.Y >= world_->getGridHeight() - edge);
}

void BattleStageAreaEffect::SetState(bool state) {
    if (state == std::exchange(state_, state) || !eff_) return;
    eff_->setActive(state);
}

} // namespace game
