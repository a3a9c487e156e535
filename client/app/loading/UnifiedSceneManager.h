#pragma once

#include <functional>

#include "client/app/loading/UnifiedSceneBase.h"

namespace game {

// One in each scene of the client: it starts and ends the scene's controller, and tells it when the player
// leaves the program and comes back.
class UnifiedSceneManager : public Component {
public:
    Ref<UnifiedSceneBase> scene; // where none is set, the first one below this object
    // Raise it to go to another scene, from code that cannot include what loads scenes. Battle means the
    // field where the character is.
    static Event<SceneType> wanted;
    // What the next scene does when it can be used. Set it before the change of scenes.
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
