/*
 * Holds back questions that come by themselves until no popup, scene change or fight is in the
 * way. Each one waits in a routine of its own on an object that outlives scene changes, and is
 * dropped when its time or its player has passed.
 */
#include "client/ui/messages/Unasked.h"

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/net/session/Session.h"
#include "client/ui/messages/PopupWindow.h"
#include "client/ui/windows/IMainUI.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"

namespace game {

static double pauseUntil = 0; // FrameLoop::realTime

void pauseQuestions() {
    pauseUntil = FrameLoop::realTime() + 0.5;
}

bool isFreeToAsk() {
    return !Scenes::find<PopupWindow>() && !UnifiedSceneManager::isOnTheWay() &&
           !(IMainUI::instance && IMainUI::instance->isFighting());
}

// Waits until the player can be asked. Dropped if he plays another character by then, or when it has ended.
static Routine waitAndAsk(std::function<void()> ask, float lasts) {
    const uint64_t whose = Session::teamId();
    const double end = FrameLoop::realTime() + lasts;
    // One that comes at 100 and lasts 60 no longer counts from 160 on.
    const auto counts = [=] { return Session::teamId() == whose && FrameLoop::realTime() < end; };
    const auto isTime = [] { return FrameLoop::realTime() >= pauseUntil && isFreeToAsk(); };
    co_await until([=] { return isTime() || !counts(); });
    // The wait also ends for a question that has lapsed, hence the second test.
    if (counts()) ask();
}

static Component& waitingRoom() {
    static Ref<Component> room;
    // Made at the first wait, and again if the object has gone.
    if (!room) {
        room = SceneObject::create("unasked")->add<Component>();
        room->object()->keepAcrossScenes();
    }
    return *room;
}

void askWhenFree(std::function<void()> ask, float lasts) {
    if (isFreeToAsk()) {
        ask();
    } else {
        waitingRoom().start(waitAndAsk(std::move(ask), lasts));
    }
}

} // namespace game
