#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>

#include "core/generic/Enum.h"
#include "core/text/Format.h"

// A log for developers beside the client's own. Both switches are off until somebody turns them on.
namespace game::Debugger {

namespace Configure {
inline bool ENABLED = false;  // the log
inline bool FILE_LOG = false; // its file
const std::string& NAME();    // the program's, with which every line begins
} // namespace Configure

GAME_ENUM(LogLevel, Void, Debug, Warning, Error)

class LogWriter {
public:
    // The lowest level that is written; at first only errors.
    static void SetLogLevel(LogLevel level) { level_ = level; }
    static bool CheckLogLevel(LogLevel level) { return level >= level_; }

    // A message, a function that gives one and is called only when it is written, or a format with its
    // arguments.
    template <class... What>
    static void Void(const What&... what) {
        write(LogLevel::Void, "[VOID]", what...);
    }
    template <class... What>
    static void Debug(const What&... what) {
        write(LogLevel::Debug, "[DEBUG]", what...);
    }
    template <class... What>
    static void Warning(const What&... what) {
        write(LogLevel::Warning, "[WARNING]", what...);
    }
    template <class... What>
    static void Error(const What&... what) {
        write(LogLevel::Error, "[ERROR]", what...);
    }
    // For debugging, with the caller's name before the text.
    template <class... What>
    static void Function(const FormatArg& caller, const What&... what) {
        Debug([&] { return toText(caller) + "." + textOf(what...); });
    }

    static std::string GetPrefixAppFormat(std::string_view typeName);
    static std::string GetPrefixAppMsgFormat(std::string_view typeName, const FormatArg& message) {
        return GetPrefixAppFormat(typeName) + toText(message);
    }

    static void RunOnDebug(const std::function<void()>& onRun) {
        if (Configure::ENABLED) onRun();
    }
    // Does nothing in programs for players.
    static void RunOnEditor(const std::function<void()>& /*onRun*/) {}
    template <class... What>
    static void Assert(bool /*condition*/, const What&... /*what*/) {}
    static void Break() {}

    // Writes the message into the file, after the time.
    static void File(std::string_view message);
    template <class... Args>
    requires(sizeof...(Args) > 0) static void File(std::string_view format, const Args&... args) {
        if (Configure::FILE_LOG) writeFile(ToTimeStamp() + game::format(format, args...));
    }
    static double GetTimeStamp(); // seconds since the program began
    static std::string ToTimeStamp();

private:
    template <class First, class... Args>
    static std::string textOf(const First& first, const Args&... args) {
        if constexpr (sizeof...(Args) > 0) {
            return format(first, args...);
        } else if constexpr (std::is_invocable_v<const First&>) {
            return toText(first());
        } else {
            return toText(first);
        }
    }
    template <class... What>
    static void write(LogLevel level, std::string_view tag, const What&... what) {
        if (CheckLogLevel(level) && Configure::ENABLED)
            print(level, GetPrefixAppMsgFormat(tag, textOf(what...)));
    }
    static void print(LogLevel level, const std::string& line);
    static void writeFile(const std::string& line);

    inline static LogLevel level_ = LogLevel::Error;
};

} // namespace game::Debugger
