// Commands on the running program, and on the server.
#include <cmath>

#include "client/app/log/MYLOG.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/field/loading/LoadingUI.h"
#include "client/login/ReconnectWindow.h"
#include "client/net/NetMsgExtension.h"
#include "client/texts/ItemDescTool.h"
#include "client/tools/console/CommandTools.h"
#include "client/tools/console/Console.h"
#include "client/tools/console/ConsoleCommands.h"
#include "client/tools/scenarios/TestScenarioBase.h"
#include "client/ui/toasts/Toast.h"
#include "core/log/Logger.h"
#include "core/log/StepLog.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "data/items/ItemSlotType.h"
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/loop/FrameLoop.h"
#include "messages/system/ServerCommand.h"
#include "records/team/items/ItemSchema.h"
#include "state/TeamInfo.h"

namespace game {
namespace {

// --- Tests ---

std::string begin(const std::string& scenario) {
    // Execute passes the name in lower case. An unknown one is an answer, not an exception.
    const auto found = TestScenarioBase::all().find(scenario);
    if (found == TestScenarioBase::all().end()) return "invalid test name";
    // This only opens the window with the scenario's values. The answer below is given before the
    // scenario has started.
    Console::ShowTestScenarioConfig(TestScenarioBase::Create(*found->second));
    return scenario + " test activated ";
}

void setTimeScale(const CommandArgs& args) {
    try {
        // The test's own name is argument 0, so "test timescale 0.5" has its value at 1. A scale
        // of 0 is accepted.
        const auto scale = parse<float>(args.at(1));
        // Otherwise no wait would ever end.
        if (!std::isfinite(scale) || scale < 0) throw ArgumentException(args.at(1) + " is no time scale");
        FrameLoop::timeScale = scale;
    } catch (const Exception& e) {
        Logger::Error("Usage of TimeScaleCheat: test TimeScale {value}");
        // Every failure above ends as one kind of exception. It carries the first one's message
        // and stack trace, which would otherwise be lost with it.
        throw InvalidOperationException(std::string(e.what()) + ", " + stackTraceOf(e));
    }
}

std::string toastWeapon() {
    // Throws when there is no character; a character with an empty weapon slot gets the answer
    // "NoWeapon".
    const auto weapon = CommandTools::character().inventory.getEquipItem(ItemSlotType::Equip_Weapon);
    if (!weapon) return "NoWeapon";
    Toast::ShowMsg(ItemDescTool::BuildNameWithStrengthen(*weapon));
    return "toast";
}

// What an idle program may give up: all that nobody has used for so many seconds.
constexpr int32_t idleTime = 180;
// The clearing step comes in as a function, so the check for a pool stands in one place. The reply
// is the same whether or not there was a pool to clear.
template <class Clear>
std::string clearPool(const char* reply, Clear clear) {
    if (BattleResourcePool* const pool = BattleResourcePool::Instance) clear(*pool);
    return reply;
}

using Test = std::function<std::string(const CommandArgs& args)>;
const std::map<std::string, Test>& tests() {
    // Built at the first call and kept from then on. Execute looks names up in lower case, so a
    // key with a capital letter would never be found.
    static const std::map<std::string, Test> all{
        {"exception", [](const CommandArgs&) -> std::string { throw Exception("TEST EXCEPTION"); }},
        {"stop",
         [](const CommandArgs&) {
             TestScenarioBase::Stop(false);
             return "";
         }},
        {"timescale",
         [](const CommandArgs& args) {
             setTimeScale(args);
             return "";
         }},
        {"reconnect",
         [](const CommandArgs&) {
             ReconnectWindow::Show();
             return "reconnect";
         }},
        {"disconnect",
         [](const CommandArgs&) {
             // Without a client nothing happens, yet the answer is the same.
             if (GameClient* const client = GameClient::Instance) client->Disconnect(DisconnectType::ByError);
             return "disconnect";
         }},
        {"testconnecterror",
         [](const CommandArgs&) {
             bool& error = GameClient::Instance->testConnectError;
             error = !error;
             return format("testconnecterror: {0}", error);
         }},
        {"loadingpause",
         [](const CommandArgs&) {
             // Each call flips the switch, so a second one lets loading go on again.
             LoadingUI::TestLoadingPause = !LoadingUI::TestLoadingPause;
             return "loadingpause";
         }},
        {"rungc",
         [](const CommandArgs&) {
             Device::giveBackMemory();
             return "Complete GC";
         }},
        {"unloadunusedassets",
         [](const CommandArgs&) {
             Assets::unloadUnused();
             return "UnloadUnUsedAssets";
         }},
        {"clearresources",
         [](const CommandArgs&) {
             return clearPool("ClearResources",
                              [](BattleResourcePool& pool) { pool.ClearResourcesByMaxDuration(idleTime); });
         }},
        {"clearmaterials",
         [](const CommandArgs&) {
             return clearPool("ClearMaterials", [](BattleResourcePool& pool) {
                 pool.materials.ClearMaterialsByMaxDuration(idleTime);
             });
         }},
        {"clearmaterialsbysrc",
         [](const CommandArgs&) {
             return clearPool("ClearMaterialsBySrc", [](BattleResourcePool& pool) {
                 pool.materials.ClearMaterialsBySrcByMaxDuration(idleTime);
             });
         }},
        {"clearaudioclips",
         [](const CommandArgs&) {
             // Sounds are kept by the player and not by the battle's pool, so clearPool does not
             // serve here.
             if (SoundPlayer::Instance) SoundPlayer::Instance->ClearAudioClipsByMaxDuration(idleTime);
             return "ClearAudioClips";
         }},
        {"toastlong",
         [](const CommandArgs&) {
             // The pieces are joined into one long word without a blank or a line break.
             Toast::ShowMsg(
                 std::string("toasttoasttoasttoasttoasttoasttoasttoasttoasttoasttoasttoasttoasttoast"
                             "toasttoasttoasttoast"));
             return "toast";
         }},
        {"toastlongline",
         [](const CommandArgs&) {
             // Here the breaks are in the text itself, which makes three lines of equal length.
             Toast::ShowMsg(
                 std::string("toasttoasttoasttoast\r\ntoasttoasttoasttoast\r\ntoasttoasttoasttoast"));
             return "toast";
         }},
        {"toastmyweapon", [](const CommandArgs&) { return toastWeapon(); }}};
    return all;
}

// Runs either one of the fixed tests above or a scenario. The fixed ones are looked up first, so a
// scenario that shares a name with one of them cannot be started from here.
class TestCommand : public IConsoleCommand {
public:
    TestCommand() : IConsoleCommand("TEST", "execute test scenarios", "TEST ") {}
    std::string usage() const override {
        // Put together at each call from the scenarios known by then. With scenarios "a" and "b"
        // it reads "TEST a, b, "; the fixed tests are not among them.
        std::string all = IConsoleCommand::usage();
        for (const auto& [scenario, type] : TestScenarioBase::all()) all += scenario + ", ";
        return all;
    }

