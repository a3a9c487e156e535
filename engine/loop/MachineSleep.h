#pragma once

#include <functional>

namespace game {

// The machine may sleep while the program runs, as a closed laptop does. Steady clocks stand still then, and
// the game's goes by them: a new day would come as much later.
class MachineSleep {
public:
    // By how many seconds the machine has slept since it started.
    explicit MachineSleep(std::function<double()> slept = sinceStart);

    // How long the next frame is, of the seconds that have passed since the last one. Whatever takes longer
    // than any frame is the program standing still, as phones stop one that nobody sees. That counts as
    // sleep.
    float frameOf(double seconds);

    // Call it before each frame. What was slept passes in a frame of its own, in which nothing moves. Before
    // that it calls `woken` with its seconds.
    void makeUp(const std::function<void(double seconds)>& woken);

private:
    static double sinceStart();

    const std::function<double()> slept_;
    double madeUp_;
};

} // namespace game
