#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "state/TeamInfo.h"
#include "tools/Battle/Achievements.h"
#include "tools/Battle/QuestLog.h"

namespace game {

// The sample game from its beginning to its end: a new character gets ready in the village and fights its way
// through some fields, with an ally who draws the monsters away from it. The same seed gives the same story.
class Adventure {
public:
    Adventure(const RaceType& race, int32_t seed, Say say);

    // True when all monsters of these fields are dead.
    bool play(const std::vector<std::string>& fields);

private:
    // --- In the village ---
    void openCalendar();
    void buyPotions();
    void getReady(); // its equipment, pet and vehicle

    // --- On the way ---
    bool fight(std::string_view fieldId);
    void completeCollections();
    void completeStones();

    const int32_t seed_;
    const Say say_;
    TeamInfo hero_;
    TeamInfo ally_;
    QuestLog quests_;
    Achievements achievements_;
};

} // namespace game