    std::string Execute(const CommandArgs& args) override {
        const std::string what = toLower(args.at(0));
        const auto test = tests().find(what);
        // A test gets all arguments, its own name included, so its first value is at index 1.
        return test == tests().end() ? begin(what) : test->second(args);
    }
};

// --- Logs ---

class LogCommand : public IConsoleCommand {
public:
    LogCommand() : IConsoleCommand("LOG", "execute log enable, disable", "execute log enable, disable") {}

    std::string Execute(const CommandArgs& args) override {
        const std::string what = toLower(args.at(0));
        // Any other word leaves logging as it is. Past this line only two words are possible, so
        // comparing with "enable" is enough.
        if (what != "enable" && what != "disable") return "Unknown";
        MYLOG::SetLogEnabled(what == "enable");
        return what == "enable" ? "Log Enabled" : "Log Disabled";
    }
};

class StepLogCommand : public IConsoleCommand {
public:
    StepLogCommand()
        : IConsoleCommand("STEPLOG", "execute log enable, disable", "execute log enable, disable") {}

    std::string Execute(const CommandArgs& args) override {
        // The word is not checked here: it goes on in lower case, and what toggle returns is the
        // answer.
        return toText(StepLog::toggle(toLower(args.at(0))));
    }
};

// --- The server's own commands ---

class ServerCommand : public IConsoleCommand {
public:
    ServerCommand() : IConsoleCommand("server", "server cmd arg0 arg1", "server ") {}

    std::string Execute(const CommandArgs& args) override {
        NetMsg::CheatServerCommand request;
        // Lower case matters beyond the server: the comparisons below and those made when the
        // reply changes the character are all with lower case names.
        request.cmd = toLower(args.at(0));
        // Arguments left out are sent empty and do not throw. "server give 5" sends the command
        // "give" with "5" and an empty second argument.
        request.arg0 = args.orEmpty(1);
        request.arg1 = args.orEmpty(2);
        // The name is copied into the handler, because the request is a local that ends with this
        // method while the reply may come later.
        const auto answered = [cmd = request.cmd](const NetMsg::CheatServerCommand::Result& reply) {
            Logger::Info(reply.msg.get());
            Console::AddLog(reply.msg.get());
            // The hero's controller is paused or resumed only once a result has come, not when the
            // command is typed.
            if (cmd == "pausebrain") HeroController::Paused = true;
            if (cmd == "resumebrain") HeroController::Paused = false;
        };
        NetMsgExtension::Request(request, NetMsgExtension::OnResult<NetMsg::CheatServerCommand>(answered));
        // Tells only that the request was handed over. The server's own words are logged by the
        // handler above.
        return "req.sent";
    }
};

// Constructing this object registers the four commands before the console needs them. "TEST" and
// "LOG" are stored in lower case, so they are found however they are typed.
const ConsoleCommands::Add<TestCommand, LogCommand, StepLogCommand, ServerCommand> program;

} // namespace
} // namespace game
