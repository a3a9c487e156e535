// Commands on the character. What the server's replies make of it is in CheatReplies.cpp.
#include "client/battle/control/quests/QuestManager.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/platform/services/FirebaseModule.h"
#include "client/tools/console/CommandTools.h"
#include "client/tools/console/Console.h"
#include "client/tools/console/ConsoleCommands.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "client/ui/windows/WindowManager.h"
#include "core/generic/EnumUtil.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "messages/family/FamilyMembers.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/party/Party.h"
#include "messages/party/PartyInvitations.h"
#include "messages/pets/PetCheats.h"
#include "messages/pets/Pets.h"
#include "messages/quests/QuestLog.h"
#include "messages/travel/FieldGuideCheats.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {
namespace {

using namespace NetMsg;
using CommandTools::character;

// What is no number counts as the default, as what is missing does.
int32_t numberAt(const CommandArgs& args, std::size_t idx, int32_t otherwise) {
    // Used for optional counts: "pet add x" and "pet add x two" both ask for 1, "pet add x 3" for
    // 3. A zero that is typed is a number and does not turn into the default.
    int32_t number = 0;
    return tryParse(args.orEmpty(idx), number) ? number : otherwise;
}

// Only "list" is answered on the client. Every other sub-command goes to the server as it was
// typed, so a new one there needs no change here.
class QuestCommand : public IConsoleCommand {
public:
    QuestCommand()
        : IConsoleCommand("QUEST", "update questinfo.",
                          "QUEST [init], [setmain] questid, [setprogress] questid val, [adddaily] questid") {}

    std::string Execute(const CommandArgs& args) override {
        if (args.at(0) == "list") return CommandTools::listQuests();
        CheatQuest request;
        // The sub-command itself is sent too, as the first argument: "setprogress q 3" travels as
        // three texts.
        request.args = std::vector<std::string>(args);
        NetMsgExtension::Request(request, [](const CheatQuest::Result& reply) {
            Console::AddLog(reply.msg.get());
            // Listeners are told only when the reply brings quests; a reply with nothing but a
            // message is just logged.
            if (reply.quests.present()) QuestManager::instance().fireQuestChanged(true);
        });
        // Tells only that the request was handed over. The outcome is logged later, by the
        // callback above.
        return "req sent";
    }
};

// Lists from the character's record on the client, but adds and removes through requests to the
// server. The sub-command must be typed in small letters.
class VehicleCommand : public IConsoleCommand {
public:
    VehicleCommand()
        : IConsoleCommand("vehicle", "vehicle [list,add,remove,fatigue]",
                          "vehicle [list,add,remove,fatigue]") {}

    std::string Execute(const CommandArgs& args) override {
        const std::string& what = args.at(0);
        if (what == "list") list();
        if (what == "add") {
            // The size counts the sub-command as well, so 2 means one argument after it. The test
            // has to come before args[1] is read.
            if (args.size() < 2) return "<USAGE>  vehicle add [vehicleType]";
            CheatVehicleAdd request;
            request.type = args[1];
            NetMsgExtension::Request(request);
        }
        if (what == "remove") {
            if (args.size() < 2) return "<USAGE>  vehicle remove [filter]";
            CheatVehicleRemove request;
            // The text is passed on without being compared to the character's vehicles here.
            request.filter = args[1];
            NetMsgExtension::Request(request);
        }
        return "";
    }

private:
    static void list() {
        for (const auto& each : character().vehicleList) {
            Console::AddLog(format("{0} {1} {2} {3}", each->Id, each->type, each->fatigue, each->grade));
        }
    }
};

// Works on the character's petList for "list" and "select" and leaves the other sub-commands to
// the server. The tests are separate ifs on the same word, so at most one of them applies.
class PetCommand : public IConsoleCommand {
public:
    PetCommand()
        : IConsoleCommand("pet", "pet [list,add,addall,remove,fatigue]",
                          "pet [list,add,addall,remove,fatigue]") {}

    std::string Execute(const CommandArgs& args) override {
        const std::string& what = args.at(0);
        if (what == "list") {
            for (const auto& each : character().petList) {
                Console::AddLog(format("{0} {1}", each->Id, each->type));
            }
        }
        if (what == "recall") NetMsgExtension::Request(RecallPet());
        // Needs no type or count, unlike "add", so nothing after the word is read.
        if (what == "addall") NetMsgExtension::Request(CheatPetAddAll());
        if (what == "add") {
            if (args.size() < 2) return "<USAGE>  pet add [petType] [count]";
            CheatPetAdd request;
            request.type = args[1];
            // The third argument is optional, while the type before it is required.
            request.count = numberAt(args, 2, 1);
            NetMsgExtension::Request(request);
        }
        return what == "select" ? select(args) : "";
    }

private:
    static std::string select(const CommandArgs& args) {
        const auto& pets = character().petList;
        // A missing argument becomes -1, so that the range test below covers it too. The argument
        // is a position in petList counted from 0, not the id that "list" prints: with three pets,
        // 0 to 2 pass and 3 gives the usage text.
        const int32_t idx = args.size() < 2 ? -1 : parse<int32_t>(args[1]);
        if (idx < 0 || idx >= std::ssize(pets)) return "<USAGE>  pet select [filter]";
        ChangePet request;
        // The position means something only on the client, so the request carries the id of the
        // pet found there.
        request.petId = pets[idx]->Id;
        NetMsgExtension::Request(request);
        return "";
    }
};

// Handles "add" alone; any other word returns empty text without a request.
class ItemCommand : public IConsoleCommand {
public:
    ItemCommand()
        : IConsoleCommand("item", "item [list,add,addall,remove,fatigue]",
                          "item [list,add,addall,remove,fatigue]") {}

