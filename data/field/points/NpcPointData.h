#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "core/math/Vector3.h"
#include "core/values/RaceType.h"
#include "data/field/points/NpcType.h"
#include "data/store/StoreMenuCategory.h"
#include "sync/ISyncObject.h"

namespace game {

// A place of a field where an NPC stands or something special is: a shop, a warp, an area to start in.
class NpcPointData : public ISyncObjectNullable {
public:
    Text id; // within its field
    NpcType npcType = NpcType::None;
    Text arg; // depends on the type. A warp names the field at its other end.
    RaceType race;
    Vector3 pos;
    float angle = 0; // yaw in degrees
    int32_t level = 0;
    Vector3 size;
    Text resourceId;          // what is gathered here
    List<Vector3> pathPoints; // where it walks
    float speed = 0;
    // The quests that it serves: from task taskFrom of questId to task taskTo of questIdMax. 0 for no quest.
    int32_t questId = 0;
    int32_t questIdMax = 0;
    int32_t taskFrom = 0;
    int32_t taskTo = 0;
    float operateDist = 0; // from how far a player can use it
    Text dispName;
    StoreMenuCategory shopCategory = StoreMenuCategory::None;
    TexturePath shopIconImage;

    // The NPC's id in battle. Without one of its own it follows from the text id, so it is the same on client
    // and servers, and for points of other fields with that text id. 0 for a point without any.
    uint64_t uid() const;
    void setUid(uint64_t uid) { uid_ = uid; }
    void resetUid() { uid_ = 0; }

    bool isForQuest() const { return questId > 0; }
    bool checkForQuest(int32_t qid, int32_t taskIdx) const;

    // Without the quests and without an uid of its own.
    std::shared_ptr<NpcPointData> Clone() const;

    bool isValid() const { return !id.empty(); }
    // "[NpcPointData] blacksmith NpcShop"
    std::string ToString() const;
    void sync(ISynchronizer& s) override;

private:
    uint64_t uid_ = 0;
};

} // namespace game
