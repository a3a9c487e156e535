#pragma once

#include <functional>

#include "client/app/loading/UnifiedSceneBase.h"

namespace game {

// One in each scene of the client: it starts and ends the scene's controller, and tells it when the player
// leaves the program and comes back.
class UnifiedSceneManager : public Component {
public:
    Ref<UnifiedSceneBase> scene; // where none is set, the first one below this object
    // Whoever stands below the way between scenes asks for one. Battle is the field where the character is.
    static Event<SceneType> wanted;
    // From whoever changes the scene to the next one, which takes it.
    inline static std::function<void()> postLoadCallback;

    // Covers the screen on the way between scenes: what is made meanwhile goes with the old one.
    inline static Ref<SceneObject> curtain;
    static bool isOnTheWay();

    // The manager of the present scene, or none.
    static UnifiedSceneManager* instance();

    bool loadingCompleted() const { return scene && scene->sceneLoaded(); }
    // Tells the controller which scene comes after it.
    void MoveTo(SceneType nextSceneType) {
        if (scene) scene->onLeave(nextSceneType);
    }

    void onStart() override;
    COMPONENT
};

} // namespace game
