#include "client/ui/windows/Ask.h"

#include "client/net/session/Session.h"
#include "client/ui/lock/CustomRaycaster.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"

namespace game {

void internal::tellToWait() {
    if (!CustomRaycaster::IsLocked()) Toast::ShowMsg(hint("waitsforanswer"));
}

internal::Waiting internal::waitAnew(std::vector<std::weak_ptr<Ref<Component>>>& all, Component* who) {
    std::erase_if(all, [who](const auto& each) {
        const Waiting earlier = each.lock();
        if (earlier && *earlier == who) *earlier = nullptr;
        return !earlier || !*earlier;
    });
    const auto waiting = std::make_shared<Ref<Component>>(who);
    all.push_back(waiting);
    return waiting;
}

// Asks again once the player is back after a lost connection. His character is a new object then.
static Routine askOnReturn(internal::Waiting waiting, std::function<void()> ask) {
    co_await until([lost = Session::getTeamInfo()] {
        const TeamInfo* const now = Session::getTeamInfo();
        return now && now != lost;
    });
    if (*waiting) ask();
}

bool internal::asksWhenBack(const Waiting& waiting, std::function<void()> ask) {
    const GameClient* const client = GameClient::Instance;
    Component* const who = *waiting;
    if (!who || !client || client->IsConnected(false) || !Session::getTeamInfo()) return false;
    who->startForLife(askOnReturn(waiting, std::move(ask)));
    return true;
}

} // namespace game
