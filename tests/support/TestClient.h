/*
 * Builds the session and the window manager on top of the engine's empty scene. The destructor's
 * body runs before the texts and the base class go, so buttons and session are released while the
 * scene is still there.
 */
#pragma once

#include <memory>

#include "client/net/session/Session.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/WindowManager.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"

namespace game {

// A signed-in player in a scene with the game's windows.
class TestClient : public TestEngine {
public:
    TestTexts texts;

    explicit TestClient(LanguageType language = LanguageType::English) : texts(language) {
        Folders::program = sampleDataDir().parent_path();
        Session::init().teamInfo = std::make_shared<TeamInfo>();
        Templates::make<WindowManager>("Ui/WindowManager", nullptr);
    }
    ~TestClient() {
        CloseBtn::Clear();
        Session::release();
    }
};

} // namespace game
