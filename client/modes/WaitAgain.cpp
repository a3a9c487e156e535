#include "client/modes/WaitAgain.h"

#include <utility>

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/field/loading/SceneLoader.h"
#include "client/net/GameClient.h"

namespace game {

static std::function<void()> awaited; // none once it is done

// A scene that is still loading may go, with the line or as the server leads the player elsewhere, and with
// it what it was to do. The next one does it.
[[maybe_unused]] static const int hearsOfScenes = SceneLoader::asked.add([](SceneType next) {
    if (next != SceneType::Battle) awaited = nullptr;
    if (awaited) UnifiedSceneManager::postLoadCallback = awaited;
});

void doWhenBack(std::function<void()> action) {
    awaited = [action = std::move(action)] {
        const GameClient* const client = GameClient::Instance;
        if (client && !client->IsConnected(false)) return; // this scene goes, and the next one does it
        awaited = nullptr;
        action();
    };
    UnifiedSceneManager::postLoadCallback = awaited;
}
bool isAnythingDoneWhenBack() {
    return awaited != nullptr;
}

} // namespace game
