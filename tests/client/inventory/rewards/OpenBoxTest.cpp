#include "client/inventory/rewards/OpenAllItemBox.h"
#include "client/inventory/rewards/OpenBoxResultWindow.h"
#include "client/ui/windows/Window.h"
#include "messages/inventory/OpenBox.h"
#include "tests/support/PlayedField.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

using NetMsg::OpenBox;

// Boxes of a bag that the server knows as well.
class OpenBoxTest : public testing::Test {
protected:
    TestClient client;
    TestGame game;
    TestPlayer player{game, "Hunter", "Crusader"};
    const int32_t starters = static_cast<int32_t>(itemType("StarterBox"));
    const int32_t hunters = static_cast<int32_t>(itemType("HuntersBox"));
    OpenAllItemBox& panel =
        *Templates::make<OpenAllItemBox>("Ui/Widgets/OpenAllItemBox", WindowManager::instance()->root->object());

    void give(int32_t type, int32_t num) {
        mine().inventory.addMaterial(type, num);
        player.theirs().inventory.addMaterial(type, num);
    }
    void click(Component* control) {
        client.frames(2);
        Toast::SkipToast();
        client.click(control);
        client.until([] { return false; }, 0.5f);
    }
    OpenBoxResultWindow& result() { return *WindowManager::get<OpenBoxResultWindow>(true); }
    std::string shown() {
        std::string all;
        for (const Label* each : result().object()->allInTree<Label>()) all += each->text + "|";
        return all;
    }
    static std::string toast() {
        const auto* const shown = Scenes::find<Toast>();
        return shown ? shown->textUILabel->text : "";
    }
};

TEST_F(OpenBoxTest, OpensSeveralKindsTogether) {
    give(hunters, 1);
    give(starters, 60);
    panel.Show();
    panel.Add(hunters);
    panel.Add(starters);
    panel.Add(starters);
    EXPECT_EQ(panel.count(), 2);
    click(panel.btnOpenBox);
    EXPECT_EQ(mine().inventory.countMaterial(starters), 10);
    EXPECT_EQ(panel.openBoxItemTypeList(), std::vector{starters}) << "the others are used up";
    EXPECT_EQ(toast(), "All of them are open.");
    EXPECT_EQ(shown(), "");
    EXPECT_EQ(bytesOf(mine().inventory), bytesOf(player.theirs().inventory));
}

} // namespace
} // namespace game
