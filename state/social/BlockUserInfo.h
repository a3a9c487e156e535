#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/containers/Maybe.h"
#include "sync/ISyncObject.h"

namespace game {

class BlockUserSchema;

// The characters that a character has blocked.
class BlockUserInfo : public ISyncObjectNullable {
public:
    Dictionary<uint64_t, Text> blockList; // names by id

    BlockUserInfo() = default;
    // The last name of an id counts.
    explicit BlockUserInfo(const std::vector<std::shared_ptr<BlockUserSchema>>& list);

    int32_t Count() const { return static_cast<int32_t>(blockList.size()); }
    bool isBlock(uint64_t teamId) const { return blockList.contains(teamId); }
    void Add(uint64_t teamId, Text teamName); // a blocked one keeps its name
    bool Remove(uint64_t teamId) { return blockList.remove(teamId); }

    void sync(ISynchronizer& s) override;
};

} // namespace game
