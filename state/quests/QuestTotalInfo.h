#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/containers/HashSet.h"
#include "state/quests/QuestInfo.h"
#include "sync/ISyncObject.h"

namespace game {

// The quests of a character.
class QuestTotalInfo : public ISyncObjectNullable {
public:
    std::vector<std::shared_ptr<QuestInfo>> quests; // that it works on
    HashSet<int32_t> completeds;                    // the ids of completed daily quests

    void sync(ISynchronizer& s) override;
};

} // namespace game
