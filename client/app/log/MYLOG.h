#pragma once

#include <string>
#include <string_view>

#include "core/log/Logger.h"
#include "core/text/Format.h"

namespace game {

// The client's progress, for developers: lines under titles that can be switched off one by one, for good.
// Each ends with the milliseconds since the one before: "[BattleController] reserve start  #12.5". Main
// thread.
//
//     MYLOG::Log("BattleController", "{0} monsters", count);
//
// A title contains neither a comma nor a colon. A text without arguments stands as it is.
class MYLOG {
public:
    static void Log(const FormatArg& obj) { write(Logger::levelInfo, "UNDEFINED", "", toText(obj)); }
    template <class... Args>
    static void Log(std::string_view title, const FormatArg& text, const Args&... args) {
        write(Logger::levelInfo, title, title, textOf(text, args...));
    }
    template <class... Args>
    static void Warning(std::string_view title, const FormatArg& text, const Args&... args) {
        write(Logger::levelWarning, title, title, textOf(text, args...));
    }
    template <class... Args>
    static void Error(std::string_view title, const FormatArg& text, const Args&... args) {
        write(Logger::levelError, title, title, textOf(text, args...));
    }
    // Logs the first error of a title alone: it switches the title off.
    template <class... Args>
    static void ErrorOnce(std::string_view title, const FormatArg& text, const Args&... args) {
        Error(title, text, args...);
        switchOff(title);
    }

    static void SetLogEnabled(bool val); // all titles
    inline static bool showElapsTime = true;

    // Whether the title is on. A new one is, and is saved.
    static bool Check(std::string_view title);
    // What was saved, in place of what is known; the first use does it.
    static void Load();

private:
    template <class... Args>
    static std::string textOf(const FormatArg& text, const Args&... args) {
        if constexpr (sizeof...(Args) > 0) return format(toText(text), args...);
        return toText(text);
    }
    static void write(int32_t level, std::string_view title, std::string_view shown, const std::string& text);
    static std::string GetOptionString(std::string_view title, const std::string& text);
    static double GetElapsTimeMM();
    static void switchOff(std::string_view title);
    static void Save();
};

} // namespace game
