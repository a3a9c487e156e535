#include "engine/templates/Templates.h"

#include "core/generic/Enum.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

GAME_ENUM(Side, Left, Right)

class TabBar : public Component {
public:
    struct Tab {
        std::string key;
        Ref<Button> button;
        void authored(Authored& fields);
    };
    std::vector<Tab> tabs;
    std::vector<Ref<Button>> digits;
    Side side = Side::Left;
    int joins = 0;
    void onMessage(std::string_view name, const std::any&) override { joins += name == "OnJoin"; }
    COMPONENT
};
AUTHORED_RECORD(TabBar::Tab, key, button)
AUTHORED(TabBar, Component, tabs, several(3, digits), side)

class TitledList : public Component {
public:
    Ref<Label> title;
    COMPONENT
};
AUTHORED(TitledList, Component, title)

class TitledPage : public Component {
public:
    Ref<TitledList> list;
    Ref<Label> title, footer;
    Ref<Button> Btn_Help;
    COMPONENT
};
AUTHORED(TitledPage, Component, list, title, footer, optional(Btn_Help))

TEST(Templates, MakeAllPartsOfAClassWithoutAFile) {
    TestEngine engine;
    auto* page = Templates::make<TitledPage>("Ui/TitledPage", engine.canvas());
    EXPECT_EQ(page->title->text, "title");
    EXPECT_NE(page->title, page->list->title);
    EXPECT_FALSE(page->Btn_Help);
    EXPECT_EQ(Templates::make<TabBar>("Ui/TabBar", engine.canvas())->digits.at(2)->object()->name, "digits2");
    EXPECT_FALSE(Templates::make("Ui/Nothing", engine.canvas()));
}

TEST(Templates, BindPartsByName) {
    TestEngine engine;
    Templates::addFile("Ui/Panel", "Panel: Image\n  title:\n");
    Templates::addFile("Ui/Page.txt", R"(
page: TitledPage, Image
  Image.color 1 0 0
  list:
    title:
      text inner
  panel: @Ui/Panel
    title:
      text outer
    active false
  rest:
    ...:
)");
    auto* page = Templates::make<TitledPage>("ui/page", engine.canvas());
    EXPECT_EQ(page->list->title->text, "inner");
    EXPECT_EQ(page->title->text, "outer");
    EXPECT_FALSE(page->title->object()->active());
    EXPECT_EQ(page->footer->object()->path(), "canvas/page/rest/.../footer");
    EXPECT_EQ(page->object()->get<Image>()->color, (Color{1, 0, 0, 1}));
}

TEST(Templates, ReadListsAndCopyThem) {
    TestEngine engine;
    Templates::addFile("Ui/Menu", R"(
menu: TabBar
  side right
  tabs key Skill, button a
  tabs key Job, button b
  digits b
  a: Button, Image
    clickMessage OnJoin
  b: Button
)");
    SceneObject* menu = Templates::make("Ui/Menu", engine.canvas());
    SceneObject* twin = Templates::copy(*menu, engine.canvas());
    menu->destroyNow();
    auto* copy = twin->get<TabBar>();
    ASSERT_EQ(copy->tabs.size(), 2u);
    EXPECT_EQ(copy->tabs[1].key, "Job");
    EXPECT_EQ(copy->tabs[1].button->object()->parent(), twin);
    EXPECT_EQ(copy->digits.at(0), copy->tabs[1].button);
    EXPECT_EQ(copy->side, Side::Right);
    engine.click(copy->tabs[0].button);
    EXPECT_EQ(copy->joins, 1);
}

TEST(Templates, NameTheLineOfAFault) {
    TestEngine engine;
    const std::pair<const char*, const char*> cases[] = {
        {"a: Label\n  txt x\n", "line 2: no field txt"},
        {"a: Lable\n", "line 1: no component Lable"},
        {"a: Button\n\n  interactable 5\n", "line 3: "},
    };
    for (const auto& [text, message] : cases) {
        Templates::addFile("Ui/Faulty", text);
        try {
            Templates::make("Ui/Faulty", engine.canvas());
            ADD_FAILURE() << text;
        } catch (const FormatException& e) {
            EXPECT_TRUE(std::string(e.what()).starts_with(message)) << e.what();
        }
    }
}

} // namespace
} // namespace game
