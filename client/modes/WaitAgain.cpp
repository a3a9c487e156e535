#include "client/modes/WaitAgain.h"

#include <utility>

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/field/loading/SceneLoader.h"
#include "client/net/GameClient.h"

namespace game {

static std::function<void()> awaited; // none once it is done

// The scene that was loading goes with the line, and with it what it was to do.
[[maybe_unused]] static const int hearsOfLostLines = GameClient::connectionLost.add([] {
    if (awaited) UnifiedSceneManager::postLoadCallback = awaited;
});
[[maybe_unused]] static const int hearsOfOtherScenes = SceneLoader::asked.add([](SceneType next) {
    if (next != SceneType::Battle) awaited = nullptr;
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
