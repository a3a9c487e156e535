/*
 * Checks a bar that makes one tab per piece of data, marks one of them and reports choices to a
 * callback. Book opens a window with such a bar, fills it through show() and writes what the
 * callback hears into story, while tabs() reads the marks from the scene. Comparing both strings
 * tells a mark that moved silently from one that was reported. The scrolling test builds its bar
 * from a template instead, and the last tests turn to layouts and item tabs.
 */
#include "client/ui/tabs/TabMenuGroupWidget.h"

#include "client/ui/tabs/ItemTabs.h"
#include "client/ui/windows/WidgetWindow.h"
#include "data/items/GradeType.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/Flow.h"
#include "engine/ui/layout/GridLayout.h"
#include "tests/support/TestClient.h"

namespace game {

class ChapterWindow : public WidgetWindow {
public:
    Ref<TabMenuGroupWidget> chapters;
    COMPONENT
};
AUTHORED(ChapterWindow, WidgetWindow, chapters)

// A badge that counts how often it was asked for.
class TestBadge : public INotifierWidget {
public:
    int registered = 0;
    void Register() override { ++registered; }
    COMPONENT
};
AUTHORED(TestBadge, INotifierWidget)

namespace {

// The same chapter is the same tab, whichever list it comes in.
class Chapter : public ITabData {
public:
    const int number;
    explicit Chapter(int number) : number(number) {}
    std::string getText() const override { return std::to_string(number); }
    // The cast is unchecked, so other must be a Chapter as well; anything else would be undefined
    // behaviour.
    bool isSame(const ITabData& other) const override {
        return number == static_cast<const Chapter&>(other).number;
    }
};
using Chapters = std::vector<std::shared_ptr<Chapter>>;

class Book {
public:
    // Built in this order: the client has to run before the window opens in it, and bar is read
    // from the window.
    TestClient client;
    ChapterWindow* window = WindowManager::open<ChapterWindow>();
    TabMenuGroupWidget* bar = window->chapters;
    std::string story;

