/*
 * Checks where the parts of a window end up when the code here gives them names and texts but no
 * positions. A ThingWindow is made on the canvas, a test sets texts or hides parts, lets a few
 * frames pass, and then compares rectangles, mostly with each other rather than with fixed
 * numbers. The frames matter: a rectangle read right after a change would still be the old one.
 * Two tests do without the window and ask for the role of a single object and for the height of a
 * row.
 */
#include "engine/look/AutoLayout.h"

#include "engine/look/CellPlan.h"
#include "engine/look/Parts.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class ThingWindow : public Component {
public:
    Ref<Label> tmp_name, tmp_level, tmp_price;
    std::vector<Ref<Label>> facts;
    Ref<SceneObject> BtnsAll, BtnsEquip, noTrade;
    Ref<ScrollView> sections;
    Ref<Button> Btn_Equip, Btn_Sell, Btn_Close;
    Ref<Label> tmp_story;
    COMPONENT
};
// The nesting here is the nesting of the objects: Btn_Sell lies in BtnsEquip, and that in BtnsAll.
// The facts stand in no group, and their indices run from 0 to 39.
AUTHORED(ThingWindow, Component, tmp_name, tmp_level, tmp_price, several(40, facts),
         within(BtnsAll, within(BtnsEquip, Btn_Equip, Btn_Sell)), noTrade, within(sections, tmp_story),
         Btn_Close)

class AutoLayoutTest : public testing::Test {
protected:
    TestEngine engine;
    // Must stay below the engine, since members are initialized in the order of their declaration
    // and this one needs the canvas.
    ThingWindow* window = Templates::make<ThingWindow>("Ui/ThingWindow", engine.canvas());

    void SetUp() override {
        window->tmp_name->setText("Sword");
        engine.frames(3);
    }
    // Gives a reference, so a rectangle kept across frames shows the new place. Tests that compare
    // before and after copy the number out first.
    static const Rect& place(const Component* part) { return Rect::of(*part->object()); }
};

TEST_F(AutoLayoutTest, PutsTheNameAboveAndButtonsBelow) {
    window->tmp_level->setText("45-60");
    engine.frames(3);
    const Rect &all = place(window), &name = place(window->tmp_name), &level = place(window->tmp_level);
    // y grows upwards, so the lower edge of what stands above is compared with the upper edge of
    // what stands below.
    EXPECT_GT(name.min().y, level.max().y);
    EXPECT_GT(level.min().y, place(window->Btn_Equip).max().y);
    EXPECT_GT(place(window->Btn_Equip).min().x, place(window->Btn_Sell).max().x)
        << "what goes on stands at the right";
    EXPECT_GT(place(window->Btn_Close).min().y, all.center().y);
    // The test sets only the text "45-60"; the caption is what remains of the name tmp_level.
    EXPECT_EQ(level.object()->get<Label>()->caption, "Level");
}

TEST(Parts, AreWhatTheirClassesAndNamesSay) {
    TestEngine engine;
    const auto make = [&](const char* name) { return SceneObject::create(name, engine.canvas()); };
    const auto text = [&](const char* name, const char* text) {
        SceneObject* part = make(name);
        part->need<Label>().setText(text);
        return part;
    };
    SceneObject *avatar = make("avatar"), *name = text("tmp_name", "Anna"), *icon = make("icon");
    avatar->need<Image>();
    icon->need<Image>();
    for (SceneObject* each : {avatar, name}) each->need<Button>(); // both can be pressed
    SceneObject *ok = make("Btn_Ok"), *close = make("Btn_Close"), *mark = make("noTrade"),
                *spark = make("hitEffect");
    for (SceneObject* each : {ok, close}) each->need<Button>();
    SceneObject* list = make("mails");
    list->need<ScrollView>();
    // Components alone do not decide. The avatar and the name have a Button and still are a
    // picture and a fact, ok and close differ only in their names, and so do the mark and the
    // spark, which get no component here. A label with an empty text is unseen, whatever its name
    // promises.
    const std::pair<SceneObject*, Role> cases[] = {{avatar, Role::Picture},
                                                   {icon, Role::Picture},
                                                   {name, Role::Fact},
                                                   {text("tmp_desc", "A sword"), Role::Text},
                                                   {text("mainTitle", "Swords"), Role::Title},
                                                   {text("tmp_level", ""), Role::Unseen},
                                                   {ok, Role::Button},
                                                   {close, Role::Close},
                                                   {mark, Role::Mark},
                                                   {spark, Role::Unseen},
                                                   {list, Role::List}};
    for (const auto& [part, role] : cases) EXPECT_EQ(Parts::roleOf(*part), role) << part->name;
}

