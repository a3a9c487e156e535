// The game's client: opens the window, runs the frames and starts the modules.

#include <algorithm>
#include <atomic>
#include <chrono>
#include <csignal>
#include <iostream>
#include <map>
#include <span>
#include <string_view>
#include <thread>

#include "client/app/status/VersionCheckModule.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/store/payment/IAPSystemBase.h"
#include "client/tools/sandbox/TestGame.h"
#include "client/tools/start/TestConnectWindow.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "core/log/ProgramLog.h"
#include "core/settings/VexaVersion.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/loop/Background.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/MachineSleep.h"
#include "engine/objects/Scenes.h"
#include "engine/screen/Window.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/running/WakeUp.h"
#include "server/subjects/operators/Managers.h"
#include "server/web/PictureServer.h"
#include "server/web/PlatformServer.h"
#include "tools/Client/Guest.h"
#include "tools/Client/SampleFiles.h"
#include "tools/Client/SamplePanel.h"
#include "tools/Client/SamplePayments.h"

namespace game {
namespace {

constexpr auto usage =
    R"(client [--no-window] [--samples] [--developer] [--sandbox CLASS] [--balance] [--field FIELD]
        [--server HOST:PORT] [--content ADDRESS] [--files FOLDER] [--link ADDRESS]
    Starts the game.
    --no-window  Plays by itself as a guest, and tells in the log what happens, until it is interrupted or
                 fails.
    --samples    Shows samples of the windows in place of the game.
    --developer  The player's own server takes him for a game master: the key ` opens the console.
    --sandbox    Shows a battle in place of the game, with all skills of that class as the tables have them now:
                 Crusader, ShadowArrow or DarkWizard. It needs no server. Z, X, C and V are skills 0 to 3 of
                 whoever was tapped last; [, ] and space change the pace.
    --balance    Lets two teams fight that sampledata/BalanceTool/ describes.
    --field      Leads right into that field, "WolfMeadow", with the guest's character that was played last.
                 The field has to be here: not with --content. A --server has to run with --developer.
    --server     Signs in there, whatever login server the settings name. When neither names one, the player
                 has a server of the sample game to himself, and a store that takes no money.
    --content    Downloads the game from there, "https://..." or a folder, "file://...". A web server needs a
                 certificate that this machine trusts. Without it the game is what lies beside the program.
    --files      Holds the settings of the servers, the tables and the player's options, in place of the
                 player's own folder.
    --link       What the player has followed to the game: "game://store?HealingPotion" leads there in the store.
)";

// Two options bypass this struct: read() writes --developer to the global isForDevelopers and
// --sandbox to Sandbox::TestGame::heroRace.
struct Choices {
    bool withWindow = true, samples = false;
    std::string server, content, files, link;
    std::string scene; // in place of the game
    std::string field; // without the title screen
};

// False when they cannot be understood.
bool read(std::span<char*> arguments, Choices& choices) {
    // Options that take the argument after them, with the string that it fills. When one is given
    // twice, the later value stays.
    const std::map<std::string_view, std::string*> values{
        {"--server", &choices.server}, {"--content", &choices.content},
        {"--files", &choices.files},   {"--link", &choices.link},
        {"--field", &choices.field},   {"--sandbox", &Sandbox::TestGame::heroRace}};
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view name = arguments[i];
        if (name == "--no-window") {
            choices.withWindow = false;
        } else if (name == "--samples") {
            choices.samples = true;
        } else if (name == "--balance") {
            choices.scene = "Balance";
        } else if (name == "--developer") {
            isForDevelopers = true;
        } else {
            const auto value = values.find(name);
            // Both an unknown name and an option without its value end here: with "--field" alone,
            // i goes from 0 to 1, which is the size. The value is not looked at, so in "--server
            // --samples" the server becomes "--samples".
            if (value == values.end() || ++i == arguments.size()) return false;
            *value->second = arguments[i];
        }
    }
    const bool isPlain = choices.content.starts_with("http://"); // which no client trusts its bundles to
    if (isPlain || (!choices.content.empty() && !choices.field.empty())) return false;
    // This comes after the loop, so --sandbox wins over --balance in whatever order they were
    // given.
    if (!Sandbox::TestGame::heroRace.empty()) choices.scene = "Sandbox";
    if (!choices.field.empty()) isForDevelopers = true; // who travel anywhere
    // The game itself leaves the scene empty and passes with or without a window. "--balance
    // --no-window" fails, and main prints the usage.
    return choices.scene.empty() || choices.withWindow; // without one nobody would see it
}

