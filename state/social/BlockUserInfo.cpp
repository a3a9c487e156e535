/*
 * Fills the block list from stored rows and carries it through a synchronizer as a count, then an
 * id and a name for each entry.
 */
#include "state/social/BlockUserInfo.h"

#include "records/social/BlockUserSchema.h"
#include "sync/ISynchronizer.h"

namespace game {

BlockUserInfo::BlockUserInfo(const std::vector<std::shared_ptr<BlockUserSchema>>& list) {
    for (const auto& row : list) blockList[row->blockId] = row->blockName;
}

void BlockUserInfo::Add(uint64_t teamId, Text teamName) {
    if (!isBlock(teamId)) blockList.add(teamId, std::move(teamName));
}

void BlockUserInfo::sync(ISynchronizer& s) {
    auto count = static_cast<int32_t>(blockList.size());
    s.sync("count", count);
    if (!s.reading()) {
        for (const auto& [blockId, blockName] : blockList) {
            // The synchronizer gets copies, so writing leaves the list untouched.
            uint64_t id = blockId;
            Text name = blockName;
            s.sync("id", id);
            s.sync("name", name);
        }
        return;
    }
    // Reading replaces the old list; a count of 0 or less leaves it empty.
    blockList.clear();
    for (; count > 0; --count) {
        uint64_t id = 0;
        Text name;
        s.sync("id", id);
        s.sync("name", name);
        blockList[id] = std::move(name);
    }
}

} // namespace game
