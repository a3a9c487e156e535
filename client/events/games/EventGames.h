#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "client/ui/windows/Ask.h"
#include "state/events/EventDataHandlerBase.h"

namespace game {

// What the games of events share.
namespace EventGames {

// The player's numbers in a game.
EventDataSchema& rowOf(const EventDataHandlerBase& game);
// Whether the server refuses a request only because he is on his way to another field.
bool isOnHisWay(const ReqError& error);
Routine WaitForBattleState(std::function<void()> action);

// As game::ask. Whoever is on his way asks again when he has arrived; `refused` hears of all other errors.
template <class Message, class Then>
void ask(Component* who, const Message& request, Then then, std::function<void()> refused) {
    const auto failed = [=, who = Ref(who)](const ReqError& error) {
        if (!isOnHisWay(error)) return refused();
        who->start(WaitForBattleState([=] {
            if (who) EventGames::ask(who.get(), request, then, refused);
        }));
    };
    game::ask(who, request, std::move(then), failed);
}

} // namespace EventGames
} // namespace game
