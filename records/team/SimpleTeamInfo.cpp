/*
 * Builds the short view of a character from its row and worn items, and syncs it. Equipment is cut
 * down to two parallel lists, which have to stay the same length.
 */
#include "records/team/SimpleTeamInfo.h"

#include "data/items/ItemSlotTypeUtil.h"
#include "records/team/TeamTable.h"
#include "records/team/items/ItemSchema.h"
#include "sync/ISynchronizer.h"

namespace game {

std::shared_ptr<SimpleTeamInfo> SimpleTeamInfo::create(
    const TeamTable& team, const std::vector<std::shared_ptr<ItemSchema>>& items) {
    auto info = std::make_shared<SimpleTeamInfo>();
    info->teamId = team.Id;
    info->teamName = team.teamName;
    info->deletedTime = team.deletedTime;
    info->race = RaceType::create(team.raceType);
    info->level = team.level;
    // The creation time stands in for 0, so a reader of this field alone cannot tell that a
    // character never logged in.
    info->lastLoginTime = team.lastLoginTime != 0 ? team.lastLoginTime : team.created;
    info->lastSavedField = team.savedFieldId;
    info->tutorialState = team.tutorialState;

    std::vector<ItemType>& equips = info->equips.edit();
    std::vector<uint8_t>& strengthens = info->strengthens.edit();
    // Both lists grow in the same pass over what RemoveStatEquipment leaves, so index 2 in one and
    // in the other is the same item.
    for (const auto& item : ItemSlotTypeUtil::RemoveStatEquipment(items)) {
        equips.push_back(ItemType{item->type});
        strengthens.push_back(item->strengthen);
    }
    return info;
}

void SimpleTeamInfo::sync(ISynchronizer& s) {
    s.sync("teamId", teamId);
    s.sync("teamName", teamName);
    s.sync("deletedTime", deletedTime);
    s.sync("race", race);
    s.sync("level", level);
    s.sync("lastLoginTime", lastLoginTime);
    s.sync("lastSavedField", lastSavedField);
    s.syncenum("equips", equips);
    s.sync("strengthens", strengthens);
    s.sync("tutorialState", tutorialState);
}

} // namespace game
