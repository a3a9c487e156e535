#pragma once

#include "client/app/status/VersionCheckModule.h"
#include "client/login/LoginScene.h"
#include "client/login/panels/LoginSceneUI.h"
#include "client/net/session/Session.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "engine/device/Preferences.h"
#include "server/GameServer.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestGame.h"
#include "tests/support/login/StatusFile.h"
#include "tests/support/login/TestEdition.h"
#include "tools/Client/SampleFiles.h"

namespace game {

// The whole client from its start on, with the sample game's server. What a player sees is found by name.
class TitleScreen {
public:
    TestEngine engine;
    TestEdition edition;
    TestGame game;

    TitleScreen() {
        Folders::program = sampleDataDir().parent_path();
        useSampleFiles();
        VersionCheckModule::testLoginServer = game.server.wire.address();
    }
    ~TitleScreen() {
        Session::release();
        VersionCheckModule::testLoginServer.clear();
        VersionCheckModule::statusFile.clear();
        Preferences::remove("language");
    }

    // Puts these settings in place of the sample game's.
    void settings(const std::string& text) { writeStatus(text); }
    void begin() {
        const Ref<Scene> scene = Scenes::load("LoginScene");
        engine.soon([&] { return scene->done; });
    }

    static SceneObject* find(std::string_view name) { return Scenes::findObject(name); }
    bool comes(std::string_view name) {
        return engine.soon([=] { return find(name) != nullptr; });
    }
    // Waits until it may be pressed.
    void press(std::string_view name) {
        const auto isReady = [=] {
            const SceneObject* const object = find(name);
            const auto* const button = object ? object->get<ButtonHandler>() : nullptr;
            return object && (!button || button->interactable()) && Pointer::reaches(*object);
        };
        ASSERT_TRUE(engine.soon(isReady)) << name;
        engine.click(find(name));
    }
    // The text of the title screen's message; empty without one.
    static std::string message() {
        const auto* const window = Scenes::find<LoginMessageWindow>();
        return window ? window->msgText->text : "";
    }
    std::string nextMessage() {
        engine.soon([] { return !message().empty(); });
        return message();
    }
    static LoginSceneUI& ui() { return *Scenes::find<LoginSceneUI>(); }
};

} // namespace game
