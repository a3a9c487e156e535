#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "state/HarvestCooltime.h"

namespace game {

// The gathering points that a character cannot use again yet, by field. Times are in USec. Whatever looks
// into a list takes out the points whose time is over.
class HarvestInfo {
public:
    using Cooltimes = std::vector<HarvestCooltime>;

    uint64_t teamId = 0; // the character
    std::map<std::string, Cooltimes, std::less<>> cooltimes;

    // Keeps the character from using that point for so many seconds from now.
    void AddCooltime(std::string_view fieldId, uint64_t npcUid, float cooltime);
    bool IsInCooltime(std::string_view fieldId, uint64_t npcUid);
    const Cooltimes* GetCooltimes(std::string_view fieldId); // null when there are none
    bool IsEmpty();

    // The same for the points of one field.
    static void AddCooltime(Cooltimes& list, uint64_t npcUid, float cooltime);
    static bool IsInCooltime(Cooltimes& list, uint64_t npcUid);
    static bool UpdateCooltimeList(Cooltimes& list, uint32_t now); // whether none is left
};

} // namespace game
