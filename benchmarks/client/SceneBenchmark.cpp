/*
 * Times journeys between two fields for a signed-in client, against a server that lives in the
 * same object. Traveller prepares folders, modules and the sign-in once; after that go() sends a
 * warp request and steps the frame loop until the new field is ready. wait() does nothing but step
 * frames, so whatever is awaited has to come about while they run. Scenes come from a replacement
 * source that builds a bare stage, which keeps the making of whole maps out of the result.
 */
#include <benchmark/benchmark.h>

#include <cstdlib>

#include "client/app/modules/ModuleManager.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/field/loading/LoadingUI.h"
#include "client/field/loading/SceneLoader.h"
#include "client/hud/MainUIModule.h"
#include "client/net/login/LogInProcess_SelectTeam.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "data/field/FieldData.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "messages/login/Auth.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/SelectGameServer.h"
#include "messages/login/Teams.h"
#include "messages/travel/Warps.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "sync/packets/SerializerHelper.h"
#include "tests/support/SampleData.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

// A map with nothing but the stage of its field.
class BareMap : public SceneSource {
public:
    explicit BareMap(std::string field) : field_(std::move(field)) {}
    void make() override {
        // Made inactive and switched on at the end, so that the stage has its field and size
        // before it becomes active.
        auto* const object = new SceneObject("stage", nullptr, false);
        auto* const stage = object->add<BattleStage>();
        stage->fieldId = field_;
        stage->size = {64, 64};
        object->add<FieldBattleSceneParam>();
        object->setActive(true);
    }

private:
    const std::string field_;
};

// A player on the sample game's server. Both go as fast as they can.
class Traveller {
public:
    // The folders and the scene source are set before the modules are added, and all modules are
    // there before signIn() uses LoginModule::Instance.
    Traveller() {
        Folders::useBelow(folder_.path);
        Folders::program = sampleDataDir().parent_path();
        Scenes::source = [](const std::string& name) { return std::make_unique<BareMap>(name); };
        ModuleManager::ClearError();
        add<AssetLoader>();
        add<LoginModule>();
        add<BattleResourcePool>();
        add<MainUIModule>();
        signIn();
    }
    ~Traveller() {
        // There is no battle if no field was ever entered.
        if (BattleScene* const battle = BattleScene::instance()) battle->destroy(false);
        ModuleManager::Release();
        Session::release();
        // The source is global, so the usual one is put back for whatever runs next in this
        // program.
        Scenes::source = Templates::scene;
        Scenes::clear();
    }

    void go(const char* field) {
        // The request below names no field, so the destination is written straight into the
        // server's account. The name must be the one that signIn() gives the team.
        server_.accounts.character(Text("Hunter"))->team.savedFieldId = field; // the way there is free
        ask(NetMsg::WarpToField());
        // The reply alone doesn't end the journey: the client must be in the battle of that field,
        // have its hero and have removed the loading screen.
        wait([&] {
            return CurrentBattle::getFieldId() == field && CurrentBattle::hero() &&
                   !Scenes::find<LoadingUI>();
        });
    }

private:
    template <class Module>
    void add() {
        starter_->start(ModuleManager::AddModule<Module>());
    }
    static void wait(const std::function<bool()>& condition) {
        for (int i = 0; !condition(); ++i) {
            // A condition that never comes true ends the program after about a million frames, or
            // 1,000 seconds of game time, instead of hanging it.
            if (i > 1'000'000) std::abort();
            FrameLoop::step(0.001f);
        }
    }
    // Makes a plain call of a request with a callback. The callback writes to a local variable,
    // which works because this method doesn't return before the reply has come.
    template <class Message>
    typename Message::Result ask(const Message& request) {
        std::optional<typename Message::Result> reply;
        NetMsgExtension::Request(request, *client_,
                                 [&](const typename Message::Result& result) { reply = result; });
        wait([&] { return reply.has_value(); });
        return *reply;
    }

    // Each step needs the one before: the reply to Auth gives the userNid, the choice of a server
    // gives the otp, and both together get the authKey, which the client must have before a team
    // is created.
    void signIn() {
        LoginModule& login = *LoginModule::Instance;
        client_ = login.gameClient;
        client_->Connect(false, server_.wire.address());
        wait([&] { return client_->IsConnected(false); });
        NetMsg::Auth auth;
        auth.packetver = std::string(SerializerHelper::version);
        NetMsg::AuthToGameServer enter;
        enter.userNid = ask(auth).userNid;
        NetMsg::SelectGameServer place;
        place.gameServerIdx = 1;
        enter.otp = ask(place).otp;
        client_->setAuthKey(ask(enter).authKey);
        NetMsg::CreateTeam create;
        create.teamname = "Hunter";
        create.raceType = RaceType("Crusader");
        create.skipTutorial = true;
        // The server is new with each Traveller, so the first team in the list is the one just
        // created.
        const uint64_t id = ask(create).teamlist[0]->teamId;
        // Shared with the process that fills it; the result is read only once IsDone() holds.
        const auto selection = std::make_shared<LogInProcess_SelectTeam>(id);
        starter_->start(login.Process2(selection, TaskToken()));
        wait([&] { return selection->IsDone(); });
        const LoginStep::SelectedTeamInfo& team = *selection->result();
        Session::init().setTeamInfo(team.teamInfo, team.eventUserInfo, team.guildJoinState, team.friends,
                                    team.userPurchaseInfo);
        // Comes last, when the session has its team.
        SceneLoader::followServer(*client_);
    }

    // Members are built in this order and destroyed in reverse, so the sample data and the folder
    // are there before the server and outlast it.
    const SampleData data_;
    const TempFolder folder_;
    GameServer server_;
    Ref<GameClient> client_;
    // Built before the constructor's body runs, where add() and signIn() already start their work
    // on it.
    Component* starter_ = SceneObject::create("starter")->add<Component>();
};

// Goes to another field: from the request to the first picture there.
void BM_ChangeField(benchmark::State& state) {
    Traveller traveller;
    traveller.go("WolfMeadow");
    // The first journey, just made, isn't timed. The flag flips before each one: the first timed
    // journey goes to GoblinCamp, the second back to WolfMeadow, so none leads to the field where
    // the traveller already is.
    bool isThere = true;
    for (auto _ : state) traveller.go((isThere = !isThere) ? "WolfMeadow" : "GoblinCamp");
}
BENCHMARK(BM_ChangeField)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
