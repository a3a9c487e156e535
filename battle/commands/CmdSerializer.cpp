/*
 * Turns commands into bytes and back, either with the type left to the caller or with the type
 * written first. Both readers get an empty command from create() and let its sync() fill it.
 */
#include "battle/commands/CmdSerializer.h"

#include "battle/commands/PlayerCmds.h"
#include "core/generic/Exception.h"
#include "sync/SynchronizerMem.h"

namespace game {

namespace {

// A number without a case here gives null, even if CmdTypes names it. A new command that has to be
// read back needs its own case.
std::shared_ptr<Cmd> create(int32_t type) {
    switch (static_cast<CmdTypes>(type)) {
        case CmdTypes::MoveToTarget:
            return std::make_shared<MoveToTargetCmd>();
        case CmdTypes::UsePotion:
            return std::make_shared<UsePotionCmd>();
        case CmdTypes::ResetPos:
            return std::make_shared<ResetPosCmd>();
        case CmdTypes::Operate:
            return std::make_shared<OperateCmd>();
        case CmdTypes::WarpToTarget:
            return std::make_shared<WarpToTargetCmd>();
        default:
            return nullptr;
    }
}

} // namespace

std::vector<uint8_t> CmdSerializer::serialize(Cmd& cmd) {
    return SynchronizerMem::Save(cmd);
}

std::shared_ptr<Cmd> CmdSerializer::deserialize(int32_t type, std::span<const uint8_t> buf) {
    std::shared_ptr<Cmd> cmd = create(type);
    if (!cmd) return nullptr;
    SynchronizerMem s(buf);
    cmd->sync(s);
    return cmd;
}

void CmdSerializer::serialize(Cmd& cmd, ISynchronizer& s) {
    auto type = static_cast<int32_t>(cmd.type());
    // The type goes first, because the reader must know which command to create before it can read
    // the fields.
    s.sync("type", type);
    cmd.sync(s);
}

std::shared_ptr<Cmd> CmdSerializer::deserialize(ISynchronizer& s) {
    int32_t type = 0;
    s.sync("type", type);
    std::shared_ptr<Cmd> cmd = create(type);
    if (!cmd) throw FormatException(format("Unknown command {0}", type));
    cmd->sync(s);
    return cmd;
}

} // namespace game
