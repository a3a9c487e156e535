/*
 * Repeats a request after a lost connection: the routine runs on the component that asked and
 * calls back once the session has another TeamInfo.
 */
#include "client/ui/windows/AskAgain.h"

#include <utility>

#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "engine/objects/SceneObject.h"

namespace game {

// He comes back as a new character.
static Routine askOnReturn(std::function<void()> ask) {
    // The old pointer is kept from the start of the wait; none at all does not end it.
    co_await until([lost = Session::getTeamInfo()] {
        const TeamInfo* const now = Session::getTeamInfo();
        return now && now != lost;
    });
    ask();
}

bool askAgainWhenBack(Component* who, std::function<void()> ask) {
    const GameClient* const client = GameClient::Instance;
    if (!client || client->IsConnected(false) || !who->object()->active()) return false;
    who->start(askOnReturn(std::move(ask)));
    return true;
}

} // namespace game
