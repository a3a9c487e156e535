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

    // A server refuses a client whose version differs. Replace it whenever one of the classes changes what it
    // writes: a test says which one belongs to the new form.
    static constexpr std::string_view version = "Te7jYu0iBdAte1hRZej6yQ==";
};

} // namespace game
