/*
 * Fills both tables from one list, after giving ids to the classes that came without.
 */
#include "sync/registry/SerializerDefSet.h"

#include "core/generic/Type.h"
#include "core/log/Logger.h"

namespace game {

SerializerDefSet::SerializerDefSet(std::vector<ISerializerDef> serializers) {
    int32_t highest = -1;
    for (const ISerializerDef& def : serializers) highest = std::max(highest, def.Idx);

    for (ISerializerDef& def : serializers) {
        // With the ids 3, -1, 7, -1 the highest is 7, so the two without get 8 and 9 in list
        // order.
        if (def.Idx == -1) def.Idx = ++highest;
        if (!typeTbl.emplace(def.type, def).second) {
            Logger::Error(format("typeTbl duplicated {0}", Type::named(def.type).fullName));
        }
        if (!idxTbl.emplace(def.Idx, def).second) Logger::Error(format("idxTbl duplicated {0}", def.Idx));
    }
}

} // namespace game
