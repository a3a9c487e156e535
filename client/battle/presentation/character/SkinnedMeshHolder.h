#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/battle/presentation/pools/Pooled.h"
#include "data/items/WeaponType2.h"
#include "data/items/models/EquipInfo.h"
#include "engine/scene/Renderer.h"

namespace game {

// What the look of a weapon depends on besides its model.
struct WeaponData {
    WeaponType2 weaponType2 = WeaponType2::None;
    uint8_t strengthen = 0;
};

// Sits on the body of a character and dresses it: with meshes that its bones move, and with things that hang
// on bones.
class SkinnedMeshHolder : public Component {
public:
    // The objects that show one part.
    class MeshSet {
    public:
        void Add(const Pooled& lent) { lent_.push_back(lent); }
        void Add(SceneObject* own) { own_.emplace_back(own); }
        explicit operator bool() const { return !lent_.empty() || !own_.empty(); }
        std::vector<SceneObject*> models() const; // those that are there
        SceneObject* model() const;               // the first, or none
        void show(bool visible) const;
        void Destroy(); // what the pool has lent goes back

    private:
        std::vector<Pooled> lent_;
        std::vector<Ref<SceneObject>> own_;
    };
    using OnRenderer = std::function<void(Renderer& renderer)>; // hears of each one of the part

    // The bones that carry weapons; none for all that a weapon names.
    std::vector<std::string> weaponAttachTo;

    // A mesh that moves with the body. The root bone may be empty. An empty set when there is no such model.
    MeshSet AddMesh(const ResourcePath& res, const OnRenderer& callback = nullptr,
                    const std::string& rootBoneName = {});
    // A thing for each bone that the part names. A "!" before the name mirrors it. The weapon data are for
    // weapons, or none.
    MeshSet Attach(const EquipInfo& part, const WeaponData* weaponData, const OnRenderer& callback = nullptr);

    SceneObject* FindBone(const std::string& bonename, bool& reverse); // or none
    void ActiveWeaponEffect(bool active);                              // whether weapons glow now
    void ClearMesh(); // takes away all meshes that move with the body

    COMPONENT

private:
    bool carriesWeapon(const std::string& bonename) const;
    Pooled take(const ResourcePath& res, SceneObject* parent) const;
    void AttachWeaponEffect(const WeaponData* weaponData, SceneObject& weaponObject);

    std::vector<Pooled> objWeaponEffects_;
};

} // namespace game
