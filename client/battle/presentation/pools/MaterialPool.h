#pragma once

#include <limits>
#include <map>
#include <memory>
#include <unordered_map>
#include <vector>

#include "core/assets/AssetPath.h"
#include "engine/scene/Material.h"

namespace game {

// Materials that battles use again and again: one for each path, and spare copies of some, by their source.
class MaterialPool {
public:
    // Loaded when it is first asked for. It stays the pool's. None for an empty path and for a missing one.
    Material* getMaterial(const MaterialPath& path);
    // Loads it without counting as a use.
    void reserve(const MaterialPath& path);

    // The copy is the caller's, until he gives it back. None for no source.
    std::unique_ptr<Material> getAvailableMaterialBySrc(Material* src);
    void releaseAvailableMaterialBySrc(Material* src, std::unique_ptr<Material> mat);

    // Removes materials for which nobody has asked in so many seconds. They are loaded or copied anew when
    // somebody does.
    void ClearMaterialsByMaxDuration(int32_t maxDuration);
    void ClearMaterialsBySrcByMaxDuration(int32_t maxDuration);
    // Removes all materials, with a warning for each path and source if wanted.
    void clear(bool warns);

    int32_t pathCount() const { return static_cast<int32_t>(materials_.size()); }
    int32_t count() const; // with the spare copies

private:
    static constexpr double never = std::numeric_limits<double>::max();

    struct MaterialWithLastGetTime {
        std::unique_ptr<Material> material;
        double LastGetTime;
        void Clear();
    };
    struct MaterialsWithLastGetTime {
        std::string srcName;
        std::vector<std::unique_ptr<Material>> materials;
        double LastGetTime;
        void Clear();
    };

    std::unordered_map<MaterialPath, MaterialWithLastGetTime, AssetPathComparer, AssetPathComparer>
        materials_;
    std::map<int32_t, MaterialsWithLastGetTime> materialsBySrc_; // by the source's id
};

} // namespace game
