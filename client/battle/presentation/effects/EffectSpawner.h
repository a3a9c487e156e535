#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/battle/presentation/effects/EffectData.h"
#include "client/battle/presentation/effects/IEffectHolder.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "core/generic/Enum.h"
#include "engine/scene/Particles.h"

namespace game {

// How many effects there are in the whole game.
namespace EffectCounter {

inline int32_t maxTotalCount = 50, maxLowPriorityCount = 20;
inline int32_t curEffectCount = 0;

inline void SetMaxEffectCount(int32_t total, int32_t lowPriority) {
    maxTotalCount = total;
    maxLowPriorityCount = lowPriority;
}
// Whether there is room for one more. Those of the player's own character need it only where their data say
// that they matter least. The data may be none.
bool IsAvailable(bool isMy, const EffectData* effectData);

} // namespace EffectCounter

// Plays the effects of one holder. Each has a number by which it can be stopped.
class EffectSpawner {
public:
    // On, only effects of the player's own character and of bosses come.
    inline static bool LowMemory = false;

    GAME_NESTED_ENUM(Stop, Stop, // no more particles come, and those that are there end
                     Immeidiate) // it is gone at once

    // Effects of the player's own character and of bosses come however many others there are.
    EffectSpawner(bool myChr, bool boss) : mine_(myChr || boss) {}
    ~EffectSpawner() { destroyAll(Stop::Immeidiate); }

    // Whether the player does not want to see it, or there are too many. Without data it is one like most.
    static bool effectSkip(uint64_t starterId, bool isMy, const EffectData* effectData);
    // -1 when it does not play: it is unknown or skipped, or the target is hidden. The target may be none.
    int32_t Play(IEffectHolder& holder, IEffectTarget* target, uint64_t starterId, const EffectId& effId);
    // The same with a holder that goes when the effect has ended.
    template <class Holder>
    int32_t Play(std::shared_ptr<Holder> holder, IEffectTarget* target, const EffectId& effId) {
        const int32_t id = Play(*holder, target, holder->starterId(), effId);
        if (id >= 0) elements_.back().ownHolder = std::move(holder);
        return id;
    }
    // All effects of a path: their numbers.
    std::vector<int32_t> PlayAll(IEffectHolder& holder, IEffectTarget* target, uint64_t starterId,
                                 const EffectPath& effPath);
    void update(); // once a frame
    void destroy(int32_t id, Stop stop);
    void destroyAll(Stop stop);
    SceneObject* getEffObj(int32_t id) const; // none for one that is to come or has ended
    void setLayer(int32_t layer) const;       // of those that are there

private:
    struct Element {
        int32_t id = 0;
        const EffectData* effectData = nullptr;
        Ref<IEffectHolder> holder;
        std::shared_ptr<Object> ownHolder; // or null
        float spawnDelay = 0, lifeTime = 0;
        bool spawned = false;
        Pooled effObj;
        Ref<Particles> particles;
    };
    static void spawn(Element& element);
    static bool step(Element& element, float deltaTime); // false: it is over
    static void release(Element& element);

    const bool mine_;
    int32_t idSeed_ = 0;
    std::vector<Element> elements_;
};

} // namespace game
