// Commands on the battle around the hero.
#include "battle/commands/PlayerCmds.h"
#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "client/net/NetMsgExtension.h"
#include "client/tools/console/CommandTools.h"
#include "client/tools/console/ConsoleCommands.h"
#include "core/text/NumberText.h"
#include "data/field/FieldData.h"
#include "data/field/points/NpcPointData.h"
#include "messages/battle/BattleCheats.h"
#include "messages/battle/BattleCommands.h"

namespace game {
namespace {

using namespace NetMsg;

using CommandTools::hero;

// Requests a new position for the hero. find() takes it from "-n" and an npc id, from "-g" and two
// whole numbers, or from two plain whole numbers.
class MoveCommand : public IConsoleCommand {
public:
    MoveCommand() : IConsoleCommand("MOVE", "move my character", "MOVE [-g] pos") {}

    std::string Execute(const CommandArgs& args) override {
        if (args.at(0) == "list") return CommandTools::listQuests();
        ResetPosCmd cmd;
        cmd.monsterUid = hero().getUid();
        if (!find(args, hero().world, cmd.pos)) return "invalid npc id";
        NetMsg_CmdReq request(cmd);
        // The request leaves in the next frame, so the text returned below says nothing about
        // whether the move succeeded.
        NetMsgExtension::RequestNextFrame(std::move(request));
        return "req sent";
    }

private:
    // Returns false just for an npc id that is not in the field, and leaves pos unset then.
    static bool find(const CommandArgs& args, const BattleWorld& world, Vector3& pos) {
        if (args.at(0) == "-n") {
            const NpcPointData* const npc = world.fieldData.findNpc(args.at(1));
            if (npc) pos = npc->pos;
            return npc;
        }
        if (args.at(0) == "-g") {
            pos = world.convertToScreenPos({parse<int32_t>(args.at(1)), parse<int32_t>(args.at(2))});
        } else {
            // The plain numbers are x and z, with the ground height between them: "3 7" becomes
            // (3, ground height, 7).
            pos = Vector3(static_cast<float>(parse<int32_t>(args.at(0))), world.getGroundHeight(),
                          static_cast<float>(parse<int32_t>(args.at(1))));
        }
        return true;
    }
};

// The first argument is passed on as it was typed, without a check here, together with the hero's
// uid.
class KillMonsterCommand : public IConsoleCommand {
public:
    KillMonsterCommand() : IConsoleCommand("kill", "kill monsters", "kill all") {}

    std::string Execute(const CommandArgs& args) override {
        CheatKillMonster request;
        request.arg = args.at(0);
        request.targetUid = hero().getUid();
        NetMsgExtension::Request(request);
        return "req sent";
    }
};

// Count and team flag are optional and default to 1: "spawn x 5" asks for five on team 1. The
// arguments go by position, so a team flag needs a count before it.
class SpawnMonsterCommand : public IConsoleCommand {
public:
    SpawnMonsterCommand() : IConsoleCommand("spawn", "spawn monsters", "spawn all") {}

    std::string Execute(const CommandArgs& args) override {
        CheatSpawnMonster request;
        request.spawnInfoId = args.at(0);
        request.pos = CommandTools::placeBeforeHero();
        request.count = args.size() > 1 ? parse<int32_t>(args[1]) : 1;
        request.teamFlag = args.size() > 2 ? parse<int32_t>(args[2]) : 1;
        NetMsgExtension::Request(request);
        return "req sent";
    }
};

// The classes above are local to this file, so a command missing from this list cannot be reached
// from elsewhere.
const ConsoleCommands::Add<MoveCommand, KillMonsterCommand, SpawnMonsterCommand> world;

} // namespace

} // namespace game
