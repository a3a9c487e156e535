/*
 * Applies the outcome of collecting to a character: give removes what was handed in, completeStone
 * pays for a stone and records its level, and removeEnded clears what has run out. give and
 * completeStone do not ask whether the character has these things, so that has to be settled
 * before the call.
 */
#include "state/collections/Collecting.h"

#include <algorithm>

#include "data/collections/BrekStoneTable.h"
#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "state/TeamInfo.h"

namespace game {

void Collecting::give(TeamInfo& team, const CollectionData& data, int32_t matIdx,
                      const std::vector<uint64_t>& ids, int32_t matNum) {
    for (const uint64_t id : ids) {
        // The collection's source decides what the ids mean: pets, vehicles or else items of the
        // bag.
        switch (data.sourceType()) {
            case CollectionSourceType::Pet:
                team.removePet(id);
                break;
            case CollectionSourceType::Vehicle:
                team.removeVehicle(id);
                break;
            default:
                team.inventory.removeItem(id);
        }
    }
    const CollectionMaterial* const mat = data.getMaterial(matIdx);
    if (mat && matNum > 0) team.inventory.takeMaterial(static_cast<int32_t>(mat->getItemType()), matNum);
}

void Collecting::completeStone(TeamInfo& team, const BrekStoneData& stone, int32_t level, uint32_t endTime,
                               bool useGuard) {
    team.inventory.takeMaterial(static_cast<int32_t>(stone.materialType), 1);
    const ItemType keeper = Data::LoadedTable<GameParameters>().brekStoneGuardItemType;
    if (useGuard) team.inventory.takeMaterial(static_cast<int32_t>(keeper), 1);
    team.collection.AddCollected(stone.id, level, endTime);
}

uint32_t Collecting::removeEnded(CollectionInfo& collection, uint32_t now) {
    // Ids are gathered first, so that the map does not change while the loop walks it.
    std::vector<int32_t> ended;
    uint32_t next = 0;
    for (const auto& [id, endTime] : collection.collectedEndTimes) {
        if (endTime <= now) {
            ended.push_back(id);
        } else {
            // 0 means that none was found yet, so the first lasting end replaces it; min would
            // keep the 0. With now at 100 and ends 90, 100, 150 and 120, the first two go and 120
            // is returned.
            next = next == 0 ? endTime : std::min(next, endTime);
        }
    }
    for (const int32_t id : ended) collection.RemoveCollected(id);
    return next;
}

} // namespace game
