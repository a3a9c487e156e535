#pragma once

#include "core/containers/Dictionary.h"
#include "messages/base/NetMsgResult.h"

namespace game::NetMsg {

// Settings that the server makes while clients run, such as "timescale" for battles.
class ServerInfo : public NetMsgResult {
public:
    Dictionary<std::string, Text> values;

    // Throws for a key that is there.
    void Add(std::string key, Text val) { values.add(std::move(key), std::move(val)); }

    void doSync(ISynchronizer& s) override;
};

} // namespace game::NetMsg
