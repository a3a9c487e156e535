#pragma once

#include "client/app/status/VersionCheckModule.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/view/BattleTime.h"
#include "client/net/session/Session.h"
#include "client/tools/sandbox/TestGame.h"
#include "core/time/DefaultTickProvider.h"
#include "data/framework/Data.h"
#include "engine/device/Application.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/login/TestEdition.h"
#include "tools/Client/SampleFiles.h"

namespace game {

// The client in one of the scenes that need no server, "Sandbox" or "Balance". What they set for the whole
// process is as before when it ends.
class OfflineScene {
public:
    TestEngine engine;
    TestEdition edition;

    explicit OfflineScene(const char* name) {
        Folders::program = sampleDataDir().parent_path();
        useSampleFiles();
        Application::isDevelopment = true;
        Sandbox::TestGame::OnLoad();
        const Ref<Scene> scene = Scenes::load(name);
        engine.soon([&] { return scene->done; });
    }
    ~OfflineScene() {
        Scenes::clear();
        FrameLoop::step(0);
        Session::release();
        VersionCheckModule::statusFile.clear();
        CombatantHud::ShowAlways = Application::isDevelopment = false;
        BattleTime::init();
        Sandbox::TestGame::OnLoad();
        TimeUtil::Init(std::make_shared<DefaultTickProvider>(), DateTimeKind::Utc, TimeUtil::timebasis());
        Data::Clear();
    }
};

} // namespace game
