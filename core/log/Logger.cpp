/*
 * Turns log calls into lines and hands each to the outputs whose level it reaches. Prefix and
 * outputs form one setup behind a shared pointer: a change copies it, alters the copy and swaps
 * the pointer under a lock, while a line works on the setup that it fetched. Outputs are called
 * after that lock is released. The console output joins the setup when a line finds no other.
 */
#include "core/log/Logger.h"

#include <cstdio>
#include <mutex>

#include "core/generic/Exception.h"

namespace game {

namespace {

// Replaced as a whole, so that a line in progress keeps the outputs it started with.
struct Setup {
    std::string prefix;
    Logger::Outputs outputs;
};

// Null until the first change: constants may log before main().
constinit std::shared_ptr<const Setup> setup;
constinit std::mutex setupLock;

template <class Change>
std::shared_ptr<const Setup> changeSetup(Change change) {
    // Held from the copy to the swap, so that two changes at once cannot start from the same setup
    // and lose one of them. The mutex is not recursive: a change must neither log nor alter the
    // setup, and that includes the match given to Remove().
    const std::lock_guard lock(setupLock);
    auto changed = setup ? std::make_shared<Setup>(*setup) : std::make_shared<Setup>();
    change(*changed);
    setup = changed;
    return changed;
}

std::shared_ptr<const Setup> currentSetup() {
    {
        const std::lock_guard lock(setupLock);
        if (setup && !setup->outputs.empty()) return setup;
    }
    // The lock is free again here, as changeSetup() takes it itself. Another thread may have added
    // an output in between, hence the second test for emptiness.
    return changeSetup([](Setup& changed) {
        if (changed.outputs.empty()) changed.outputs.push_back(std::make_shared<EngineConsoleOutput>());
    });
}

std::string causeText(const std::exception& e) {
    try {
        // Returns normally when the exception carries no cause, which leads to the empty text at
        // the end. A cause is described without following its own causes.
        std::rethrow_if_nested(e);
    } catch (const std::exception& cause) {
        return std::string("\nInnerException: ") + cause.what() + "\nStackTrace: " + stackTraceOf(cause) +
               "\n";
    } catch (...) {
        return "";
    }
    return "";
}

} // namespace

std::atomic<bool> Logger::Verbose = false;
std::atomic<bool> Logger::reportCrashlytics = false;
std::function<void(const std::exception&)> Logger::crashService;
std::atomic<bool> EngineConsoleOutput::showLog = true;

void Logger::Error(std::string_view msg, uint32_t sessionIdx) {
    printLine(msg, levelError, sessionIdx);
}

void Logger::Error(const LogInfo* logInfo, std::string_view msg, uint32_t sessionIdx) {
    Log(logInfo, msg, true, sessionIdx);
}

void Logger::Log(std::string_view msg, uint32_t sessionIdx) {
    printLine(msg, levelInfo, sessionIdx);
}

void Logger::Log(const LogInfo*, std::string_view msg, bool error, uint32_t sessionIdx) {
    printLine(msg, error ? levelError : levelInfo, sessionIdx);
}

void Logger::Info(std::string_view msg, uint32_t sessionIdx) {
    printLine(msg, levelInfo, sessionIdx);
}

void Logger::Warning(std::string_view msg, uint32_t sessionIdx) {
    printLine(msg, levelWarning, sessionIdx);
}

void Logger::Debug(std::string_view msg) {
    printLine(msg, levelDebug);
}

void Logger::Assert(std::string_view msg, bool val, uint32_t sessionIdx) {
    if (!val) printLine("Assertion Failed " + std::string(msg), levelError, sessionIdx);
}

void Logger::Exception(const std::exception& e, std::string_view msg, uint32_t sessionIdx) {
    std::string text = std::string("Exception: ") + e.what();
    if (!msg.empty()) text += "\nMsg: " + std::string(msg);
    text += "\nStackTrace: " + stackTraceOf(e) + "\n" + causeText(e);
    Error(text, sessionIdx);
    // Reported after the line is logged, and only with both the switch on and a service set.
    if (reportCrashlytics && crashService) crashService(e);
}

void Logger::Exception(const std::string& msg) {
    // Wrapped in an exception, so that a plain text takes the same path, with stack trace and
    // crash report.
    Exception(game::Exception(msg));
}

void Logger::printLine(std::string_view str, int32_t level, uint32_t sessionIdx) {
    // Holding the setup keeps its outputs alive through the loop, even if one is removed
    // meanwhile.
    const auto current = currentSetup();
    for (const auto& output : current->outputs) {
        // An output with level 1 gets warnings (1) and errors (2); with Verbose on, also 0 and -1.
        if (Verbose || output->level() <= level) output->printLine(current->prefix, str, level, sessionIdx);
    }
}

void Logger::Init(std::string pre, Outputs outputs) {
    // An empty list is allowed: the next line then brings the console output back.
    changeSetup([&](Setup& changed) { changed = {std::move(pre), std::move(outputs)}; });
}

void Logger::Add(std::shared_ptr<IOutput> output) {
    changeSetup([&](Setup& changed) { changed.outputs.push_back(std::move(output)); });
}

void Logger::Remove(const std::function<bool(const IOutput&)>& match) {
    changeSetup([&](Setup& changed) {
        std::erase_if(changed.outputs,
                      [&](const std::shared_ptr<IOutput>& output) { return match(*output); });
    });
}

void EngineConsoleOutput::printLine(std::string_view, std::string_view str, int32_t level, uint32_t) {
    if (level == Logger::levelInfo && !showLog) return;
    // Debug lines, which pass the level test only under Verbose, end here.
    if (level < Logger::levelInfo || level > Logger::levelError) return;
    std::FILE* const channel = level == Logger::levelInfo ? stdout : stderr;
    // The view need not end in a null character, so its length is passed as the precision.
    std::fprintf(channel, "%.*s\n", static_cast<int>(str.size()), str.data());
}

} // namespace game
