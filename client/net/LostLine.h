#pragma once

#include <cstdint>

namespace game {

// Milliseconds after which no answer comes any more. A silent line is lost before: 40 seconds after the
// server's last word, or later if this program has stood still itself. Whoever gives up earlier asks again
// for what the server may yet do, and pays for both.
constexpr int32_t answerTimeout = 60'000;

// Whether the server has said nothing for some seconds, though it was pinged. It speaks again, or the line is
// lost soon.
bool isLineSilent();
// Whether the player has lost the line, or is about to: what he has asked for gets no answer any more.
bool isLineLost();

} // namespace game
