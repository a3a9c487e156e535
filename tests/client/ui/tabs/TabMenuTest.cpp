/*
 * Checks a single tab and the group that keeps one of several selected. A tab on its own turns on
 * and off with each click, while in a group a click selects it, puts out the one before and tells
 * OnTabChanged, unless OnTabCheck refuses. BookWindow holds both kinds: two tabs in a group and a
 * lamp outside it. Other tests drive tabs made from a template or tied to an enum table.
 */
#include "client/ui/tabs/TabMenu.h"

#include "client/assets/text/LabelLocalFormat.h"
#include "client/ui/states/EnumTable.h"
#include "client/ui/tabs/TabMenuGroup.h"
#include "client/ui/windows/WidgetWindow.h"
#include "core/generic/Enum.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Label.h"
#include "tests/support/TestClient.h"

namespace game {

// Turns its pages with tabs. It has no template.
class BookWindow : public WidgetWindow {
public:
    Ref<TabMenu> Tab_News, Tab_Rules, lamp;
    TabMenuGroup tabs;
    std::string story;

    void onCreate() override {
        // The fields listed in AUTHORED are filled before onCreate() runs, so the tabs are there.
        // The group puts up with a null entry.
        tabs.init({Tab_News, Tab_Rules, nullptr});
        tabs.OnTabChanged = [this](TabMenu& tab) { story += tab.getText() + " "; };
        // Selecting by code does not call OnTabChanged, although it is set already: story starts
        // empty.
        tabs.setSelected(Tab_News);
    }
    COMPONENT
};
AUTHORED(BookWindow, WidgetWindow, Tab_News, Tab_Rules, lamp)

// Writes down what it is told.
class TextMark : public IImageMark {
public:
    std::string text;
    void OnApply(const std::string& newText) override { text = newText; }
    COMPONENT
};
AUTHORED(TextMark, IImageMark)

namespace {

GAME_ENUM(Page, Map, List)

bool isLit(const TabMenu& tab) {
    // Needs at least one object in on.
    return tab.selected() && tab.on[0]->active();
}

TEST(TabMenu, TurnsWithEachClick) {
    TestClient client;
    auto* window = WindowManager::open<BookWindow>();
    client.frames(1);
    EXPECT_FALSE(isLit(*window->lamp));
    client.click(window->lamp);
    EXPECT_TRUE(isLit(*window->lamp));
    client.click(window->lamp);
    EXPECT_FALSE(isLit(*window->lamp));
}

TEST(TabMenu, ShowsItsStateAndItsText) {
    TestEngine engine;
    Templates::addFile("Ui/Tab", R"(
tab: TabMenu, Image
  selected true
  on bright
  off dark
  off shade
  imageMarks pin
  bright:
    caption: Label, LabelLocalFormat
  dark:
    caption: Label
  shade:
  pin: TextMark
)");
    SceneObject* object = Templates::make("Ui/Tab", engine.canvas());
    // Both are made before the loop begins, so the copy still starts out selected, and its
    // references must lead to its own children.
    for (SceneObject* each : {object, Templates::copy(*object, engine.canvas())}) {
        auto* tab = each->get<TabMenu>();
        const auto shown = [&] {
            std::string names;
            for (const SceneObject* child : each->children()) {
                if (child->active()) names += child->name + " ";
            }
            return names;
        };
        EXPECT_EQ(shown(), "bright pin ");
        tab->setSelected(false);
        EXPECT_EQ(shown(), "dark shade pin ");

        struct News : ITabData {
            std::string getText() const override { return "News"; }
        };
        // News is a temporary that ends with this statement, so its text has to be taken during
        // the call.
        tab->init(News());
        EXPECT_EQ(each->getInTree<TextMark>()->text, "News");
        EXPECT_EQ(tab->getText(), "News");
        tab->setSelected(true); // the other label, which would show a text of its own
        EXPECT_EQ(tab->getText(), "News");
        EXPECT_TRUE(each->getInTree<LabelLocalFormat>()->textSetByCode);
    }
}

TEST(TabMenu, SwitchesTheStatesOfATable) {
    TestEngine engine;
    UI::EnumTable pages{EnumUtil<Page>::table()};
    const auto make = [&](const char* name) { return SceneObject::create(name, engine.canvas()); };
    SceneObject *map = make("map"), *list = make("list");
    auto &showMap = make("showMap")->need<TabMenu>(), &showList = make("showList")->need<TabMenu>();
    // Moved aside so that the two tabs do not overlap and each click meets the right one.
    Rect::of(*showList.object()).anchoredPosition = {300, 0};
    pages.Set(Page::Map, {map});
    pages.Set(Page::List, {list});
    pages.SetTab(Page::Map, &showMap);
    pages.SetTab(Page::List, &showList);
    pages.SetTabActive([](const auto&) { return true; });
    pages.SetState(Page::Map);
    engine.frames(1);
    for (int i = 0; i < 2; ++i) { // again: it stays
        engine.click(&showList);
        EXPECT_TRUE(list->active() && !map->active());
        EXPECT_TRUE(showList.selected() && !showMap.selected());
    }
    // A state without objects, and a neighbour without a callback, must not keep showMap from
    // being selected.
    pages.Set(Page::Map, {});
    showList.callback = nullptr;
    engine.click(&showMap);
    EXPECT_TRUE(showMap.selected());
}

TEST(TabMenu, MayBePutAwayByItsClick) {
    TestClient client;
    auto* window = WindowManager::open<BookWindow>();
    client.frames(1);
    // The callback is cleared and its tab destroyed while it runs, yet it still uses the captured
    // window. The tab therefore has to call a copy and touch nothing of itself afterwards.
    window->lamp->callback = [&](TabMenu& tab) {
        tab.callback = nullptr;
        tab.object()->destroyNow();
        window->story += "gone";
    };
    client.click(window->lamp);
    EXPECT_EQ(window->story, "gone");
    EXPECT_FALSE(window->lamp);
}

// --- One of several ---

TEST(TabMenuGroup, SelectsTheClickedTab) {
    TestClient client;
    auto* window = WindowManager::open<BookWindow>();
    client.frames(1);
    EXPECT_TRUE(isLit(*window->Tab_News));
    EXPECT_EQ(window->story, "");
    client.click(window->Tab_Rules);
    client.click(window->Tab_Rules); // tells of that too
    EXPECT_EQ(window->story, "Rules Rules ");
    EXPECT_EQ(window->tabs.selected(), window->Tab_Rules);
    EXPECT_FALSE(isLit(*window->Tab_News));

    // A refused click leaves the selection and the story as they were.
    window->tabs.OnTabCheck = [&](const TabMenu& tab) { return &tab != window->Tab_News; };
    client.click(window->Tab_News);
    EXPECT_EQ(window->story, "Rules Rules ");
    EXPECT_TRUE(isLit(*window->Tab_Rules));

    window->tabs.setSelected(nullptr);
    EXPECT_EQ(window->tabs.selected(), nullptr);
    // Hides the tabs of the group; the lamp is not one of them and stays.
    window->tabs.setActive(false);
    EXPECT_FALSE(window->Tab_News->object()->active());
    EXPECT_TRUE(window->lamp->object()->active());
}

} // namespace
} // namespace game
