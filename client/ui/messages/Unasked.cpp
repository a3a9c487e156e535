#include "client/ui/messages/Unasked.h"

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/net/session/Session.h"
#include "client/ui/messages/PopupWindow.h"
#include "engine/objects/Scenes.h"

namespace game {

bool isFreeToAsk() {
    return !Scenes::find<PopupWindow>() && !UnifiedSceneManager::isOnTheWay();
}

// Waits until the player can be asked. Dropped if he plays another character by then.
static Routine waitAndAsk(std::function<void()> ask) {
    const uint64_t whose = Session::teamId();
    const auto isHis = [whose] { return Session::teamId() == whose; };
    co_await until([isHis] { return isFreeToAsk() || !isHis(); });
    if (isHis()) ask();
}

static Component& waitingRoom() {
    static Ref<Component> room;
    if (!room) {
        room = SceneObject::create("unasked")->add<Component>();
        room->object()->keepAcrossScenes();
    }
    return *room;
}

void askWhenFree(std::function<void()> ask) {
    if (isFreeToAsk()) {
        ask();
    } else {
        waitingRoom().start(waitAndAsk(std::move(ask)));
    }
}

} // namespace game