// The signal handler in run() sets it and runFrames() takes it back, so the handler itself does no
// more than store a flag.
std::atomic<bool> interrupted = false;

// Players' photos and coupons are where the sample game is played, unless the settings of a game that is
// downloaded name other places.
void chooseServersBeside(const Choices& choices) {
    if (choices.server.empty()) return;
    // Splits at the last colon: "localhost:4000" gives "localhost" and "4000". Without a colon
    // rfind gives npos: the whole text becomes the host, and end + 1 wraps round to 0, so the same
    // text is then read as the port.
    const std::size_t end = choices.server.rfind(':');
    const std::string host = choices.server.substr(0, end);
    TextureUpDownLoader::ownServer = format("http://{0}:{1}/api/image", host, PictureServer::usualPort);
    uint16_t port = 0; // without one he reaches no server either
    tryParse(choices.server.substr(end + 1), port);
    // The pictures above are sought at a fixed port, but this one is worked out from the port of
    // the game server, so it has to be parsed first.
    IAPSystemBase::ownPlatformServer = format("http://{0}:{1}/", host, PlatformServer::portBeside(port));
}

// Called frame after frame once the accounts are open. The first call fills ownServer, and an
// address that stands there, whoever set it, makes the call return without opening anything.
void openOwnPictureServer(GameServer& own) {
    if (!TextureUpDownLoader::ownServer.empty()) return;
    auto& pictures = pictureServer.of(own);
    pictures.open(own);
    TextureUpDownLoader::ownServer = pictures.address();
}

// The guest plays where there is no window.
void runFrames(const Guest* guest, GameServer* own, SamplePayments* payments) {
    using Clock = std::chrono::steady_clock;
    auto last = Clock::now();
    MachineSleep sleep;
    for (bool over = false; !over;) {
        const auto now = Clock::now();
        // The seconds since the last frame began go through MachineSleep first, and the frame loop
        // gets what it returns instead of the raw difference.
        const float passed = sleep.frameOf(std::chrono::duration<double>(now - last).count());
        last = now;
        // Without an own server nothing here has to be woken, so makeUp() gets a function that
        // does nothing.
        own ? wakeUpAlone(*own, sleep) : sleep.makeUp([](double) {});
        const bool isStuck = guest && !guest->error().empty();
        // The exchange clears the flag, so a signal is answered in one frame. An error of the
        // guest is not cleared here: leave() is called in each frame that still finds one.
        if (interrupted.exchange(false) || isStuck) Guest::leave();
        over = Application::isQuitting(); // the next frame is the last
        FrameLoop::step(passed);
        if (own) {
            // Emptied after the step, or the messages of the earlier frames would stay in the
            // list.
            own->wire.received.clear();
            // Before that the game's tables may be missing, and another client of this player may have the
            // accounts, which the sign-in tells.
            if (own->accounts.isOpen()) {
                openOwnPictureServer(*own);
                // Needs no check for null: run() makes the payments whenever it makes the own
                // server.
                payments->serve(*own);
            }
        }
        // With a window this loop does not sleep by itself.
        if (!guest) continue;
        const auto length =
            std::chrono::milliseconds(guest->isPlaying() ? 16 : 1); // the start needs no steady pace
        // The length counts from the start of the frame, so the work is part of it: after 5 ms of
        // work the thread sleeps 11 of the 16 ms, and after 20 ms not at all.
        std::this_thread::sleep_until(now + length);
    }
}

