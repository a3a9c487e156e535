#include "client/tools/sandbox/TestGame.h"

#include <memory>

#include "client/app/helpers/Singleton.h"
#include "engine/templates/Authored.h"

namespace game::Sandbox {

AUTHORED(TestGame, Component)

static std::unique_ptr<Singleton<TestGame>> holder;

void TestGame::OnLoad() {
    holder = std::make_unique<Singleton<TestGame>>(SingletonFindOption::FindOnce,
                                                   SingletonCreateOption::DontCreate);
}
TestGame* TestGame::instance() {
    if (!holder) OnLoad();
    return holder->GetInstance();
}

} // namespace game::Sandbox