// A list measures the row that it copies, in which nothing is set yet.
TEST(CellPlan, LeavesRoomForTheLinesThatWillCome) {
    TestEngine engine;
    std::vector<SceneObject*> texts;
    // The list of texts grows with each call: the first row has a name, the second a name and a
    // level, the third also a text. Each height is therefore that of the row before with one more
    // label. No label has a text, so only the names can tell how much room is needed.
    const auto heightWith = [&](const char* name) {
        texts.push_back(SceneObject::create(name, engine.canvas()));
        texts.back()->need<Label>();
        return CellPlan::rowHeight(Parts(texts));
    };
    const float oneLine = heightWith("tmp_name");
    EXPECT_EQ(heightWith("tmp_level"), oneLine) << "it stands at the right";
    EXPECT_GT(heightWith("tmp_text"), oneLine);
}

TEST_F(AutoLayoutTest, HidesWhatNobodyHasSet) {
    // The price has no text yet and takes no room, so the window has to grow once it gets one.
    const float before = place(window).size().y;
    window->tmp_price->setText("12");
    engine.frames(2);
    EXPECT_GT(place(window).size().y, before);
}

TEST_F(AutoLayoutTest, ShowsAndHidesPartsWithTheirGroup) {
    EXPECT_EQ(window->Btn_Sell->object()->path(), "canvas/ThingWindow/BtnsAll/BtnsEquip/Btn_Sell");
    const float with = place(window).size().y;
    window->BtnsEquip->setActive(false);
    engine.frames(2);
    // The button itself was not switched off; active() also counts the objects above it.
    EXPECT_FALSE(window->Btn_Equip->object()->active());
    EXPECT_LT(place(window).size().y, with) << "their line is gone";
    // Exactly one object stands between the story and the content of the list.
    EXPECT_EQ(window->tmp_story->object()->parent()->parent(), window->sections->content->object());
}

TEST_F(AutoLayoutTest, MakesListsOfPopupsAsHighAsTheirContent) {
    for (const int lines : {5, 9}) {
        std::string story = "once";
        // Starts at 1 because "once" is the first line already: for 5 lines the loop adds 4, and
        // the content must be higher than 100.
        for (int i = 1; i < lines; ++i) story += "\nupon a time";
        window->tmp_story->setText(story);
        engine.frames(4);
        const float height = window->sections->content->size().y;
        EXPECT_GT(height, static_cast<float>(lines) * 20);
        // View and content are equally high, so nothing is left to scroll.
        EXPECT_EQ(place(window->sections).size().y, height);
    }
}

TEST_F(AutoLayoutTest, LetsFactsScrollThatHaveNoRoom) {
    for (const auto& fact : window->facts) fact->setText("12");
    // Hidden before the first layout with all the facts, so that it has to find its place between
    // its neighbours later, when it is shown.
    window->facts[3]->object()->setActive(false);
    engine.frames(4);
    EXPECT_LT(place(window).size().y, 720);
    window->facts[3]->object()->setActive(true);
    engine.frames(2);
    EXPECT_LE(place(window->facts[3]).max().y, place(window->facts[2]).min().y) << "it was hidden";
    EXPECT_GE(place(window->facts[3]).min().y, place(window->facts[4]).max().y);
    // The facts were declared outside of any list, so this view comes from the layout. Forty lines
    // of more than 20 each need over 800, while the window stays below 720.
    const auto* view = window->facts[39]->object()->getInParents<ScrollView>();
    ASSERT_TRUE(view);
    EXPECT_GT(view->content->size().y, 40 * 20);
    EXPECT_LT(place(window->facts[39]).max().y, place(window->facts[0]).min().y) << "in their order";
}

} // namespace
} // namespace game
