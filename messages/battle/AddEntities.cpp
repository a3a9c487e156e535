/*
 * Fills a message with entity snapshots up to a limit on their summed buffer sizes.
 */
#include "messages/battle/AddEntities.h"

namespace game::NetMsg {

bool AddEntities::Add(std::shared_ptr<EntitySnapshot> snapshot) {
    const std::size_t total = bufSizes + snapshot->buf.size();
    // Exactly 10240 still fits; a refusal changes nothing.
    if (total > MaxBufSize) return false;
    bufSizes = static_cast<int32_t>(total);
    monSnapshots.edit().push_back(std::move(snapshot));
    return true;
}

void AddEntities::Clear() {
    monSnapshots.edit().clear();
    bufSizes = 0;
}

} // namespace game::NetMsg
