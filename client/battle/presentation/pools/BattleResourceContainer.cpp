/*
 * Keeps the parked objects of one resource path as a stack, and lends the one parked last. A
 * creator makes new ones, and adopt() marks them, saves their initial state and parks them
 * inactive. GetAvailableInstance restores that state and hands the object out still inactive;
 * PoolResource takes it back or destroys it. Objects on loan are not in the list, so clearing and
 * changes of detail here reach only the parked ones.
 */
#include "client/battle/presentation/pools/BattleResourceContainer.h"

#include <algorithm>
#include <array>
#include <limits>
#include <unordered_map>

#include "client/app/options/MemoryPerformanceSettings.h"
#include "client/battle/presentation/pools/BattleResource.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/presentation/pools/DefaultResourceCreator.h"
#include "engine/loop/FrameLoop.h"

namespace game {

BattleResourceContainer::BattleResourceContainer(ResourcePath path, SceneObject& parent, Creator creator)
    : path_(std::move(path)), parent_(&parent), hasOwnCreator_(creator != nullptr) {
    // All containers without a creator of their own share this one.
    static const auto usual = std::make_shared<DefaultResourceCreator>();
    creator_ = creator ? std::move(creator) : usual;
}

BattleResourceContainer::~BattleResourceContainer() {
    Clear();
}

void BattleResourceContainer::OfferCreator(Creator creator) {
    // Only the first creator offered is taken, and none if the constructor already got one.
    if (!creator || std::exchange(hasOwnCreator_, true)) return;
    creator_ = std::move(creator);
    Clear(); // what was made in the usual way lacks something
}

void BattleResourceContainer::Clear() {
    lastGetTime_ = std::numeric_limits<double>::max();
    // The list is emptied before anything is destroyed, so code that runs meanwhile does not find
    // dying objects in it.
    for (SceneObject* const each : std::exchange(datas_, {})) {
        if (each) each->destroyNow();
    }
}

// --- Making ---

bool BattleResourceContainer::adopt(SceneObject* made, bool useLOD) {
    if (!made) return false;
    BattleResource& resource = made->need<BattleResource>();
    resource.Key = path_;
    // The state is saved before the object can be lent and changed.
    resource.SaveInitialState();
    made->name = path_.assetname();
    park(*made);
    // This comes after the naming, as the particle counts are remembered by name, and after the
    // parking, as only an inactive object has its particles stopped.
    if (useLOD) SetEffectLOD(made);
    return true;
}

void BattleResourceContainer::park(SceneObject& resource) {
    resource.setActive(false);
    // Without the parent it belongs to its scene and goes with it, which leaves an empty reference
    // in the list.
    resource.setParent(NeedClearOnBattleStageRelease ? nullptr : parent_.get(), false);
    datas_.emplace_back(&resource);
}

void BattleResourceContainer::Reserve(int32_t size, bool useLOD) {
    // With 3 parked and a size of 5, two are made. A failed creation or a lost parent ends the
    // loop, which would otherwise run forever.
    while (Count() < size && parent_ && adopt(creator_->Create(path_, parent_), useLOD)) {
    }
}

// The shared pointer is taken by value, so the container lives on while the routine waits.
Routine BattleResourceContainer::ReserveAsync(std::shared_ptr<BattleResourceContainer> container,
                                              int32_t size, bool useLOD) {
    for (int32_t missing = size - container->Count(); missing > 0; --missing) {
        // OfferCreator may replace the creator during the wait; this copy keeps the one at work
        // alive.
        const auto creator = container->creator_;
        SceneObject* const made = co_await creator->CreateAsync(container->path_, container->parent_);
        if (!container->adopt(made, useLOD)) co_return;
    }
}

// --- Lending ---

SceneObject* BattleResourceContainer::GetAvailableInstance(bool useLOD) {
    lastGetTime_ = FrameLoop::time();
    while (!datas_.empty() && !datas_.back()) datas_.pop_back(); // it went with its scene
    if (datas_.empty()) Reserve(1, useLOD);
    if (datas_.empty()) return nullptr;
    SceneObject* const found = datas_.back();
    datas_.pop_back();
    BattleResource& resource = *found->get<BattleResource>();
    resource.RestoreInitialState();
    // The number changes at loan and at return, so one noted during a loan no longer fits
    // afterwards.
    ++resource.useNumber;
    return found;
}

void BattleResourceContainer::PoolResource(SceneObject& resource) {
    // Read at the first return only; later changes of the setting have no effect.
    static const int32_t maxReserveSize = MemoryPerformanceSettings::Instance().MaxBattleResoucePoolSize;
    ++resource.get<BattleResource>()->useNumber;
    if (Count() > maxReserveSize) return resource.destroy();
    park(resource);
}

// --- Level of detail ---

int32_t BattleResourceContainer::GetNameLOD(std::string_view name) {
    // "#2smoke" gives 2, while "smoke" and a lone "#" give 0.
    return name.size() > 1 && name[0] == '#' ? name[1] - '0' : 0;
}

// How many particles the effect's author wanted: only the first look at them tells.
static int32_t GetSourceMax(const Particles& particles, const SceneObject& object) {
    static std::unordered_map<std::string, int32_t> maxParticles;
    // SetEffectLOD overwrites maxCount, so reading it anew would divide twice: 100 would become
    // 25, then 6.
    return maxParticles.try_emplace(object.name + particles.object()->name, particles.maxCount).first->second;
}

void BattleResourceContainer::SetEffectLOD(SceneObject* object) {
    // Divisors for the levels 0 to 3, so EffectLOD must stay in that range: 100 particles become
    // 25, 25, 50 or 100.
    static constexpr std::array particleRate{4, 4, 2, 1};
    if (!object) return;
    const int32_t level = BattleResourcePool::EffectLOD;
    for (Particles* const each : object->allInTree<Particles>(true)) {
        SceneObject* const part = each->object();
        // The root is left out, because its active state tells whether the object is in use. A
        // part "#2smoke" shows from level 2 on.
        if (part != object) part->setActive(GetNameLOD(part->name) <= level);
        each->maxCount =
            std::max(GetSourceMax(*each, *object) / particleRate[static_cast<std::size_t>(level)], 1);
        if (!object->active()) each->stop(); // what somebody sees goes on
    }
}
void BattleResourceContainer::SetEffectLOD() const {
    for (SceneObject* const each : datas_) SetEffectLOD(each);
}

} // namespace game
