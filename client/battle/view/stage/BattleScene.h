#pragma once

#include "client/app/loading/UnifiedSceneBase.h"
#include "client/field/maps/MinimapListStore.h"

namespace game {

class BattleController;
class BattleStage;

// Prepares a battle behind the loading screen, and begins it. It stays when scenes change, until it is
// destroyed.
class BattleScene : public UnifiedSceneBase {
public:
    static BattleScene* instance();
    inline static Ref<BattleStage> battleStage; // that the selector has chosen
    Ref<BattleController> battleController;
    MinimapListStore minimapStore_Entity; // who and what is in the battle

    int64_t elapsedTicks() const; // of the battle
    // Before another scene or stage is loaded. Rebooting: the next field is on the same map, which stays.
    void destroy(bool rebooting);

    SceneType sceneType() const override { return SceneType::Battle; }
    Routine onPreLoad(std::function<void()> postloadCallback) override;
    void onPostLoad() override;
    COMPONENT

private:
    inline static Ref<BattleScene> instance_;
};

} // namespace game
