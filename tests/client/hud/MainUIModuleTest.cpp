#include "client/hud/MainUIModule.h"

#include "client/app/loading/SceneType.h"
#include "client/app/modules/ModuleManager.h"
#include "client/ui/windows/IMainUI.h"
#include "data/field/FieldData.h"
#include "engine/templates/Authored.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

// The interface is made from a template and cannot be given a log of its own, so it writes into
// this one.
std::string log;

class PlainMainUI : public Component, public IMainUI {
public:
    void init() override { log += "init "; }
    void setFieldData(const FieldData& field) override { log += *field.id + " "; }
    void clear() override { log += "clear "; }
    void openMainMenu() override { log += "menu "; }
    COMPONENT
};
AUTHORED(PlainMainUI, Component)

TEST(MainUIModule, TheInterfaceStaysFromFieldToField) {
    TestClient client;
    client.canvas()->add<Component>()->start(ModuleManager::AddModule<MainUIModule>());
    MainUIModule& module = *MainUIModule::Instance;
    TeamInfo& team = *Session::getTeamInfo();
    // A template that cannot be read leaves no interface behind, and the next login tries again.
    Templates::addFile("UI/MainUI", "damaged");
    module.OnLogIn(team);
    EXPECT_FALSE(IMainUI::instance);
    Templates::addFile("UI/MainUI", "MainUI: PlainMainUI\n");
    module.OnLogIn(team);
    // The second login finds the interface in place, so the log holds each call just once.
    module.OnLogIn(team);
    FieldData field;
    field.id = "WolfMeadow";
    module.OnBattleStageInit(field);
    module.OnBattleStageRelease(SceneType::Battle, &field);
    EXPECT_EQ(log, "menu init WolfMeadow clear ");

    // On the way to a scene without battle the interface goes, which takes a frame. A later
    // release has to cope without it.
    module.OnBattleStageRelease(SceneType::SelectScene, nullptr);
    client.frames(1);
    EXPECT_FALSE(IMainUI::instance);
    module.OnBattleStageRelease(SceneType::Battle, &field);
    module.OnLogIn(team);
    EXPECT_TRUE(IMainUI::instance);
}

} // namespace
} // namespace game
