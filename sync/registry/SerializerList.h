#pragma once

#include <string_view>

#include "sync/registry/SerializerDefSet.h"
#include "sync/registry/SerializerIdx.h"

namespace game {

// The wire vocabulary that client and servers share: the classes that frames carry, each with its type id.
// The sets are built on first use and never change.
class SerializerList {
public:
    static const SerializerDefSet& NetMsgSet();
    static const SerializerDefSet& SchemaSet();
    static const SerializerDefSet& BattleParamSet();
    static const SerializerDefSet& FieldDataSet();

    // A server refuses a client whose version differs.
    static const std::string_view version;
};

} // namespace game
