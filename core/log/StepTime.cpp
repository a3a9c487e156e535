/*
 * Stamps the steps of a named piece of work and reports how long each took, up to the next step or
 * the end. The order is start, check for each step, end; a check without a start is ignored. The
 * table is shared by all callers and has no lock, so calls must not overlap between threads.
 */
#include "core/log/StepTime.h"

#include <ctime>

#include "core/log/Logger.h"

namespace game {

namespace {

std::string localTimeText(StepTime::Time time) {
    const std::time_t seconds = std::chrono::system_clock::to_time_t(time);
    std::tm parts{};
    localtime_r(&seconds, &parts);
    char text[32];
    return {text, std::strftime(text, sizeof text, "%m/%d/%Y %H:%M:%S", &parts)};
}

} // namespace

Dictionary<std::string, std::vector<StepTime::Data>> StepTime::steptimeTable;

void StepTime::start(std::string_view name) {
    // A second start keeps the steps that are there already.
    if (!steptimeTable.contains(name)) steptimeTable.add(std::string(name), {});
}

void StepTime::check(std::string_view name, std::string_view step) {
    std::vector<Data>* steps = steptimeTable.find(name);
    if (steps) steps->push_back({std::string(step), std::chrono::system_clock::now()});
}

List<StepTime::Data> StepTime::end(std::string_view name, bool logToLogger) {
    // Taken first, so that the look-up and the logging do not count towards the last step.
    const Time endTime = std::chrono::system_clock::now();
    std::vector<Data>* found = steptimeTable.find(name);
    if (!found) return {};
    // Moved out before the entry is removed, since the pointer is invalid afterwards.
    const std::vector<Data> steps = std::move(*found);
    steptimeTable.remove(name);
    if (logToLogger) Logger::Log(makeTableString(name, steps, endTime));
    return steps;
}

std::string StepTime::makeTableString(std::string_view name, const std::vector<Data>& steps, Time endTime) {
    std::string table = format("[{0}]", name);
    for (std::size_t i = 0; i < steps.size(); ++i) {
        const bool last = i + 1 == steps.size();
        // With steps at 0 and 30 ms and the end at 100 ms, the times are 30 and 70.
        const Time until = last ? endTime : steps[i + 1].startTime;
        const auto taken = std::chrono::duration_cast<std::chrono::milliseconds>(until - steps[i].startTime);
        const std::string label = last ? localTimeText(steps[i].startTime) : steps[i].step;
        table += format("\n{0} : {1}", label, taken.count());
    }
    return table;
}

} // namespace game
