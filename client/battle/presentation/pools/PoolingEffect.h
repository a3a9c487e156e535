#pragma once

#include <vector>

#include "engine/objects/Component.h"

namespace game {

// On an effect that goes back to the pool by itself.
class PoolingEffect : public Component {
public:
    float lifeTime = 2; // seconds; 0 or less: somebody ends it

    void startEffect(); // whenever the pool lends it
    void stopEffect();
    void setTimeScale(float scale);
    static void changeTimeScale(float timeScale); // of all that there are

    void onCreate() override { PoolingEffects.emplace_back(this); }
    void onDestroy() override { std::erase(PoolingEffects, this); }
    COMPONENT

private:
    Routine complete();

    float timeScale_ = 1;
    inline static std::vector<Ref<PoolingEffect>> PoolingEffects;
};

} // namespace game
