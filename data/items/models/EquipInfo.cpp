/*
 * Synchronizes one part of a character's model; the resource path goes under the name "model",
 * unlike its member.
 */
#include "data/items/models/EquipInfo.h"

#include "sync/ISynchronizer.h"

namespace game {

void EquipInfo::sync(ISynchronizer& s) {
    s.syncenum("partType", partType);
    s.sync("model", resrcPath);
    s.sync("facialAni", facialAni);
    s.sync("attachto", attachto);
    s.sync("makeChildIdentity", makeChildIdentity);
    s.sync("pos", pos);
    s.sync("rot", rot);
    s.sync("scale", scale);
}

} // namespace game
