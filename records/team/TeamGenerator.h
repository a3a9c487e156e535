#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "records/team/TeamTable.h"
#include "records/team/skills/SkillInfo.h"

namespace game {

class ItemSchema;
class MaterialSchema;
class QuestInfo;
class RaceType;
class ShortcutSchema;
enum class ItemType : int32_t;

// The first rows of a character, as its player has just created it. Storing them is up to the caller.
namespace TeamGenerator {

struct InitialTeam {
    TeamTable team;
    SkillInfo skillInfo;
    std::vector<std::shared_ptr<ItemSchema>> items; // worn
    std::vector<std::shared_ptr<MaterialSchema>> materials;
    std::vector<std::shared_ptr<QuestInfo>> quests; // none yet
    std::vector<std::shared_ptr<ShortcutSchema>> shortcuts;
};

// A level below 1 counts as 1.
InitialTeam generateInitialTeam(uint64_t teamId, std::string teamName, const RaceType& race, int32_t level);

// Adds costumes to the items of a new character, which wears them for so many days.
void generateInitialCostumes(uint64_t teamId, std::vector<std::shared_ptr<ItemSchema>>& items,
                             const std::vector<ItemType>& initialCostumes, int32_t initialCostumeDays);

} // namespace TeamGenerator

} // namespace game
