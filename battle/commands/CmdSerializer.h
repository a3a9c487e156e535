#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace game {

class Cmd;
class ISynchronizer;

// Commands as bytes. Their type is a CmdTypes number; some numbers have no command.
namespace CmdSerializer {

// The type is not among the bytes, it travels beside them. Null for a number without a command.
std::vector<uint8_t> serialize(Cmd& cmd);
std::shared_ptr<Cmd> deserialize(int32_t type, std::span<const uint8_t> buf);

// Inside another record, with the type. A number without a command throws, since nobody knows where the
// record goes on.
void serialize(Cmd& cmd, ISynchronizer& s);
std::shared_ptr<Cmd> deserialize(ISynchronizer& s);

} // namespace CmdSerializer
} // namespace game