    static Chapters chapters(std::initializer_list<int> numbers) {
        Chapters chapters;
        for (const int number : numbers) chapters.push_back(std::make_shared<Chapter>(number));
        return chapters;
    }
    void show(int defaultIdx, const Chapters& chapters, std::function<bool(const Chapter&)> isValid = {}) {
        // Cleared before init(), which may call back while it runs; clearing later would lose that
        // entry.
        story.clear();
        bar->init([this](const auto& chapter) { story += chapter->getText() + " "; }, defaultIdx, chapters,
                  std::move(isValid));
        client.frames(1);
    }
    // The tabs that the player sees; the selected one in brackets.
    std::string tabs() const {
        std::string texts;
        for (const auto* tab : bar->object()->allInTree<TabMenu>()) {
            texts += tab->selected() ? "[" + tab->getText() + "] " : tab->getText() + " ";
        }
        return texts;
    }
    TabMenu* tab(std::size_t i) const { return bar->object()->allInTree<TabMenu>()[i]; }
};

// Index 1 is chapter 2, reported at once. Each click on tab 3, chapter 4, is reported too, even
// when it is selected already, so story reads 2 4 4.
TEST(TabMenuGroupWidget, HasATabForEachPieceOfData) {
    Book book;
    EXPECT_FALSE(book.bar->IsInited());
    const Chapters five = Book::chapters({1, 2, 3, 4, 5});
    book.show(1, five);
    EXPECT_EQ(book.tabs(), "1 [2] 3 4 5 ");
    EXPECT_EQ(book.story, "2 ");
    book.client.click(book.tab(3));
    book.client.click(book.tab(3));
    EXPECT_EQ(book.tabs(), "1 2 3 [4] 5 ");
    EXPECT_EQ(book.story, "2 4 4 ");
    EXPECT_EQ(book.bar->GetSelected<Chapter>(), five[3]);

    // Chapter 4 is not in this list, so the default index decides again.
    book.show(0, Book::chapters({7}));
    EXPECT_EQ(book.tabs(), "[7] ");
    EXPECT_EQ(book.bar->GetDatas().size(), 1);
    book.show(0, {});
    EXPECT_EQ(book.tabs(), "");
    EXPECT_EQ(book.story, "");
}

// When the default index names no tab on offer, the first one left is taken: index 2 is chapter 3,
// which the second case rules out, so chapter 1 is selected. With nothing left, or with index -1,
// nothing is selected and the callback stays silent.
TEST(TabMenuGroupWidget, SelectsWhatCanBeOffered) {
    struct Case {
        int defaultIdx;
        std::function<bool(const Chapter&)> isValid;
        const char* tabs;
        const char* story;
    };
    const Case cases[] = {
        {2, {}, "1 2 [3] ", "3 "},
        {2, [](const Chapter& each) { return each.number < 3; }, "[1] 2 ", "1 "},
        {0, [](const Chapter& each) { return each.number > 1; }, "[2] 3 ", "2 "},
        {1, [](const Chapter&) { return false; }, "", ""},
        {9, {}, "[1] 2 3 ", "1 "}, // past the end
        {-1, {}, "1 2 3 ", ""},
    };
    for (const Case& each : cases) {
        Book book;
        book.show(each.defaultIdx, Book::chapters({1, 2, 3}), each.isValid);
        EXPECT_EQ(book.tabs(), each.tabs) << each.defaultIdx;
        EXPECT_EQ(book.story, each.story) << each.defaultIdx;
    }
}

TEST(TabMenuGroupWidget, KeepsTheSelectionInANewList) {
    Book book;
    book.show(1, Book::chapters({1, 2, 3}));
    // Chapter 2 is a new object here but the same by isSame(). It stays selected without a call,
    // whereas a choice by the default index would have been reported.
    book.show(0, Book::chapters({2, 3, 4, 5}));
    EXPECT_EQ(book.tabs(), "[2] 3 4 5 "); // the mark goes with it
    EXPECT_EQ(book.story, "");
    book.show(0, Book::chapters({3, 4}));
    EXPECT_EQ(book.tabs(), "[3] 4 ");
    EXPECT_EQ(book.story, "3 ");

    book.bar->init([](const auto&) {}, -1, TabDataGrade::getGradesRange(GradeType::C, GradeType::None));
    EXPECT_EQ(book.bar->GetSelected<Chapter>(), nullptr); // of another kind
}

TEST(TabMenuGroupWidget, IsSelectedByItsData) {
    Book book;
    const Chapters three = Book::chapters({1, 2, 3});
    book.show(0, three);
    book.bar->SetSelected(three[2]);
    EXPECT_EQ(book.tabs(), "1 2 [3] ");
    book.bar->SetSelected(std::make_shared<Chapter>(1)); // not the very one
    EXPECT_EQ(book.tabs(), "1 2 [3] ");
    // Null takes the mark off without a call, but GetSelected() goes on returning the last
    // chapter. Filling in the same list again then neither falls back to index 0 nor restores the
    // mark.
    book.bar->SetSelected(nullptr);
    EXPECT_EQ(book.tabs(), "1 2 3 ");
    EXPECT_EQ(book.bar->GetSelected<Chapter>(), three[2]);
    EXPECT_EQ(book.story, "1 3 ");
    book.show(0, three);
    EXPECT_EQ(book.tabs(), "1 2 3 "); // nobody has selected one since
}

TEST(TabMenuGroupWidget, MayBeFilledOrPutAwayByItsCallback) {
    Book book;
    // The callback refills the bar while the outer init() is still running, and the inner list has
    // to win. Its index of -1 selects nothing, so no further call follows.
    book.bar->init([&](const auto&) { book.show(-1, Book::chapters({8, 9})); }, 0, Book::chapters({1}));
    EXPECT_EQ(book.tabs(), "8 9 ");
    // Chapter 5 is selected inside init(), so the bar is destroyed during its own call and must
    // not touch itself afterwards. The window's Ref then reads as empty.
    book.bar->init([&](const auto&) { book.bar->object()->destroyNow(); }, 0, Book::chapters({5}));
    EXPECT_FALSE(book.window->chapters);
}

TEST(TabMenuGroupWidget, ScrollsToWhatIsSelected) {
    TestEngine engine;
    for (const bool vertical : {true, false}) {
        // The lines added at the end return to the indentation of bar, and in the horizontal case
        // then to that of view, so their order matters.
        Templates::addFile("Ui/Bar", std::string(R"(
view: ScrollView, Image
  box width 120 height 120
  content bar
  bar: TabMenuGroupWidget, GridLayout
    box left 0 top 0 width 100 height 100
    cellSize 100 100
    spacing 0 0
    tab: TabMenu, Image
      notifier badge
      badge: TestBadge
)") + (vertical ? "    fixedColumns 1\n    fitHeight true\n"
                : "    fixedRows 1\n    fitWidth true\n  ScrollView.horizontal true\n"
                  "  ScrollView.vertical false\n"));
        auto* view = Templates::make("Ui/Bar", engine.canvas())->get<ScrollView>();
        auto* bar = view->object()->getInTree<TabMenuGroupWidget>();
        const Chapters chapters = Book::chapters({0, 1, 2, 3, 4, 5});
        bar->init([](const auto&) {}, 0, chapters);
        // The share of the way from the first tab. For the vertical bar y is 1 at the top, so it
        // is turned round.
        const auto place = [&] {
            const Vector2 position = view->normalizedPosition();
            return vertical ? 1 - position.y : position.x;
        };
        // The shares are the index divided by 4, capped at 1: index 2 gives 0.5, index 4 gives 1
        // and so does index 5.
        const std::pair<int, float> places[] = {{0, 0}, {1, 0.25f}, {2, 0.5f}, {4, 1}, {5, 1}};
        for (const auto& [idx, share] : places) {
            bar->SetSelected(chapters[idx]);
            EXPECT_FLOAT_EQ(place(), share) << idx;
        }
        // Five selections later, each badge has still been registered just once.
        for (const auto* badge : bar->object()->allInTree<TestBadge>()) EXPECT_EQ(badge->registered, 1);
        bar->SetSelected(nullptr);
        EXPECT_FLOAT_EQ(place(), 0);
        view->object()->destroyNow();
    }
}

// --- Tabs for items ---

class TestGradeMark : public IGradeMark {
public:
    GradeType grade = GradeType::None;
    GradeType Grade() const override { return grade; }
    void Set(GradeType newGrade, bool) override { grade = newGrade; }
    COMPONENT
};
AUTHORED(TestGradeMark, IGradeMark)

// A file that is damaged, or made for another edition, may put them on an object with any layout.
TEST(TabMenuGroupWidget, KeepsAnotherLayout) {
    TestClient client;
    SceneObject* const bar = SceneObject::create("bar", client.canvas());
    bar->add<GridLayout>();
    // The grid is there first, so bare() must leave it alone and bring in no Flow beside it.
    bar->add<TabMenuGroupWidget>()->bare();
    EXPECT_FALSE(bar->get<Flow>());
}

TEST(ItemTabs, ShowWhatTheyStandFor) {
    Book book;
    const auto grades = TabDataGrade::getGradesRange(GradeType::A, GradeType::RS);
    book.bar->init([](const auto&) {}, 0, grades);
    EXPECT_EQ(book.tabs(), "[A] S RS ");
    EXPECT_TRUE(TabDataGrade::getGradesRange(GradeType::URS, GradeType::P).empty());
    EXPECT_EQ(TabDataGrade::Grades().size(), 7);

    auto* tab = dynamic_cast<TabMenuGrade*>(book.tab(1));
    ASSERT_TRUE(tab);
    // Tab 1 stands for S, so the RS read back below can only come from initNotifier() of the third
    // grade.
    tab->grade = tab->object()->add<TestGradeMark>();
    grades[2]->initNotifier(*tab, nullptr);
    EXPECT_EQ(tab->Grade(), GradeType::RS);

    auto& strengthen = SceneObject::create("tab", book.client.canvas())->need<TabMenuStrengthen>();
    strengthen.setStrengthen(7);
    EXPECT_EQ(strengthen.getText(), "+7");
    auto& tier = SceneObject::create("tab", book.client.canvas())->need<TabMenuTier>();
    tier.setTier(3);
    EXPECT_EQ(tier.getText(), "<sprite=5>");
}

} // namespace
} // namespace game
