// Walks through the interface by the paths of its buttons. TestScenario_Recorder tells them.
#include "client/tools/scenarios/TestScenarioBase.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "core/generic/EventLink.h"
#include "data/field/FieldData.h"

namespace game {

// Tells of each button that refuses a click, and stops the run at its end.
class MenuScenario : public TestScenarioBase {
public:
    Routine DoTest(std::shared_ptr<Context>, std::shared_ptr<Config>) override {
        // The link is a local of the routine, so it is there before the first click and lasts
        // until play() is over. A refused click is logged as an error, and the walk goes on.
        const EventLink refusals(ButtonHandler::OnButtonClick, [this](SceneObject& button, bool disabled) {
            if (disabled) Log(button.name + " disabled", LogMessageType::Error);
        });
        co_await play();
        // Reached when play() has returned, so a derived class need not stop the run itself.
        Stop(false);
    }

protected:
    virtual Routine play() = 0;
    Routine waitForBattle(BattleType type) {
        // The type is captured by value, because the predicate is asked after this method has
        // returned its routine.
        return WaitForBattleStage(20, [type](const FieldData& field) { return field.type == type; });
    }
};

static std::string menu(const char* button) {
    return std::string("WindowManager/root/MainMenuWindow/") + button;
}

// Climbs the tower for a while, and takes what that has brought.
class TestScenario_InfTowerDungeon : public MenuScenario {
public:
    COMPONENT

protected:
    Routine play() override {
        // This window is used twice, to start the climb and, back in the field, to close it.
        const std::string window = menu("battleWindowPivot/InfTowerWindow/panel/");
        co_await ClickBtns(false, 0, 3,
                           {menu("btnGrid/tabBattleMenu"), menu("BattleMenu/Btn_INFINITE"),
                            window + "stageList/floor1", window + "Btn_Start"});
        // The main menu has the same paths in the field and in battle. Without this wait the click
        // on auto battle could reach the field that he is about to leave.
        co_await waitForBattle(BattleType::InfTowerDungeon);
        co_await ClickBtns(true, 60, 20, {menu("heroControlWidget/autoBattle")});
        co_await ClickBtns(true, 60, 3, {menu("ways/Btn_Exit")});
        co_await ClickYes();
        co_await ClickBtns(true, 60, 3, {"WindowManager/root/InfTowerDungeonResult/.../Btn_Return"});
        // The result window leads back to the field, and the last click has to wait for the menu
        // there.
        co_await waitForBattle(BattleType::Field);
        co_await ClickBtns(true, 5, 3, {window + "Btn_Close"});
    }
};
AUTHORED(TestScenario_InfTowerDungeon, TestScenarioBase)

class TestScenario_SkillWindow : public MenuScenario {
public:
    COMPONENT

protected:
    Routine play() override {
        const std::string window = "WindowManager/root/SkillWindow/.../", close = "WindowManager/CloseBtn";
        // The path of the close button stands twice at the end, so it is clicked twice in a row.
        co_await ClickBtns(false, 0, 3,
                           {menu("btnGrid/tabMainMenu"), menu("MenuWindow/Btn_Skill"), window + "Tab_Job",
                            window + "Item_00", window + "Btn_LevelUp", close, close});
    }
};
AUTHORED(TestScenario_SkillWindow, TestScenarioBase)

// Looks at goods of several kinds. What it taps asks before anything is bought.
class TestScenario_Store : public MenuScenario {
public:
    COMPONENT

protected:
    Routine play() override {
        const std::string window = "WindowManager/root/StoreWindow/.../";
        std::vector<std::string> paths{menu("btnGrid/Btn_Store")};
        // A tab may name the same item several times; each mention is a tap of its own.
        const std::pair<const char*, std::vector<std::string>> tabs[] = {
            {"Tab_Crystal", {"Item_05", "Item_05", "Item_05"}},
            {"Tab_Gold", {"Item_03", "Item_03", "Item_03", "Item_03"}},
            {"Tab_Summon", {"Item_02", "Item_02"}},
            {"Tab_Costume", {"Item_00"}}};
        // The whole walk is put together first and then clicked in one go. Each item is followed
        // by the button that closes the confirmation, so that the next tap finds the store again.
        // The ten items make 20 clicks, and with four tabs, the way in and the way out that is 26.
        for (const auto& [tab, goods] : tabs) {
            paths.push_back(window + tab);
            for (const std::string& each : goods) {
                paths.push_back(window + each);
                paths.emplace_back("WindowManager/root/StoreConfirmWindow/Btn_Close");
            }
        }
        paths.push_back("WindowManager/CloseBtn");
        co_await ClickBtns(false, 0, 5, paths);
    }
};
AUTHORED(TestScenario_Store, TestScenarioBase)

} // namespace game
