// Pictures of what heroes wear.
#include "battle/monsters/Monster.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/tools/sandbox/OfflineBattle.h"
#include "client/tools/sandbox/TestGame.h"
#include "client/ui/camera/CameraClick.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/items/models/ItemModelTable.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Particles.h"
#include "engine/scene/Renderer.h"
#include "records/units/MonsterInfo.h"

namespace game::Sandbox {

using OverrideMaterial = TestGame::CaptureSetting::OverrideMaterial;

// Gives the renderers of a part another look. Without a type or a material the part keeps its own,
// and particles keep theirs in either case.
static void apply(const OverrideMaterial& look, SceneObject& part) {
    Material* const material = look.material;
    if (look.type == OverrideMaterialType::None || !material) return;
    for (Renderer* const renderer : part.allInTree<Renderer>(true)) {
        if (renderer->object()->get<Particles>()) continue;
        if (look.type == OverrideMaterialType::Material) {
            // Every slot of the renderer gets the same material, so the part's own textures and
            // colours are gone.
            for (auto& each : renderer->materials) each = material;
        } else {
            // Here the materials stay and just their shader changes. They are taken from
            // ownMaterials because this writes into the material objects themselves.
            for (const auto& each : renderer->ownMaterials()) each->shader = material->shader;
        }
    }
}

// A missing item, a missing model or no parts for this race each lead to false, so the part then
// counts as the body's.
static bool isOfCostume(ItemType costume, const RaceType& race, PartType part) {
    const ItemData* const item = Data::ItemTable()->Get(costume);
    const ItemModelData* const model = item ? item->model() : nullptr;
    const List<EquipInfo>* const parts = model ? model->getEquip(race) : nullptr;
    return parts && std::ranges::any_of(*parts, [=](const EquipInfo& each) { return each.partType == part; });
}

// Goes down the whole tree, since setting an object's layer here doesn't reach its children.
static void setLayer(SceneObject& object, int32_t layer) {
    object.layer = layer;
    for (SceneObject* const child : object.children()) setLayer(*child, layer);
}

void TestGame::StartCaptureSetting(Monster& monster) const {
    Combatant* const view = battle_->worldProxy().findCombatant(monster);
    Character* const body = view ? view->character() : nullptr;
    if (!body) return;
    if (captureSetting.active && captureSetting.cameraClick) {
        captureSetting.cameraClick->object()->setActive(true);
        if (IBattleUI::instance) IBattleUI::instance->hideUI();
    }
    const Spawn& spawn = my.front();
    // The costume is that of my.front(), whichever unit is passed in; the race is the unit's own.
    for (const auto& [type, model] : body->parts()) {
        const bool isCostume = isOfCostume(spawn.costume, monster.getInfo()->raceType, type);
        apply(isCostume ? captureSetting.equipMaterial : captureSetting.defaultModelMaterial, *model);
    }
    // Hiding the body leaves the mount alone in the picture. A body whose model is already
    // inactive is left as it is and doesn't mount.
    if (captureSetting.vehicleCapture && !spawn.vehicleType.empty() && body->model->active()) {
        monster.rideOn(spawn.vehicleType);
        body->showModel(false);
    }
    // Reaches what hangs below the view at this moment; objects attached later keep the layer they
    // come with.
    setLayer(*view->object(), Layers::number("modelviewer"));
}

std::vector<Vector3> TestGame::GetRotatedPoints(const SceneObject& target, const std::vector<Vector3>& path) {
    // Only the heading counts, less a quarter turn: a target at 90 degrees leaves the points as
    // they are, one at 180 turns them by 90. The turn is about the origin, so the points have to
    // be relative to it.
    const Quaternion turn = Quaternion::Euler(0, target.rotation().eulerAngles().y - 90, 0);
    std::vector<Vector3> points;
    for (const Vector3& each : path) points.push_back(turn * each);
    return points;
}

} // namespace game::Sandbox
