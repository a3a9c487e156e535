/*
 * Identifies a field's point, tells which quest tasks it serves, and copies and syncs it. A uid
 * given with setUid stays out of sync, so the other side derives its own from the text id.
 */
#include "data/field/points/NpcPointData.h"

#include <utility>

#include "core/generic/EnumUtil.h"
#include "core/ids/Uid.h"
#include "core/text/Format.h"
#include "sync/ISynchronizer.h"

namespace game {

uint64_t NpcPointData::uid() const {
    // A uid that was set wins over the derived one.
    if (uid_ != 0 || id.empty()) return uid_;
    return Uid::genNpc(id);
}

bool NpcPointData::checkForQuest(int32_t qid, int32_t taskIdx) const {
    const auto task = std::pair(qid, taskIdx);
    // Pairs compare by quest first, then by task. From (10, 2) to (12, 1), task 9 of quest 11 is
    // inside, but task 2 of quest 12 is not. A questIdMax left at 0 counts as questId.
    return task >= std::pair(questId, taskFrom) && task <= std::pair(std::max(questId, questIdMax), taskTo);
}

std::shared_ptr<NpcPointData> NpcPointData::Clone() const {
    auto clone = std::make_shared<NpcPointData>(*this);
    clone->questId = clone->questIdMax = clone->taskFrom = clone->taskTo = 0;
    clone->resetUid();
    return clone;
}

std::string NpcPointData::ToString() const {
    return format("[NpcPointData] {0} {1}", id.get(), EnumUtil<NpcType>::ToString(npcType));
}

void NpcPointData::sync(ISynchronizer& s) {
    s.sync("Id", id);
    s.syncenum("_npcType", npcType);
    s.sync("_arg", arg);
    s.sync("_race", race);
    s.sync("_pos", pos);
    s.sync("_angle", angle);
    s.sync("_level", level);
    s.sync("_size", size);
    s.sync("_resourceId", resourceId);
    s.sync("_pathPoints", pathPoints);
    s.sync("_speed", speed);
    s.sync("_questId", questId);
    s.sync("_questIdMax", questIdMax);
    s.sync("_taskFrom", taskFrom);
    s.sync("_taskTo", taskTo);
    s.sync("_operateDist", operateDist);
    s.sync("dispName", dispName);
    s.syncenum("shopMenuCategory", shopCategory);
    s.sync("shopIconImage", shopIconImage);
}

} // namespace game
