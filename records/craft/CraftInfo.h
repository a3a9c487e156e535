#pragma once

#include <memory>
#include <vector>

#include "core/containers/HashSet.h"
#include "sync/ISyncObject.h"

namespace game {

class CraftAvailableSchema;
enum class ItemType : int32_t;

// The recipes that a character may use. Most are open to everybody; the others it has to unlock.
class CraftInfo : public ISyncObjectNullable {
public:
    HashSet<int32_t> availables; // that it has unlocked

    CraftInfo() = default;
    explicit CraftInfo(const std::vector<std::shared_ptr<CraftAvailableSchema>>& rows);

    // Whether the recipe is one that everybody knows, even if it is locked for now.
    static bool IsBasisLearned(ItemType craftId);
    bool IsAvailable(ItemType craftId) const;
    void AddAvailable(ItemType craftId) { availables.add(static_cast<int32_t>(craftId)); }

    void sync(ISynchronizer& s) override;
};

} // namespace game
