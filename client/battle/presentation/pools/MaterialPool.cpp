/*
 * Keeps two stores of materials. One holds a single shared material per path, which stays the
 * pool's; the other holds spare copies by the id of their source, which change owner when taken
 * and given back. Both note the game time of the last request, by which idle ones are cleared.
 */
#include "client/battle/presentation/pools/MaterialPool.h"

#include <functional>
#include <numeric>

#include "client/assets/loading/AssetLoader.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "engine/loop/FrameLoop.h"

namespace game {

void MaterialPool::MaterialWithLastGetTime::Clear() {
    material = nullptr;
    // Set to the largest time, the entry never counts as old, so later rounds skip it until a
    // request sets a real time.
    LastGetTime = never;
}
void MaterialPool::MaterialsWithLastGetTime::Clear() {
    materials.clear();
    LastGetTime = never;
}

// --- By path ---

static std::unique_ptr<Material> load(const MaterialPath& path) {
    const Material* const source = AssetLoader::LoadMaterial(path, true);
    return source ? source->copy() : nullptr;
}

Material* MaterialPool::getMaterial(const MaterialPath& path) {
    if (path.isEmpty()) return nullptr;
    // A new path gets an entry without a material. If loading fails, the entry stays empty and the
    // next request tries again.
    MaterialWithLastGetTime& entry = materials_[path];
    if (!entry.material) entry.material = load(path);
    entry.LastGetTime = FrameLoop::time();
    return entry.material.get();
}

void MaterialPool::reserve(const MaterialPath& path) {
    if (path.isEmpty()) return;
    // The present time is stored only for a new path. A known one keeps its old time, so reserving
    // does not prolong its life.
    const auto [entry, isNew] = materials_.try_emplace(path, nullptr, FrameLoop::time());
    if (!entry->second.material) entry->second.material = load(path);
}

// --- By source ---

std::unique_ptr<Material> MaterialPool::getAvailableMaterialBySrc(Material* src) {
    if (!src) return nullptr;
    const auto found = materialsBySrc_.find(src->id());
    // There is no entry until a copy of this source was given back, so the caller gets a fresh
    // one.
    if (found == materialsBySrc_.end()) return src->copy();
    // These names refer to the stored entry itself, so the changes below reach the pool.
    auto& [name, spare, lastGetTime] = found->second;
    lastGetTime = FrameLoop::time();
    if (spare.empty()) return src->copy();
    std::unique_ptr<Material> taken = std::move(spare.back());
    spare.pop_back();
    return taken;
}

void MaterialPool::releaseAvailableMaterialBySrc(Material* src, std::unique_ptr<Material> mat) {
    if (!src || !mat) return;
    // The source's name is stored with the first copy, for the warnings in clear.
    materialsBySrc_.try_emplace(src->id(), src->name()).first->second.materials.push_back(std::move(mat));
}

// --- Letting go ---

static bool isOlder(double lastGetTime, int32_t maxDuration) {
    // Something exactly maxDuration old still stays.
    return FrameLoop::time() - lastGetTime > maxDuration;
}

void MaterialPool::ClearMaterialsByMaxDuration(int32_t maxDuration) {
    for (auto& [path, entry] : materials_) {
        if (!isOlder(entry.LastGetTime, maxDuration)) continue;
        Logger::Log(format("{0} Cleared", entry.material ? entry.material->name() : ""));
        // The material is destroyed here, so pointers from getMaterial must not be kept over a
        // clearing.
        entry.Clear();
    }
}
void MaterialPool::ClearMaterialsBySrcByMaxDuration(int32_t maxDuration) {
    for (auto& [id, holder] : materialsBySrc_) {
        if (!isOlder(holder.LastGetTime, maxDuration)) continue;
        Logger::Log(format("{0} Cleared", holder.materials.empty() ? "" : holder.materials[0]->name()));
        holder.Clear();
    }
}

void MaterialPool::clear(bool warns) {
    if (warns) {
        for (const auto& [path, entry] : materials_) Logger::Warning(path.path());
        for (const auto& [id, holder] : materialsBySrc_) Logger::Warning(holder.srcName);
    }
    materials_.clear();
    materialsBySrc_.clear();
}

int32_t MaterialPool::count() const {
    // Starts with the number of paths and adds the spares: 3 paths and two sources with 2 and 1
    // spares give 6.
    return std::accumulate(materialsBySrc_.begin(), materialsBySrc_.end(), pathCount(),
                           [](int32_t sum, const auto& each) {
                               return sum + static_cast<int32_t>(each.second.materials.size());
                           });
}

} // namespace game
