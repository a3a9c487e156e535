#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "client/battle/presentation/pools/IBattleResourceCreator.h"

namespace game {

// The free copies of one path. They are not active, and go with the container.
class BattleResourceContainer {
public:
    using Creator = std::shared_ptr<IBattleResourceCreator>;

    // Copies that outlive a stage wait below the parent, which is inactive, all others at the top of the
    // scene. Without a creator they are copied as they are.
    BattleResourceContainer(ResourcePath path, SceneObject& parent, Creator creator = nullptr);
    ~BattleResourceContainer();

    bool NeedClearOnBattleStageRelease = true;
    const ResourcePath& path() const { return path_; }
    int32_t Count() const { return static_cast<int32_t>(datas_.size()); }
    // Game time at which somebody last asked for one: 0 for never, and later than ever once it was cleared.
    double LastGetTime() const { return lastGetTime_; }
    // Uses this creator from now on, unless the container was given one before.
    void OfferCreator(Creator creator);

    // Lends an object as it was made, not active yet. Makes one when none is free; none when that fails.
    SceneObject* GetAvailableInstance(bool useLOD);
    // Takes an object back from its user. When the pool has as many as the device's settings allow, the
    // object is destroyed.
    void PoolResource(SceneObject& resource);
    // Makes copies until this many are free. With useLOD their effects are as rich as the player's graphics
    // allow.
    void Reserve(int32_t size, bool useLOD);
    static Routine ReserveAsync(std::shared_ptr<BattleResourceContainer> container, int32_t size,
                                bool useLOD);
    void Clear();

    // --- How rich effects are: BattleResourcePool::EffectLOD, from 0 to 3 ---

    void SetEffectLOD() const;
    // Shows the particles that belong to the present level, and halves or quarters their number below the
    // highest one. Those of a parked copy stop.
    static void SetEffectLOD(SceneObject* object);
    // From which level on an object of that name is shown: 2 for "#2Spark", 0 for one without a mark.
    static int32_t GetNameLOD(std::string_view name);

private:
    bool adopt(SceneObject* made, bool useLOD); // false for none
    void park(SceneObject& resource);

    const ResourcePath path_;
    const Ref<SceneObject> parent_;
    Creator creator_;
    bool hasOwnCreator_;
    double lastGetTime_ = 0;
    std::vector<Ref<SceneObject>> datas_; // the last one is the first to go
};

} // namespace game
