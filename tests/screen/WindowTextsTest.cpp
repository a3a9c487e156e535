// Windows as players see them who read Korean.
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"

namespace game {

// One row of the shop below. Its fields are listed again in the AUTHORED line, as are those of
// both windows.
class SmithRow : public Component {
public:
    Ref<Image> icon;
    Ref<Label> tmp_name, tmp_desc;
    Ref<Button> Btn_Buy;
    COMPONENT
};
class SmithWindow : public WidgetWindow {
public:
    Ref<SmartGrid> grid;
    Ref<Button> Btn_Close;
    void DoInvalidate() override;
    COMPONENT
};
class HowManyWindow : public ModalWindow {
public:
    Ref<Label> tmp_price;
    Ref<Button> Btn_Cancel, Btn_Buy;
    // The 1500 is only put into the text here; nothing is charged.
    void DoInvalidate() override { tmp_price->setText(textOf("pointtexts", RewardType::Gold, {1500})); }
    COMPONENT
};
// The row type named for grid must be the one that SetData fills and the test asks for with get.
AUTHORED(SmithRow, Component, icon, tmp_name, tmp_desc, Btn_Buy)
AUTHORED(SmithWindow, WidgetWindow, rows<SmithRow>(grid), Btn_Close)
AUTHORED(HowManyWindow, ModalWindow, tmp_price, Btn_Cancel, Btn_Buy)

void SmithWindow::DoInvalidate() {
    const std::vector<ItemType> wares{ItemType{1}, ItemType{4}, ItemType{47}, ItemType{51}};
    grid->SetData<SmithRow>(wares, [](ItemType type, SmithRow& row) {
        const ItemData* const item = Data::GetItemData(type);
        // A type without data leaves its row as it was made, instead of ending the whole list.
        if (!item) return;
        row.icon->sign = Look::signOf(item->strId.get());
        row.tmp_name->setText(textOf("itemnames", item->strId));
        row.tmp_desc->setText(textOf("itemkinds", item->kindType));
        // The price of 100 lies below the 500 gold that the test gives.
        offer(row.Btn_Buy, true, needGold(100));
        opens<HowManyWindow>(row.Btn_Buy);
    });
}

namespace {

TEST(WindowTexts, AreSeenInKorean) {
    const SampleData data;
    TestClient client(LanguageType::Korean);
    TestWindow window{client};
    if (!window) GTEST_SKIP() << "no display";
    Scenes::load("SampleField");
    client.frames(2);
    Templates::make<WindowManager>("Ui/WindowManager", nullptr);
    // These windows exist only in this test, so their titles are added by hand, before the first
    // one opens.
    client.texts.set("windownames", "SmithWindow", "대장간");
    client.texts.set("windownames", "HowManyWindow", "몇 개를 살까요?");
    mine().setPoint(RewardType::Gold, 500);
    auto* smith = WindowManager::open<SmithWindow>();
    window.look("korean-window");
    // A real click, so the picture also shows that the row's button leads to the modal window.
    client.click(smith->grid->getFirst()->get<SmithRow>()->Btn_Buy);
    window.look("korean-modal");
    CloseBtn::Clear();
    MessageWindow::ShowYesNo("sample.sell", {});
    window.look("korean-question");
}

// What look() finds are texts that are cut.
TEST(WindowTexts, FitTheMainWindowsInKorean) {
    PlayedField play("Village", "Crusader", 12);
    // Korean has to be in place before any window opens and reads its texts.
    const TestTexts korean(LanguageType::Korean);
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    // The pet, the sword and the ring are there before the windows open, so that these have more
    // to show.
    play.player.bringPet("Owl");
    addItem("FineSword_A", 9001);
    mine().tempInventory.addItem(makeItem("CopperRing", 9002));
    for (const char* name : {"CharacterWindow", "SkillWindow", "QuestWindow", "PetWindow", "CollectionWindow",
                             "EncyclopediaWindow", "ItemCraftWindow", "StorageWindow", "AchievementWindow",
                             "MailWindow", "GuildWindow", "RankWindow", "OptionWindow"}) {
        // Windows are opened by name and not closed here. The first one that does not open ends
        // the test.
        ASSERT_TRUE(WindowManager::open(name, true)) << name;
        play.client.wait(0.6f);
        window.look(std::string("korean-") + name);
    }
}

} // namespace
} // namespace game
