#pragma once

#include <functional>

namespace game {

// The machine may sleep while the program runs, as a closed laptop does. The frames' clock stands still then,
// and the game's goes by it: a new day would come as much later.
class MachineSleep {
public:
    // By how many seconds the machine has slept since it started.
    explicit MachineSleep(std::function<double()> slept = sinceStart);

    // Call it before each frame. What was slept passes in a frame of its own, in which nothing moves. `part`
    // comes before it when the sleep was long: it ends the line to a server that has slept, too, as the
    // player would have been playing all that time.
    void makeUp(const std::function<void()>& part);

private:
    static double sinceStart();

    const std::function<double()> slept_;
    double madeUp_;
};

} // namespace game
