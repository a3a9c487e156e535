#pragma once

#include <functional>
#include <limits>

namespace game {

// For messages and questions that come by themselves, as invitations do: they never take the place of another
// one, whose Yes the player may be about to tap, nor go with a loading screen, nor cover the controls of who
// fights. It asks at once, or when all that is over.
//
//     askWhenFree([=] { MessageWindow::ShowYesNo("competition.invite", answered, {name}); },
//     invitationLasts);
//
// Nobody is asked what has ended: `lasts` seconds after it has come.
void askWhenFree(std::function<void()> ask, float lasts = std::numeric_limits<float>::infinity());
constexpr float invitationLasts = 60; // at the server

// Whether the player can be asked something that concerns him, whichever character he plays: `co_await
// until(isFreeToAsk)`.
bool isFreeToAsk();

// The player has just answered something. Those that wait come a moment later: they stand in the same place,
// and would take his second tap for their answer.
void pauseQuestions();

} // namespace game
