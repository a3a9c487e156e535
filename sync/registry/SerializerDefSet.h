#pragma once

#include <typeindex>
#include <unordered_map>
#include <vector>

#include "sync/registry/SerializerDef.h"

namespace game {

// The classes that frames of one kind can carry, found by class and by type id.
class SerializerDefSet {
public:
    // Classes without an id are numbered behind the largest one. Of two with the same class or id, the first
    // is found; the other is logged.
    explicit SerializerDefSet(std::vector<ISerializerDef> serializers);

    int32_t Count() const { return static_cast<int32_t>(typeTbl.size()); }

    std::unordered_map<std::type_index, ISerializerDef> typeTbl;
    std::unordered_map<int32_t, ISerializerDef> idxTbl;
};

} // namespace game
