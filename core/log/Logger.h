#pragma once

#include <atomic>
#include <concepts>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/text/Format.h"

namespace game {

class LogInfo;

// The logging front of the whole system. Each line goes to every registered output whose level it reaches;
// with no output registered, to the console. Lines may be written from all threads; an output is called from
// the thread that logs.
class Logger {
public:
    enum Level : int32_t { levelDebug = -1, levelInfo = 0, levelWarning = 1, levelError = 2 };

    class IOutput {
    public:
        virtual ~IOutput() = default;
        // The lowest level that this output wants.
        virtual int32_t level() const = 0;
        virtual void printLine(std::string_view prefix, std::string_view str, int32_t level,
                               uint32_t sessionIdx) = 0;
    };
    using Outputs = std::vector<std::shared_ptr<IOutput>>;

    static void Error(std::string_view msg, uint32_t sessionIdx = 0);
    static void Error(const LogInfo* logInfo, std::string_view msg, uint32_t sessionIdx = 0);
    static void Log(std::string_view msg, uint32_t sessionIdx = 0);
    static void Log(const LogInfo* logInfo, std::string_view msg, bool error, uint32_t sessionIdx = 0);
    static void Info(std::string_view msg, uint32_t sessionIdx = 0);
    // Puts the argument in the place "{0}" of the text. A uint32_t alone is no argument, but a session.
    template <class Arg>
    requires(!std::same_as<Arg, uint32_t>) static void Info(std::string_view fmt, const Arg& arg,
                                                            uint32_t sessionIdx = 0) {
        printLine(format(fmt, arg), levelInfo, sessionIdx);
    }
    static void Warning(std::string_view msg, uint32_t sessionIdx = 0);
    static void Debug(std::string_view msg);

    // Logs an error when the value is false or null. Never stops the program.
    static void Assert(std::string_view msg, bool val, uint32_t sessionIdx = 0);

    // Logs the message, where it was thrown and its first cause, and reports it to the crash service.
    static void Exception(const std::exception& e, std::string_view msg = {}, uint32_t sessionIdx = 0);
    static void Exception(const std::string& msg);

    static void printLine(std::string_view str, int32_t level, uint32_t sessionIdx = 0);

    // Replaces the outputs. The prefix is handed to each of them with every line.
    static void Init(std::string pre, Outputs outputs);
    static void Add(std::shared_ptr<IOutput> output);
    static void Remove(const std::function<bool(const IOutput&)>& match);

    // While on, every output gets every line.
    static std::atomic<bool> Verbose;

    // Takes exceptions while reportCrashlytics is on. Set once, before logging starts.
    static std::function<void(const std::exception&)> crashService;
    static std::atomic<bool> reportCrashlytics;
};

// The default output: information to the standard output, warnings and errors to the error output.
class EngineConsoleOutput : public Logger::IOutput {
public:
    int32_t level() const override { return Logger::levelInfo; }
    void printLine(std::string_view prefix, std::string_view str, int32_t level,
                   uint32_t sessionIdx) override;

    // Turns the information lines off.
    static std::atomic<bool> showLog;
};

} // namespace game
