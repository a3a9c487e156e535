#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "data/events/HotTimes.h"
#include "data/items/ItemType.h"

namespace game {

class CraftData;
class CraftMaterial;
class MersenneTwister;
class RewardInfo;
class TeamInfo;

// Making things by a recipe, several times at once. Each time takes the price and the materials, whether it
// succeeds or not.
class Crafting {
public:
    static constexpr int32_t mostAtOnce = 10000;
    static constexpr int32_t mostEquipsAtOnce = 20;

    const CraftData& recipe;
    int32_t count = 1;
    HotTimes hotTimes = {}; // at which better things come out

    // What the materials of a list come to for so many times. One that it names twice is needed twice.
    using Needed = std::map<ItemType, int64_t>;
    static Needed needed(const std::vector<CraftMaterial>& materials, int64_t times = 1);
    static bool has(const TeamInfo& team, const Needed& needed);

    // How often the character can follow the recipe with what its bag has. 0 for one without materials.
    static int32_t possibleCount(const TeamInfo& team, const CraftData& recipe,
                                 int32_t mostEquips = mostEquipsAtOnce);
    static bool isSkilled(const TeamInfo& team, const CraftData& recipe); // events ask for no skill
    int64_t price() const;                                                // of the recipe's priceType
    bool hasRoom(const TeamInfo& team) const;

    // The server's part: draws how it goes. With callsGroup each success makes something of the group that
    // the recipe may call on, as far as it has one; else that happens by its chance.
    struct Made {
        std::unique_ptr<RewardInfo> reward; // never null
        int32_t succeeded = 0;
    };
    Made draw(MersenneTwister& random, const TeamInfo& team, bool callsGroup) const;

private:
    void addOne(RewardInfo& reward, MersenneTwister& random, const TeamInfo& team, bool callsGroup) const;
};

} // namespace game
