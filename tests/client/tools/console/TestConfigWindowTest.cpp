/*
 * Tests the settings that a scenario asks for, first as plain data and then through the window
 * that shows them. A Config holds named entries with their values, and the window writes each
 * change straight into it, so confirming only calls back and hides the window. The window tests
 * share one Config between the test and the window, add entries to it, show it and compare both
 * sides.
 */
#include "client/tools/console/TestConfigWindow.h"

#include "client/ui/sliders/OptionSlider.h"
#include "client/ui/tabs/TabMenu.h"
#include "engine/ui/layout/Flow.h"
#include "tests/support/client/TestConsole.h"

namespace game {
namespace {

using Config = TestConfigWindow::Config;
using Numbers = std::vector<int32_t>;

TEST(TestConfig, GivesBackWhatWasAddedFirst) {
    Config config;
    config.AddToggle("count", true);
    // The name "count" already belongs to the toggle, so this slider is dropped: five calls leave
    // four entries. Asking for a slider of that name then gives 0, not 1.
    config.AddSlider("count", 1, 10000, 1);
    config.AddMultiSelect("levels", Numbers{0, 5, 10});
    config.AddMultiSelect("none", Numbers());
    config.AddSingleSelect("one", Numbers{3, 4});
    EXPECT_EQ(config.configs.size(), 4u);
    EXPECT_TRUE(config.GetToggle("count"));
    EXPECT_EQ(config.GetSlider("count"), 0);
    // A multiple choice begins with everything selected and a single choice with nothing, for
    // which 0 is given back. Selecting the entry at index 1 then gives 4.
    EXPECT_EQ(config.GetMultiSelecteds<int32_t>("levels"), (Numbers{0, 5, 10}));
    EXPECT_EQ(config.GetMultiSelecteds<int32_t>("none"), Numbers());
    EXPECT_EQ(config.GetSingleSelected<int32_t>("one"), 0);
    config.Get("one", TestConfigWindow::ConfigType::SingleSelect)->list[1].selected = true;
    EXPECT_EQ(config.GetSingleSelected<int32_t>("one"), 4);
    // The list has to be read as the type it was added with. A wrong kind of entry or an unknown
    // name does not throw, but gives false.
    EXPECT_THROW(config.GetMultiSelecteds<float>("levels"), InvalidCastException);
    EXPECT_FALSE(config.GetToggle("levels") || config.GetToggle("absent"));
}

class TestConfigWindowTest : public testing::Test {
protected:
    TestClient client;
    TestConsole master;
    TestConfigWindow& window = *master.console.configWnd;
    const std::shared_ptr<Config> config = std::make_shared<Config>();
    int32_t confirmed = 0;

    void show() {
        if (!Console::IsActive()) Console::Show(true);
        // Counts a confirmation only if the callback gets the very Config that was shown, so a
        // copy would leave the number at 0.
        Console::ShowConfigWindow(config, [this](Config& chosen) { confirmed += &chosen == config.get(); });
        client.frames(2);
    }
    template <class T>
    T& row(std::size_t idx) {
        // The index counts the widgets of type T over the whole window, not within one entry, and
        // it is not checked. With a toggle first and three levels after it, TabMenu 0 is the
        // toggle and TabMenu 2 is the level 5.
        return *window.widgetRoot->object()->allInTree<T>()[idx];
    }
};

TEST_F(TestConfigWindowTest, ChangesTheValuesAtOnce) {
    config->AddToggle("report", false);
    config->AddMultiSelect("levels", Numbers{0, 5, 10});
    config->AddSlider("time", 3, 10, 3);
    config->AddSingleSelect("hidden", Numbers{1});
    show();
    // One for the toggle and three for the levels. The single choice has only one value, so there
    // is nothing to choose and it gets no button.
    EXPECT_EQ(window.widgetRoot->object()->allInTree<TabMenu>().size(), 4u);
    client.click(&row<TabMenu>(0));
    client.click(&row<TabMenu>(2));
    EXPECT_TRUE(config->GetToggle("report"));
    EXPECT_EQ(config->GetMultiSelecteds<int32_t>("levels"), (Numbers{0, 10}));
    OptionSlider& slider = row<OptionSlider>(0);
    client.click(slider.plus);
    EXPECT_EQ(slider.tmp_label->text, "time : 4");
    EXPECT_EQ(confirmed, 0);
    client.click(window.Btn_Confirm);
    EXPECT_EQ(confirmed, 1);
    EXPECT_FALSE(window.object()->activeSelf());
    show();
    // The window is shown again from the same Config, so the changed values are there and not the
    // defaults.
    EXPECT_EQ(row<OptionSlider>(0).value(), 4);
    EXPECT_TRUE(row<TabMenu>(0).selected());
}

TEST_F(TestConfigWindowTest, AValueBeyondItsRangeStaysUntilItIsChanged) {
    config->AddSlider("grade", 1, 15, 0);
    config->AddSlider("lock", 0, 2, 3);
    show();
    // Both defaults lie outside their ranges, 0 below 1 and 3 above 2. Showing them must not pull
    // them in.
    EXPECT_EQ(config->GetSlider("grade"), 0);
    EXPECT_EQ(config->GetSlider("lock"), 3);
    OptionSlider& slider = row<OptionSlider>(0);
    EXPECT_EQ(slider.tmp_label->text, "grade : 0");
    client.click(slider.tmp_label); // a number by the keys
    client.frames(2);
    NumPad& keys = *master.console.numPad;
    // Two nines make 99, which is cut to the upper end of the range, 15.
    for (const char* const key : {"9", "9"}) client.click(keys.btnParents->child(key));
    client.click(keys.Btn_Confirm);
    EXPECT_EQ(config->GetSlider("grade"), 15);
    EXPECT_EQ(slider.tmp_label->text, "grade : 15");
}

} // namespace
} // namespace game