    std::string Execute(const CommandArgs& args) override {
        if (args.at(0) != "add") return "";
        if (args.size() < 2) return "<USAGE>  item add [itemType] [count]";
        CheatItem request;
        request.type = EnumUtil<ItemType>::Parse(args[1], true); // a name; None for all else
        request.count = numberAt(args, 2, 1);
        // The contents of the reply are not read here. Its arrival is the signal to refresh the
        // windows, which before that would still show the old state.
        NetMsgExtension::Request(request, [](const CheatItem::Result&) { WindowManager::Invalidate(); });
        return "";
    }
};

// The sub-command is matched in any letter case, so "party CREATE" works, and an unknown one is
// reported instead of being passed over.
class PartyCommand : public IConsoleCommand {
public:
    PartyCommand()
        : IConsoleCommand("PARTY", "party [create|invite|join|leave]", "party [create|invite|join|leave]") {}

    std::string Execute(const CommandArgs& args) override {
        const std::string what = toLower(args.at(0));
        if (what == "create") {
            NetMsgExtension::Request(PartyCreate());
        } else if (what == "leave") {
            NetMsgExtension::Request(PartyLeave());
        } else if (what == "invite") {
            PartyInvite request;
            request.targetId = Session::teamId();
            NetMsgExtension::Request(request);
        } else {
            return "invalid command";
        }
        return "";
    }
};

class FieldGuideCommand : public IConsoleCommand {
public:
    FieldGuideCommand()
        : IConsoleCommand("FieldGuide", "FieldGuide [list,reset]", "fieldGuide [list,reset]") {}

    std::string Execute(const CommandArgs& args) override {
        const std::string& what = args.at(0);
        if (what == "list") Console::AddLog("reset, none");
        if (what == "reset") NetMsgExtension::Request(CheatFieldGuideReset());
        if (what == "timeskip") {
            if (args.size() < 2) return "<USAGE>  fieldguide timeskip 1";
            CheatFieldGuideTimeSkip request;
            // An argument that is no number is sent as 0, whereas a missing one has already ended
            // in the usage text.
            request.add = numberAt(args, 1, 0);
            NetMsgExtension::Request(request);
        }
        return "";
    }
};

// Nothing after the sub-command is read, and both requests go out with their default contents.
class FamilyCommand : public IConsoleCommand {
public:
    FamilyCommand() : IConsoleCommand("family", "Family my character", "family divorce") {}

    std::string Execute(const CommandArgs& args) override {
        if (args.at(0) == "divorce") NetMsgExtension::Request(CheatDivorce());
        if (args.at(0) == "leave.family") NetMsgExtension::Request(CheatLeaveFamily());
        return "";
    }
};

// Messages that reach the device from outside the game.
class FcmCommand : public IConsoleCommand {
public:
    FcmCommand()
        : IConsoleCommand("fcm", "execute fcm control", "fcm reg topic, unr topic, gettoken, deletetoken") {}

    std::string Execute(const CommandArgs& args) override {
        // Only the sub-command is put into small letters. The topic in args[1] keeps its case,
        // since topic names are case-sensitive.
        const std::string what = toLower(args.at(0));
        // The size is part of the condition, so "reg" without a topic falls through to "invalid
        // command" and args[1] is never read out of range.
        if (what == "reg" && args.size() > 1) {
            // The routine is handed over and not awaited. The text returned next says which call
            // was made, not that it succeeded.
            GlobalRoutine::Get(FirebaseModule::SubscribeAsync({args[1]}));
            return "SubscribeAsync " + args[1];
        }
        if (what == "unr" && args.size() > 1) {
            GlobalRoutine::Get(FirebaseModule::UnsubscribeAsync({args[1]}));
            return "UnsubscribeAsync " + args[1];
        }
        if (what == "gettoken") {
            GlobalRoutine::Get(fetchToken());
            return "GetTokenAsync ";
        }
        if (what == "deletetoken") {
            GlobalRoutine::Get(FirebaseModule::DeleteTokenAsync());
            return "DeleteTokenAsync";
        }
        return "invalid command";
    }

private:
    // Wraps the call in a Routine that GlobalRoutine can be given; the awaited result is not
    // passed on.
    static Routine fetchToken() { co_await FirebaseModule::GetTokenAsync(); }
};

// Nothing refers to this object by name: it exists for its constructor, which is given the
// commands as template arguments. A new command class has to be named here as well, or defining it
// has no effect.
const ConsoleCommands::Add<QuestCommand, VehicleCommand, PetCommand, PartyCommand, ItemCommand,
                           FieldGuideCommand, FamilyCommand, FcmCommand>
    commandsOnCharacter;

} // namespace
} // namespace game
