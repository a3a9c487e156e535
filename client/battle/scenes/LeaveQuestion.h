#pragma once

#include <functional>
#include <string>

namespace game {

// Asks whether to leave the battle, by a text of "messagewindow". The question goes when the battle is over:
// nobody shall miss its result by a Yes that was meant for the fight.
class LeaveQuestion {
public:
    static void ask(const std::string& text, std::function<void()> onYes);
    static void close(); // without an answer
};

} // namespace game
