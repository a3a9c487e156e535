/*
 * Writes titled progress lines to the Logger if both the general switch and the title's own are
 * on. The switches live in one state that the first use loads from what was saved; Check looks a
 * title up there, and adds and saves one it has not met. GetOptionString then builds the line and,
 * if wanted, appends the time since the last.
 */
#include "client/app/log/MYLOG.h"

#include <chrono>
#include <optional>

#include "client/app/storage/ClientSaveData.h"
#include "core/containers/Dictionary.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "engine/device/Preferences.h"

namespace game {

namespace {

constexpr auto titlesKey = "MyLogTitles";

struct State {
    bool enabled = true;
    Dictionary<std::string, bool> isOff; // by title
};
std::optional<State> state; // none before the first use

State& load() {
    if (!state) MYLOG::Load();
    return *state;
}

} // namespace

// --- Switches ---

// "BattleController:0,Move:1": 1 is off, and what cannot be read is on.
void MYLOG::Load() {
    state = State{ClientSaveData::LogEnabled.get(), {}};
    const std::string saved = Preferences::text(titlesKey);
    for (const std::string_view each : split(saved, ',')) {
        const auto parts = split(each, ':');
        if (parts.size() < 2) continue;
        int32_t isOff = 0;
        tryParse(parts[1], isOff);
        state->isOff[std::string(parts[0])] = isOff == 1;
    }
}

void MYLOG::Save() {
    std::string text;
    for (const auto& [title, isOff] : state->isOff) {
        if (!text.empty()) text += ',';
        text += title + (isOff ? ":1" : ":0");
    }
    Preferences::set(titlesKey, text);
}

void MYLOG::SetLogEnabled(bool val) {
    load().enabled = val;
    ClientSaveData::LogEnabled.set(val);
}

bool MYLOG::Check(std::string_view title) {
    State& state = load();
    // Comes before the lookup, so titles first met while the log is off are not added.
    if (!state.enabled) return false;
    if (const bool* isOff = state.isOff.find(title)) return !*isOff;
    state.isOff.add(std::string(title), false);
    Save();
    return true;
}

void MYLOG::switchOff(std::string_view title) {
    load().isOff[std::string(title)] = true;
}

// --- Lines ---

void MYLOG::write(int32_t level, std::string_view title, std::string_view shown, const std::string& text) {
    // The two names differ for Log with one argument: it is switched as "UNDEFINED" and shown as
    // "[] text".
    if (Check(title)) Logger::printLine(GetOptionString(shown, text), level);
}

std::string MYLOG::GetOptionString(std::string_view title, const std::string& text) {
    const std::string line = "[" + std::string(title) + "] " + text;
    return showElapsTime ? line + "  #" + toText(GetElapsTimeMM()) : line;
}

double MYLOG::GetElapsTimeMM() {
    using Clock = std::chrono::steady_clock;
    static Clock::time_point lasttimes = Clock::now(); // the first line shows 0
    static bool first = true;
    const Clock::time_point now = std::exchange(first, false) ? lasttimes : Clock::now();
    // The inner exchange stores now and returns the earlier time: after a line at 100 ms, one at
    // 112.5 shows 12.5. A line written without the time leaves lasttimes alone.
    return std::chrono::duration<double, std::milli>(now - std::exchange(lasttimes, now)).count();
}

} // namespace game
