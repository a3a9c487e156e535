#pragma once

#include <string_view>

#include "core/generic/Enum.h"
#include "sync/registry/SerializerDefSet.h"

namespace game {

// The kinds of frames. Nothing is sent as DBQuery or DataSet.
GAME_ENUM(SerializerIdx, NetMsg, Schema, DBQuery, BattleParam, DataSet, FieldData)

// The wire vocabulary that client and servers share: the classes that frames carry, each with its type id.
// The sets are built on first use and never change.
class SerializerList {
public:
    static const SerializerDefSet& NetMsgSet();
    static const SerializerDefSet& SchemaSet();
    static const SerializerDefSet& BattleParamSet();
    static const SerializerDefSet& FieldDataSet();

    // A server refuses a client whose version differs. Replace it (16 random bytes in Base64) whenever one of
    // the classes changes what it writes.
    static constexpr std::string_view version = "Te7jYu0iBdAte1hRZej6yQ==";
};

} // namespace game
