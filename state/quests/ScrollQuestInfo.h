#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "sync/ISyncObject.h"

namespace game {

class QuestScrollSchema;

// The quest scrolls that a character has, by the id of their quest.
class ScrollQuestInfo : public ISyncObjectNullable {
public:
    using Rows = std::vector<std::shared_ptr<QuestScrollSchema>>;

    uint64_t teamId = 0; // the character. Does not travel
    Rows list;           // without rows that stand for completed daily quests

    ScrollQuestInfo() = default;
    ScrollQuestInfo(uint64_t teamId, const Rows& rows); // leaves out those rows

    void Add(int32_t type, int32_t num);
    int32_t GetCount(int32_t type) const;
    void Reduce(int32_t type, int32_t num);

    void sync(ISynchronizer& s) override;
};

} // namespace game
