#pragma once

#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/values/RaceType.h"
#include "data/items/ItemType.h"
#include "sync/ISyncObject.h"

namespace game {

class ItemSchema;
class TeamTable;

// A character as the list of an account's characters shows it. Times are in USec.
class SimpleTeamInfo : public ISyncObjectNullable {
public:
    uint64_t teamId = 0;
    Text teamName;
    uint32_t deletedTime = 0; // 0 when it is not deleted
    RaceType race;
    int32_t level = 0;
    uint32_t lastLoginTime = 0; // when it was created, for one that never logged in
    Text lastSavedField;
    // What is seen of its equipment: item types and, in the same order, their strengthen levels.
    List<ItemType> equips;
    List<uint8_t> strengthens;
    int64_t tutorialState = 0;

    // From the items that it wears.
    static std::shared_ptr<SimpleTeamInfo> create(const TeamTable& team,
                                                  const std::vector<std::shared_ptr<ItemSchema>>& items);

    void sync(ISynchronizer& s) override;
};

} // namespace game
