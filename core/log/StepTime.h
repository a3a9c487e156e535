#pragma once

#include <chrono>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/containers/Maybe.h"

namespace game {

// Named timers for developers: how long each step of a procedure takes. Use them from one thread.
class StepTime {
public:
    using Time = std::chrono::system_clock::time_point;

    struct Data {
        std::string step;
        Time startTime; // when the step was reached
    };

    // A timer that runs already goes on, with its steps.
    static void start(std::string_view name);

    // Notes a step if the timer runs.
    static void check(std::string_view name, std::string_view step);

    // Stops the timer and gives its steps, absent when it did not run.
    static List<Data> end(std::string_view name, bool logToLogger);

    // One line for each step with the milliseconds up to the next one. The last line, up to the end, names
    // the step by its time.
    static std::string makeTableString(std::string_view name, const std::vector<Data>& steps, Time endTime);

private:
    static Dictionary<std::string, std::vector<Data>> steptimeTable; // the timers that run
};

} // namespace game
