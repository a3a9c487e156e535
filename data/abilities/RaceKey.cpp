/*
 * Joins a race and a number into one dotted text key and splits such a key again.
 */
#include "data/abilities/RaceKey.h"

#include "core/text/Format.h"
#include "core/text/TextUtil.h"

namespace game {

std::string makeRaceKey(const RaceType& race, int32_t number) {
    return format("{0}.{1}", race, number);
}

std::pair<RaceType, int32_t> splitRaceKey(std::string_view key) {
    const std::vector<std::string_view> parts = split(key, '.');
    // "Knight" has only one part, so an empty text goes to the parser as its number.
    return {RaceType(std::string(parts[0])), parse<int32_t>(parts.size() > 1 ? parts[1] : "")};
}

} // namespace game