void chooseFolders(const std::string& files) {
    Folders::useSystem("game-client");
    if (files.empty()) return;
    // A relative folder is bound to the working directory of this moment, so a later change of
    // that directory does not move it.
    Folders::data = std::filesystem::absolute(files);
    std::filesystem::create_directories(Folders::data);
}

// Waits for the loaded scene to be done before it looks for the stage, which belongs to that
// scene. Without a map the wait ends as well, instead of lasting for ever.
Routine enterField(Ref<Scene> map) {
    co_await until([=] { return !map || map->done; });
    TestConnectWindow::Show(Scenes::find<BattleStage>());
}

// False when something failed and nobody was there to see it.
bool run(const Choices& choices) {
    // Comes first, so that what the following steps log has an output.
    Logger::Init("", {std::make_shared<ProgramLog>()});
    Application::name = "Game";
    Application::version = VexaVersion::buildVer;
    Application::startLink = choices.link;
    chooseFolders(choices.files);
    Device::useSystemCulture();
    // Before the window, which would ask the player whether to end.
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { interrupted = true; });
    if (choices.withWindow) Window::open(Application::name);
    if (choices.content.empty()) {
        useSampleFiles();
    } else {
        useContent(choices.content);
    }
    VersionCheckModule::testLoginServer = choices.server;
    // True for --sandbox and --balance, the two options that set a scene.
    Application::isDevelopment = !choices.scene.empty();
    const bool playsAlone = choices.server.empty() && choices.scene.empty();
    // Neither a server nor a scene was named, so the game server runs within this process and
    // keeps its data below the folder that chooseFolders() has set. That call therefore has to
    // come earlier.
    const auto own = playsAlone ? std::make_unique<GameServer>(0, Folders::data / "server") : nullptr;
    if (own) VersionCheckModule::ownLoginServer = own->wire.address();
    // Declared after the own server, so it is destroyed before it.
    const auto payments = own ? std::make_unique<SamplePayments>(Folders::data / "store.json") : nullptr;
    chooseServersBeside(choices);
    SceneObject* object = SceneObject::create("start");
    // The object carries the guest, the samples or the routine that enters a field. They have to
    // outlast the change to the scenes loaded below.
    object->keepAcrossScenes();
    const Ref<Guest> guest = choices.withWindow ? nullptr : object->add<Guest>();
    // The samples come first: with them neither the field nor the scene is loaded, though what
    // read() has set for those stays set.
    if (choices.samples) {
        object->add<SamplePanel>();
    } else if (!choices.field.empty()) {
        object->add<Component>()->start(enterField(Scenes::load(choices.field)));
    } else {
        Scenes::load(choices.scene.empty() ? "LoginScene" : choices.scene);
    }
    runFrames(guest, own.get(), payments.get());
    Window::close();
    finishBackground(std::chrono::seconds(2));
    // Read after the last frame, since an error of the guest is one of the things that end the
    // frames. With a window there is no guest, the text is empty and run() returns true.
    const std::string error = guest ? guest->error() : "";
    if (!error.empty()) Logger::Error(error);
    return error.empty();
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    // Help counts only as the sole argument. Beside others read() does not know it, and the usage
    // goes to the error output with code 2.
    if (count == 2 && std::string_view(arguments[1]) == "--help") {
        std::cout << game::usage;
        return 0;
    }
    game::Choices choices;
    if (!game::read(std::span(arguments + 1, arguments + count), choices)) {
        std::cerr << game::usage;
        return 2;
    }
    try {
        // The program ends with 0 when all went well, 1 after a guest's error or an exception, and
        // 2 for arguments that read() refuses.
        return game::run(choices) ? 0 : 1;
    } catch (const std::exception& e) {
        game::Window::close(); // it uses what ends before it when the program does
        std::cerr << e.what() << '\n';
        return 1;
    }
}
