/*
 * Keeps the last ten lines of a character, each with those it reached, to quote later what one
 * listener has heard. add has to come before reach, which notes its listeners on the newest line.
 */
#include "server/subjects/operators/LastWords.h"

#include <algorithm>
#include <utility>

#include "server/Player.h"

namespace game {

void LastWords::add(std::string line) {
    constexpr std::size_t most = 10;
    lines_.push_back({std::move(line)});
    if (lines_.size() > most) lines_.pop_front();
}

void LastWords::reach(const std::vector<Player*>& listeners) {
    constexpr std::size_t many = 100; // whom it does not note one by one
    if (lines_.empty()) return;
    Line& line = lines_.back();
    // Once set it stays for this line, and heardBy then quotes it for whatever character is asked
    // about.
    line.isForAll |= listeners.size() > many;
    if (line.isForAll) return;
    for (const Player* const each : listeners) line.listeners.push_back(each->team->Id());
}

std::string LastWords::heardBy(uint64_t teamId) const {
    std::string heard;
    for (const Line& line : lines_) {
        const bool hasHeard = line.isForAll || std::ranges::count(line.listeners, teamId) > 0;
        if (hasHeard && !line.text.empty()) heard += " \"" + line.text + "\"";
    }
    return heard;
}

} // namespace game
