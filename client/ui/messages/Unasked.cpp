#include "client/ui/messages/Unasked.h"

#include "client/ui/messages/PopupWindow.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "engine/objects/Scenes.h"

namespace game {

static bool isFree() {
    return !Scenes::find<PopupWindow>();
}

static Routine waitAndAsk(std::function<void()> ask) {
    co_await until(isFree);
    ask();
}

void askWhenFree(std::function<void()> ask) {
    isFree() ? ask() : void(GlobalRoutine::Get(waitAndAsk(std::move(ask))));
}

} // namespace game
