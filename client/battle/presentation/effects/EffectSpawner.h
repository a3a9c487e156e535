#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/battle/presentation/effects/EffectAutoDestroy.h"
#include "client/battle/presentation/effects/EffectCounter.h"
#include "client/battle/presentation/effects/EffectPartner.h"
#include "client/battle/presentation/effects/EffectTable.h"
#include "client/battle/presentation/effects/IEffectHolder.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "core/generic/Enum.h"
#include "engine/scene/Particles.h"

namespace game {

// Plays the effects of one holder. Each has a number by which it can be stopped.
class EffectSpawner {
public:
    using Holder = EffectPartner<IEffectHolder>;
    using Target = EffectPartner<IEffectTarget>;

    static constexpr float MAX_POSTDESTROYTIME = 3; // seconds for which the rest of a stopped one may stay

    // --- What players get to see ---

    inline static bool disableEffect = false; // for developers: none come

    // Whether an effect is left out, because the player does not want to see it or there are too many.
    // Without data it counts as an ordinary one. While memory is low, only effects of the player's own
    // character and of bosses are played.
    static bool effectSkip(uint64_t starterId, bool isMy, const EffectData* effectData);

    // --- Playing ---

    GAME_NESTED_ENUM(Stop, Stop, // it may go on for a while, as its data say
                     Immeidiate) // it is gone at once

    // Effects of the player's own character and of bosses come however many others there are.
    EffectSpawner(bool myChr, bool boss) : mine_(myChr || boss) {}
    ~EffectSpawner() { destroyAll(Stop::Immeidiate); }
    EffectSpawner(const EffectSpawner&) = delete;
    EffectSpawner& operator=(const EffectSpawner&) = delete;

    // Starts an effect and returns its number. -1 when it is unknown or left out, or its target is hidden.
    // Effects of a character that holds a flag are never left out. With an EffectId there must be a target.
    int32_t Play(Holder holder, Target target, uint64_t starterId, const EffectId& effId,
                 bool isFlagHolder = false);
    int32_t Play(Holder holder, Target target, uint64_t starterId, const EffectData* effectData,
                 bool isFlagHolder = false);
    // Starts all effects of a path and returns their numbers. It starts none if an ordinary effect would be
    // left out now.
    std::vector<int32_t> PlayAll(Holder holder, Target target, uint64_t starterId, const EffectPath& effPath);
    // The same, but decides for each effect by its own data whether it is left out.
    std::vector<int32_t> PlayEach(Holder holder, Target target, uint64_t starterId,
                                  const EffectPath& effPath);

    void update();                       // once a frame
    void destroy(int32_t id, Stop stop); // one that comes several times goes on with the later ones
    void destroyAll(Stop stop);

    // --- Those that are there ---

    // None for one that is to come or has ended, and for all whose data do not say shouldBeDestroyed.
    SceneObject* getEffObj(int32_t id) const;
    void setLayer(int32_t layer) const;
    void setTimeScale(float timeScale) const; // of those that keep their holder's pace
    void SetEffectLOD() const;

private:
    // One time that an effect comes.
    struct Element {
        int32_t id = 0;
        int32_t count = 0; // how often it came before
        const EffectData& effectData;
        Holder holder;
        Target target;
        bool myChr = false;
        float spawnDelay = 0, lifeTime = 0; // seconds that are left
        bool spawned = false, destroying = false;
        std::shared_ptr<EffectAutoDestroy> autoDestroy; // null, or watches for its end
        Pooled effObj;
        std::vector<Ref<Particles>> particles;

        float timeRate() const { return holder ? holder->GetTimeRate() : 1; }
    };

    void add(const Element& element);
    bool UpdateElement(Element& element, float deltaTime); // false: it is over
    static void spawn(Element& element);
    static void doSpawnObj(Element& element);
    static void furnish(Element& element, SceneObject& object, const IEffectHolder::SpawnArgs& args);
    static void playSounds(const Element& element);
    static void shakeCamera(const Element& element);
    static void end(Element& element, Stop stop);
    static void endLater(Element& element, float delay);

    const bool mine_;
    int32_t idSeed_ = 0;
    std::vector<std::shared_ptr<Element>> elements_; // what happens at a step may end them
};

} // namespace game
