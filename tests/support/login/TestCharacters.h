/*
 * Signs a guest in and makes his characters by requests to the server, so that a test can begin at
 * any scene after the login. The constructor does it in a fixed order: modules, sign-in, one
 * request for each character, and last the team list. Later, `go` changes the scene, and `theirs`
 * reaches into the server's own records, past the network.
 */
#pragma once

#include <string>
#include <vector>

#include "client/assets/loading/AssetLoader.h"
#include "client/assets/text/BadWordChecker.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/field/loading/LoadingUI.h"
#include "client/field/loading/SceneLoader.h"
#include "client/login/LoginFlow.h"
#include "client/login/processes/LogInProcess_GetTeamList.h"
#include "client/net/NetMsgExtension.h"
#include "messages/login/Teams.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "tests/support/login/TestLogin.h"

namespace game {

// A guest who has signed in at the sample game's server, with characters that he has there:
//
//     TestCharacters client({{"Annika", "Crusader", 12}, {"Bertram", "DarkWizard"}});
//     client.go(SceneType::SelectScene);
//     auto* window = WindowManager::get<SelectWindow>(false);
class TestCharacters : public TestLogin {
public:
    struct Character {
        std::string name;
        const char* race;
        int32_t level = 1;
    };

    explicit TestCharacters(const std::vector<Character>& characters) {
        // `owner` runs the modules and routines started here, and must outlive the scenes that
        // `go` replaces.
        owner->object()->keepAcrossScenes();
        Session::instance()->teamInfo = nullptr; // nobody plays yet
        owner->start(ModuleManager::AddModule<AssetLoader>());
        owner->start(ModuleManager::AddModule<BattleResourcePool>());
        owner->start(ModuleManager::AddModule<BadWordChecker>());
        signIn();
        for (const Character& each : characters) create(each);
        // Asked for after the loop, when all characters are made and have their levels. An empty
        // string means that the process ended without an exception.
        EXPECT_EQ(run<LogInProcess_GetTeamList>(), "");
    }

    // Ends when the scene is there.
    void go(SceneType scene) {
        SceneLoader::Load(scene);
        EXPECT_TRUE(isAt(scene));
    }
    bool isAt(SceneType scene) {
        // The name alone is not enough: the scene can be active while the loading screen still
        // covers it.
        return soon([&] { return Scenes::active().name == toText(scene) && !Scenes::find<LoadingUI>(); });
    }
    // The character as the server has it.
    TeamInfo& theirs(const std::string& name) {
        // A reference, not a copy: what a test changes through it changes in the server's record.
        if (const auto team = game.server.accounts.character(Text(name))) return *team;
        throw Exception("Nobody is called " + name);
    }

private:
    void signIn() {
        const auto flow = std::make_shared<LoginFlow>(login());
        flow->SelectLogin(AccountType::Guest);
        flow->SelectGameServer(1);
        LoginStep::User::setSelectedGameServerIdx(1);
        owner->start(flow->StartLogin());
        // The flow runs on as a routine after `start` returns; a team list, even an empty one,
        // shows that the sign-in is through.
        EXPECT_TRUE(soon([this] { return login().teamList() != nullptr; }));
    }
    void create(const Character& character) {
        NetMsg::CreateTeam request;
        request.teamname = character.name;
        request.raceType = RaceType(character.race);
        request.skipTutorial = true;
        bool isMade = false;
        // A refusal leaves `isMade` false, so the wait below fails the test, and the level is not
        // set.
        NetMsgExtension::Request(request, [&](const NetMsg::CreateTeam::Result& reply) {
            isMade = reply.error == NetMsg::CreateTeam::Error::None;
        });
        ASSERT_TRUE(soon([&] { return isMade; }));
        // The request carries no level, so it is written straight into the server's record: Annika
        // gets 12, and Bertram, who names none, gets 1.
        theirs(character.name).team.level = character.level;
    }
};

} // namespace game
