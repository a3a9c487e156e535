#pragma once

#include <functional>

namespace game {

// For messages and questions that come by themselves, as invitations do: they never take the place of another
// one, whose Yes the player may be about to tap, nor go with a loading screen. It asks at once, or when those
// have gone.
//
//     askWhenFree([=] { MessageWindow::ShowYesNo("competition.invite", answered, {name}); });
void askWhenFree(std::function<void()> ask);

// Whether the player can be asked something that concerns him, whichever character he plays: `co_await
// until(isFreeToAsk)`.
bool isFreeToAsk();

} // namespace game
