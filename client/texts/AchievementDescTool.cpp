/*
 * Builds the line that names an achievement's goal. getTargetString takes the general name from
 * the key that keyOf chooses, and adds the monster or item in brackets where the task names one.
 */
#include "client/texts/AchievementDescTool.h"

#include "client/texts/ItemDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/quests/AchievementTaskType.h"

namespace game {

std::string AchievementDescTool::keyOf(AchievementTaskType checkType) {
    // These four tasks have keys that differ from their enumerators' text; the others use toText,
    // so renaming such an enumerator also changes the key that is looked up.
    switch (checkType) {
        case AchievementTaskType::CollectionCostumeObtain:
            return "collectioncostume";
        case AchievementTaskType::CollectionPetObtain:
            return "collectionpet";
        case AchievementTaskType::CollectionVehicleObtain:
            return "collectionvehicle";
        case AchievementTaskType::CollectionAnyObtain:
            return "collectionany";
        default:
            return toText(checkType);
    }
}

std::string AchievementDescTool::getTargetString(AchievementTaskType checkType, std::string_view subTarget) {
    std::string detail;
    if (subTarget.empty()) {
        // any will do
    } else if (checkType == AchievementTaskType::KillMonster) {
        detail = MonsterDescTool::BuildName(subTarget);
    } else if (checkType == AchievementTaskType::ItemGet) {
        detail = ItemDescTool::BuildName(subTarget);
    }
    // A subTarget of another task type leaves detail empty, and the general name then stands
    // alone.
    const std::string name = textOf("achievementtargetname", keyOf(checkType));
    return detail.empty() ? name : format("{0}({1})", name, detail);
}

} // namespace game
