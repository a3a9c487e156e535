/*
 * Puts the parts of an outfit on a body and takes them off again. AddMesh brings in skinned parts
 * that move with the bones of this body, while Attach hangs a copy of a part on each named bone
 * and gives weapons their glow. Both return a MeshSet, which keeps objects lent by the pool apart
 * from those it owns, so that Destroy can return the former and destroy the latter.
 */
#include "client/battle/presentation/character/SkinnedMeshHolder.h"

#include <algorithm>

#include "client/battle/presentation/looks/WeaponEffectData.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "data/items/models/PartType.h"
#include "engine/scene/Particles.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SkinnedMeshHolder, Component, weaponAttachTo)

// --- What shows a part ---

std::vector<SceneObject*> SkinnedMeshHolder::MeshSet::models() const {
    std::vector<SceneObject*> models;
    for (const Pooled& each : lent_) models.push_back(each);
    for (const auto& each : own_) models.push_back(each);
    // Objects may have gone in the meantime, so callers get only those that are left.
    std::erase(models, nullptr);
    return models;
}
SceneObject* SkinnedMeshHolder::MeshSet::model() const {
    const auto all = models();
    return all.empty() ? nullptr : all[0];
}
void SkinnedMeshHolder::MeshSet::show(bool visible) const {
    for (SceneObject* const each : models()) each->setActive(visible);
}
void SkinnedMeshHolder::MeshSet::Destroy() {
    // The lists are emptied first, so a second call finds nothing to return twice.
    for (Pooled& each : std::exchange(lent_, {})) BattleResourcePool::poolResource(each);
    for (const auto& each : std::exchange(own_, {})) {
        if (each) each->destroy();
    }
}

// --- Dressing ---

Pooled SkinnedMeshHolder::take(const ResourcePath& res, SceneObject* parent) const {
    const Pooled found = BattleResourcePool::getAvailableInstance(res, parent);
    if (found) EngineHelper::setLayer(object()->layer, found);
    return found;
}

SkinnedMeshHolder::MeshSet SkinnedMeshHolder::AddMesh(const ResourcePath& res, const OnRenderer& callback,
                                                      const std::string& rootBoneName) {
    MeshSet meshes;
    Pooled made = take(res, object());
    if (!made) return meshes;
    SceneObject* const rootBone =
        rootBoneName.empty() ? nullptr : EngineHelper::findChild(object(), rootBoneName);
    // Switched off so that switching it on counts as a new start, now that it hangs on this body.
    made->setActive(false);
    made->setActive(true); // it takes the bones of this body
    const auto renderers = made->allInTree<SkinnedRenderer>();
    for (SkinnedRenderer* const each : renderers) {
        if (rootBone) each->rootBone = rootBone;
        // A lone renderer stays in its object, which can go back to the pool whole. Of three, each
        // moves to the body and is owned by the set, and the object they came in is destroyed.
        if (renderers.size() == 1) continue;
        each->object()->setParent(object(), false);
        meshes.Add(each->object());
    }
    if (meshes) {
        made->destroy(); // only the bones of another body are left
    } else {
        meshes.Add(made);
    }
    // Only now, when each renderer has its final place.
    for (SkinnedRenderer* const each : renderers) {
        if (callback) callback(*each);
    }
    return meshes;
}

bool SkinnedMeshHolder::carriesWeapon(const std::string& bonename) const {
    // An empty list allows every bone.
    return weaponAttachTo.empty() || std::ranges::find(weaponAttachTo, bonename) != weaponAttachTo.end();
}

static void place(SceneObject& object, const Vector3& position, const Quaternion& rotation,
                  const Vector3& scale) {
    object.setLocalPosition(position);
    object.setLocalRotation(rotation);
    object.setLocalScale(scale);
}

SkinnedMeshHolder::MeshSet SkinnedMeshHolder::Attach(const EquipInfo& part, const WeaponData* weaponData,
                                                     const OnRenderer& callback) {
    MeshSet meshes;
    const bool isWeapon = part.partType == PartType::Weapon;
    for (const std::string& name : part.attachto) {
        if (isWeapon && !carriesWeapon(name)) continue;
        bool reverse = false;
        SceneObject* const bone = FindBone(name, reverse);
        // A bone that the body lacks is skipped, and the other names still get their copies.
        const Pooled made = bone ? take(part.resrcPath, bone) : Pooled();
        if (!made) continue;
        // Before the callback, which then meets the new glow and not that of the last owner.
        if (isWeapon) AttachWeaponEffect(weaponData, *made);
        meshes.Add(made);
        // A reversed bone mirrors the part along z: a scale of 1 becomes -1.
        place(*made, part.pos, Quaternion::Euler(part.rot),
              {part.scale.x, part.scale.y, reverse ? -part.scale.z : part.scale.z});
        if (part.makeChildIdentity) {
            for (SceneObject* const child : made->children()) place(*child, {}, {}, Vector3::one);
        }
        if (!callback) continue;
        for (Renderer* const each : made->allInTree<Renderer>()) callback(*each);
    }
    return meshes;
}

void SkinnedMeshHolder::ClearMesh() {
    // At once, so that a search of the tree right afterwards no longer finds them.
    for (const auto& each : object()->allInTree<SkinnedRenderer>()) each->object()->destroyNow();
}

// A leading exclamation mark is no part of the name: "!Hand" looks for "Hand" and sets reverse.
// find is asked only when child has nothing.
SceneObject* SkinnedMeshHolder::FindBone(const std::string& bonename, bool& reverse) {
    reverse = bonename.starts_with('!');
    const std::string_view name = std::string_view(bonename).substr(reverse ? 1 : 0);
    SceneObject* const bone = object()->child(name);
    return bone ? bone : object()->find(name);
}

// --- The glow of strengthened weapons ---

void SkinnedMeshHolder::AttachWeaponEffect(const WeaponData* weaponData, SceneObject& weaponObject) {
    for (SceneObject* const each : weaponObject.children()) {
        Pooled old = each->get<PooledObject>() ? Pooled(each) : Pooled(); // of its last owner
        BattleResourcePool::poolResource(old);
    }
    // Comes after the clearing, so a weapon without data still loses the glow of its last owner.
    if (!weaponData) return;
    const Pooled glow = WeaponEffectData::Instance().GetHighestStrengthenWeaponEffect(weaponData->strengthen);
    if (!glow) return;
    for (Particles* const each : glow->allInTree<Particles>(true)) {
        if (!each->shapeEnabled) continue;
        each->shape = Particles::Shape::Mesh;
        // The particles take the mesh of this weapon as their shape; those without a shape stay as
        // they are.
        each->shapeRenderer = weaponObject.getInTree<MeshRenderer>();
    }
    glow->setParent(&weaponObject, false);
    objWeaponEffects_.push_back(glow);
}

void SkinnedMeshHolder::ActiveWeaponEffect(bool active) {
    // Glows vanish with their weapons, so the empty entries are dropped before the rest are
    // switched.
    std::erase_if(objWeaponEffects_, [](const Pooled& each) { return !each; });
    for (const Pooled& each : objWeaponEffects_) each->setActive(active);
}

} // namespace game
