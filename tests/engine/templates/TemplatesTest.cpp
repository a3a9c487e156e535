/*
 * Tests how text templates become objects, components and plain data, and how made objects are
 * copied. Small components declared here list their fields through the AUTHORED macros; the
 * templates then set those fields by name, bind references to parts, and get bare parts where no
 * file supplies them. Faults are logged by Templates::make, which then returns null, but thrown by
 * Templates::read. Templates are added under a path in shared state, and adding one again under
 * the same path replaces it, which several tests use to try many texts in turn.
 */
#include "engine/templates/Templates.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/assets/AssetPath.h"
#include "core/generic/Enum.h"
#include "core/text/TextBytes.h"
#include "engine/animation/Curve.h"
#include "engine/assets/TextAsset.h"
#include "engine/templates/FieldSetter.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/LayoutElement.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"
#include "tests/support/client/EveryComponent.h"

namespace game {
namespace {

// Two tabs, each with a button of its own, and some digits.
class TabBar : public Component {
public:
    struct Tab {
        std::string key;
        Ref<Button> button;
        void authored(Authored& fields);
    };
    std::vector<Tab> tabs;
    std::vector<Ref<Button>> digits;
    int joins = 0;
    // The comparison adds 1 for OnJoin and 0 for other messages.
    void onMessage(std::string_view name, const std::any&) override { joins += name == "OnJoin"; }
    COMPONENT
};
// The numbers say how many elements are made when there is no file: two tabs and three digits,
// named tabs0, tabs1 and digits0 to digits2. A file may give another number, as the menu with its
// single digit does.
AUTHORED_RECORD(TabBar::Tab, key, button)
AUTHORED(TabBar, Component, several(2, tabs), several(3, digits))

class TitledRow : public Component {
public:
    Ref<Label> title;
    std::string titleAtCreation; // its place and text
    // The title is dereferenced here, so references must be bound and texts set before onCreate
    // runs. Path and text are joined without a gap: "canvas/page/row/title" and "inner" give
    // "canvas/page/row/titleinner".
    void onCreate() override { titleAtCreation = title->object()->path() + title->text; }
    COMPONENT
};
AUTHORED(TitledRow, Component, title)

class IconShape : public Component {
public:
    // Being abstract, this class cannot be made as a bare part, so a reference to it stays empty
    // unless a file supplies a concrete shape.
    virtual void draw() = 0;
    COMPONENT
};
AUTHORED(IconShape, Component)
class RoundIcon : public IconShape {
public:
    Ref<RoundIcon> inner; // holds itself: there is none unless a file has it
    void draw() override {}
    COMPONENT
};
AUTHORED(RoundIcon, IconShape, inner)

class TitledPage : public TitledRow {
public:
    // A record inside a component: its news is bound like a part of the page itself, and is
    // reported as page/news when a file lacks it.
    struct Notices {
        Ref<Label> news;
        void authored(Authored& fields);
    } notices;
    Ref<TitledRow> row;
    Ref<SceneObject> list;
    Ref<Label> footer;
    Ref<Button> Btn_Help;
    Ref<IconShape> shape;
    Ref<RoundIcon> round;
    COMPONENT
};
// The title comes with the base class TitledRow. The list is an object whose children are rows, so
// without a file it gets a TitledRow to begin with. An optional part is neither made nor reported
// as missing.
AUTHORED_RECORD(TitledPage::Notices, news)
AUTHORED(TitledPage, TitledRow, row, rows<TitledRow>(list), footer, optional(Btn_Help), shape, round, notices)

class TemplatesTest : public testing::Test {
protected:
    TestEngine engine;
};

TEST_F(TemplatesTest, MakeAllPartsOfAClassWithoutAFile) {
    auto* page = Templates::make<TitledPage>("Ui/TitledPage", engine.canvas());
    // No text was set, so just the path is left. The title is already bound at creation even
    // though no file names it.
    EXPECT_EQ(page->titleAtCreation, "canvas/TitledPage/title");
    EXPECT_NE(page->title, page->row->title);
    EXPECT_TRUE(page->list->children().at(0)->get<TitledRow>()->title);
    EXPECT_EQ(page->notices.news->object()->parent(), page->object());
    // Of the parts that may be empty, round alone is made: Btn_Help is optional, shape is
    // abstract, and inner would otherwise go on without end.
    EXPECT_TRUE(!page->Btn_Help && !page->shape && page->round && !page->round->inner);

    auto* tabs = Templates::make<TabBar>("Ui/TabBar", engine.canvas());
    EXPECT_EQ(tabs->digits.at(2)->object()->name, "digits2");
    EXPECT_EQ(tabs->tabs.at(1).button->object()->parent()->name, "tabs1");
    EXPECT_NE(tabs->tabs[0].button, tabs->tabs[1].button);

    Button& added = SceneObject::create("Btn_Go_On", engine.canvas())->need<Button>();
    // A new button takes its text from the name of its object: Btn_ is dropped, underscores become
    // spaces and later words begin with a small letter.
    EXPECT_EQ(added.object()->getInTree<Label>()->text, "Go on");
}

TEST_F(TemplatesTest, LogAPathThatLeadsNowhere) {
    const LogCapture log;
    // A path with folders that finds no file is logged once, though it is asked for twice. The
    // bare class name on the next line logs nothing.
    for (int i = 0; i < 2; ++i) Templates::make<TitledRow>("Ui/Rwos/TitledRow", engine.canvas());
    EXPECT_TRUE(Templates::make<TitledRow>("TitledRow", engine.canvas())) << "a class is no path";
    EXPECT_EQ(log.lines(), std::vector<std::string>{"No template, so bare parts: Ui/Rwos/TitledRow"});
}

TEST_F(TemplatesTest, BindPartsByName) {
    Templates::addFile("Ui/Panel", "Panel: Image\n  title: Label\n    text from the panel\n  hint: Label\n");
    // The footer is bound to an object of another name, hint. Under row and line no component is
    // written; the type of the field or of the list's rows supplies it. The lines below panel
    // change or extend the objects taken from the other template.
    Templates::addFile("Ui/Page.txt", R"(
# A page with a title of its own.
page: TitledPage, Image
  Image.color 1 0 0
  footer hint
  row:
    title:
      text inner
  list:
    line:
      title:
  panel: @ui/panel.prefab
    title:
      text outer
    hint:
      active false
    below: Label
      Label.enabled false
  rest:
    ...:
)");
    // Case and the .txt ending do not matter when a template is looked up: UI/page finds
    // Ui/Page.txt, and ui/panel.prefab finds Ui/Panel.
    auto* page = Templates::make<TitledPage>("UI/page", engine.canvas());
    EXPECT_EQ(page->row->titleAtCreation, "canvas/page/row/titleinner");
    // There are several objects called title. Those inside the row and the line belong to these
    // rows, so the page gets the one in the panel, with the outer text in place of the panel's
    // own.
    EXPECT_EQ(page->titleAtCreation, "canvas/page/panel/titleouter");
    EXPECT_FALSE(page->footer->object()->active());
    EXPECT_EQ(page->footer->object()->path(), "canvas/page/panel/hint");
    EXPECT_FALSE(page->object()->find("below")->get<Label>()->enabled());
    EXPECT_EQ(page->object()->get<Image>()->color, (Color{1, 0, 0, 1}));
    EXPECT_TRUE(page->list->child("line")->get<TitledRow>()->title);
    // No object is called news, so it is made under the one named "...", which takes such parts.
    // With it in place missingParts has nothing to report.
    EXPECT_EQ(page->notices.news->object()->path(), "canvas/page/rest/.../news");
    EXPECT_EQ(Templates::missingParts("Ui/Page"), std::vector<std::string>());

    Templates::addFile("Ui/Short", "page: TitledPage\n  row:\n  title:\n  list:\n  round:\n");
    // The list shows what a file should have had: neither the optional button, the abstract shape
    // nor the inner icon is in it. The page can still be made, with a bare footer.
    EXPECT_EQ(Templates::missingParts("Ui/Short"),
              (std::vector<std::string>{"row/title", "page/footer", "page/news"}));
    EXPECT_TRUE(Templates::make<TitledPage>("Ui/Short", engine.canvas())->footer);
}

TEST_F(TemplatesTest, TakeAWidgetFromItsOwnFile) {
    // A part whose class has a template of its own is made from that one even when the page around
    // it has no file. The width of 72 is the proof, as a bare row would have no LayoutElement.
    Templates::addFile("Ui/Widgets/TitledRow",
                       "row: TitledRow, LayoutElement\n  preferredWidth 72\n  title:\n");
    auto* page = Templates::make<TitledPage>("Ui/TitledPage", engine.canvas());
    EXPECT_EQ(page->row->object()->path(), "canvas/TitledPage/row");
    EXPECT_TRUE(page->row->object()->active());
    EXPECT_EQ(page->row->object()->get<LayoutElement>()->preferredWidth, 72);
    EXPECT_EQ(page->row->title->object()->parent(), page->row->object());
}

// --- Fields ---

GAME_ENUM(Side, Left, Right)

struct FieldNames {
    // There is one field for each kind of value that a template line can set, used both as part of
    // a component and as an element of a list.
    bool flag = false;
    int32_t count = 0;
    float rate = 0;
    std::string text;
    Side side = Side::Left;
    Vector2 offset;
    Vector3 place;
    Color color;
    Curve curve;
    TexturePath picture;
    Ref<TextAsset> sound;
    std::vector<int32_t> levels;
    void authored(Authored& fields);
};
AUTHORED_RECORD(FieldNames, flag, count, rate, text, side, offset, place, color, curve, picture, sound,
                levels)

class Fields : public Component {
public:
    // A template sets these fields without naming all: it says "flag true" directly below the
    // component.
    FieldNames all;
    std::vector<FieldNames> list;
    std::vector<Side> sides;
    COMPONENT
};
AUTHORED(Fields, Component, all, list, sides)

TEST_F(TemplatesTest, SetEveryKindOfField) {
    engine.device.folder.write("program/assets/Story/Bell.txt", "rings");
    // The raw string holds a backslash and an n, which the text field turns into a line break.
    // Repeated lines for levels and list each add an element. Within a list line commas part the
    // fields, yet "curve 0 0, 4 1, 8 0" stays one curve because its pieces begin with numbers
    // rather than field names.
    Templates::addFile("Ui/Fields", R"(
fields: Fields
  flag true
  count -3
  rate 0.5
  text First line\nsecond: line
  side right
  offset 1 2
  place 1 2 3
  color #FF0000
  curve 0 0, 2 1
  picture Icon/Etc/coin.png
  sound Story/bell
  levels 5
  levels 6
  list text Skill, curve 0 0, 4 1, 8 0, levels 1, levels 2
  list color 0 0 1 0.5, side Right
)");
    SceneObject* original = Templates::make("Ui/Fields", engine.canvas());
    SceneObject* copied = Templates::copy(*original, engine.canvas());
    // What follows is read from the copy, so both setting and copying are checked for each kind of
    // field.
    original->destroyNow();
    const auto& all = copied->get<Fields>()->all;
    const auto& list = copied->get<Fields>()->list;
    EXPECT_TRUE(all.flag);
    EXPECT_EQ(all.count, -3);
    EXPECT_EQ(all.rate, 0.5f);
    EXPECT_EQ(all.text, "First line\nsecond: line");
    EXPECT_EQ(all.side, Side::Right);
    EXPECT_EQ(all.offset, Vector2(1, 2));
    EXPECT_EQ(all.place, Vector3(1, 2, 3));
    EXPECT_EQ(all.color, (Color{1, 0, 0, 1}));
    // Time 1 lies halfway between the keys (0, 0) and (2, 1). In the list below, time 6 lies
    // halfway between (4, 1) and (8, 0).
    EXPECT_EQ(all.curve.at(1), 0.5f);
    EXPECT_EQ(all.picture.path(), "Icon/Etc/coin.png");
    EXPECT_EQ(all.sound->text(), "rings");
    EXPECT_EQ(all.levels, (std::vector<int32_t>{5, 6}));
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list[0].curve.at(6), 0.5f);
    EXPECT_EQ(list[0].levels, (std::vector<int32_t>{1, 2}));
    EXPECT_EQ(list[1].color, (Color{0, 0, 1, 0.5f}));
}

struct Album {
    FieldNames first;
    std::vector<FieldNames> songs;
    // The template does not mention the year, so this default must survive the reading.
    int32_t year = 1999;
    void authored(Authored& fields);
};
AUTHORED_RECORD(Album, first, songs, year)

TEST_F(TemplatesTest, SetDataThatHasNoObject) {
    // A record in a list can be written on one line or as a block, and both forms add to the same
    // list. In a block each field has its own line, so the comma in "Sun, wind" belongs to the
    // text.
    Templates::addFile("Data/Album", R"(
Album:
  songs text Rain, count 3
  songs:
    text Sun, wind
    levels 7
  first:
    rate 2
)");
    Album album;
    EXPECT_FALSE(Templates::read("Data/Nothing", album));
    EXPECT_TRUE(Templates::read("Data/Album", album));
    EXPECT_EQ(album.year, 1999);
    EXPECT_EQ(album.first.rate, 2);
    ASSERT_EQ(album.songs.size(), 2u);
    EXPECT_EQ(album.songs[0].text, "Rain");
    EXPECT_EQ(album.songs[1].text, "Sun, wind");
    EXPECT_EQ(album.songs[1].levels, std::vector<int32_t>{7});

    Templates::addFile("Data/Album", "Album:\n  songs:\n    txt Sun\n");
    try {
        Templates::read("Data/Album", album);
        // This is reached just when no exception comes. Unlike make, read leaves the fault to its
        // caller.
        ADD_FAILURE();
    } catch (const FormatException& e) {
        EXPECT_STREQ(e.what(), "Data/Album, line 3: no field txt");
    }
}

// --- Copies ---

TEST_F(TemplatesTest, CopyWithReferencesIntoTheCopy) {
    // The tabs name their buttons before those are declared, so references are bound after the
    // whole tree is there.
    Templates::addFile("Ui/Menu", R"(
menu: TabBar
  tabs key Skill, button a
  tabs key Job, button b
  digits b
  a: Button, Image
    box width 80 height 30
    clickMessage OnJoin
  b: Button
)");
    SceneObject* menu = Templates::make("Ui/Menu", engine.canvas());
    Button* outside = SceneObject::create("outside")->add<Button>();
    // This button is no part of the menu. It shows that a copy redirects references within the
    // tree and keeps those that lead out of it.
    menu->get<TabBar>()->digits.push_back(outside);
    SceneObject* twin = Templates::copy(*menu, engine.canvas());
    menu->destroyNow();
    auto* copy = twin->get<TabBar>();
    ASSERT_EQ(copy->tabs.size(), 2u);
    EXPECT_EQ(copy->tabs[1].key, "Job");
    EXPECT_EQ(copy->tabs[1].button->object()->parent(), twin);
    EXPECT_EQ(copy->digits, (std::vector<Ref<Button>>{copy->tabs[1].button, outside}));
    EXPECT_EQ(Rect::of(*copy->tabs[0].button->object()).size(), Vector2(80, 30));
    engine.click(copy->tabs[0].button);
    // The click message of button a has reached the TabBar on the root of the copy.
    EXPECT_EQ(copy->joins, 1);
}

// It has no list of fields of its own, unlike Button. Copying it as a plain Button would lose its
// type, so the copy is refused.
class Nameless : public Button {};

TEST_F(TemplatesTest, CopyOnlyWhatHasItsOwnFields) {
    SceneObject* object = SceneObject::create("object", engine.canvas());
    SceneObject::create("child", object)->add<Nameless>();
    EXPECT_THROW(Templates::copy(*object, engine.canvas()), InvalidOperationException);
    // One child means that the half-made copy has been cleared away after the exception.
    EXPECT_EQ(engine.canvas()->children().size(), 1u);
}

// --- Files ---

TEST_F(TemplatesTest, NameTheLineOfAFault) {
    Templates::addFile("Ui/Inner", "a: Label\n  txt x\n");
    // The messages are compared from their start, so those that end after the line number leave
    // the rest open. A fault inside a template that was taken names both places, the outer line
    // first. With several roots there is no single line to name.
    const std::pair<const char*, const char*> cases[] = {
        {"a: Label\n  txt x\n", "Ui/Faulty, line 2: no field txt"},
        {"a: Label\n  Image.text x\n", "Ui/Faulty, line 2: no field Image.text"},
        {"a: Lable\n", "Ui/Faulty, line 1: no component Lable"},
        {"a: Layout\n", "Ui/Faulty, line 1: no component Layout"},
        {"a: Button\n\n  interactable 5\n", "Ui/Faulty, line 3: "},
        {"a: TitledRow\n  title b\n", "Ui/Faulty, line 2: no such part: b"},
        {"a: Fields\n  side Up\n", "Ui/Faulty, line 2: "},
        {"a: Fields\n  side 7\n", "Ui/Faulty, line 2: no Side: 7"},
        {"a: Flow\n  width -1\n", "Ui/Faulty, line 2: below 0: -1"},
        {"a: Fields\n  place 1 2\n", "Ui/Faulty, line 2: too few numbers: 1 2"},
        {"a: Fields\n  list txt 5\n", "Ui/Faulty, line 2: no field txt"},
        {"a:\n  b: @Ui/Inner\n", "Ui/Faulty, line 2: Ui/Inner, line 2: no field txt"},
        {"a:\n  b: @Ui/Nothing\n", "Ui/Faulty, line 2: no template Ui/Nothing"},
        {"a:\n  box left\n", "Ui/Faulty, line 2: "},
        {"a:\n\tactive false\n", "Ui/Faulty, line 2: a tab"},
        {"active false\n", "Ui/Faulty, line 1: a field without an object"},
        {"# nothing\n", "Ui/Faulty, line 2: no object"},
        {"a:\nb:\n", "Ui/Faulty has several objects at its top"},
    };
    for (const auto& [text, message] : cases) {
        Templates::addFile("Ui/Faulty", text);
        // The second round must log again: a faulty template is reported at each attempt, whereas
        // a path without a template is reported once.
        for (int again = 0; again < 2; ++again) {
            const LogCapture log;
            EXPECT_FALSE(Templates::make("Ui/Faulty", engine.canvas())) << text;
            ASSERT_EQ(log.lines().size(), 1u) << text;
            EXPECT_TRUE(log.lines()[0].starts_with(std::string("Faulty template: ") + message))
                << log.lines()[0];
        }
        EXPECT_TRUE(engine.canvas()->children().empty()) << text;
    }
}

TEST_F(TemplatesTest, AreNoneWhereTheFileOfAClassIsFaulty) {
    // The first template has an unknown field. The second one is sound, but its root has no
    // TabBar. Neither falls back to bare parts, as a path without any file would.
    Templates::addFile("Ui/Bar", "bar: TabBar\n  digit a\n");
    Templates::addFile("Ui/Other", "bar: Label\n");
    for (const char* path : {"Ui/Bar", "Ui/Other"}) {
        const LogCapture log;
        EXPECT_FALSE(Templates::make<TabBar>(path, engine.canvas()));
        EXPECT_EQ(log.lines().size(), 1u);
    }
    EXPECT_TRUE(engine.canvas()->children().empty());
}

TEST_F(TemplatesTest, EndWithDamagedFiles) {
    std::string deep, wide = "w:\n", taking = "t:\n";
    // Line i is indented by i spaces, so each object lies inside the one before, 5000 levels deep.
    // The wide text has 60,000 children under one root, and the third takes itself ten times, so
    // each level would be ten times larger than the last.
    for (int i = 0; i < 5000; ++i) deep += std::string(i, ' ') + "a:\n";
    for (int i = 0; i < 60'000; ++i) wide += "  a:\n";
    for (int i = 0; i < 10; ++i) taking += "  a: @Ui/Taking\n";
    Templates::addFile("Ui/Deep", deep);
    Templates::addFile("Ui/Wide", wide);
    Templates::addFile("Ui/Taking", taking);
    for (const char* path : {"Ui/Deep", "Ui/Wide", "Ui/Taking"}) {
        const LogCapture log;
        EXPECT_FALSE(Templates::make(path, engine.canvas())) << path;
        EXPECT_EQ(log.lines().size(), 1u);
    }
    // Nothing may be left of the objects made before a limit was met.
    EXPECT_TRUE(engine.canvas()->children().empty());
}

// Else an earlier program would have no such window, perhaps no menu.
TEST_F(TemplatesTest, LeaveOutWhatIsNewerThanTheProgram) {
    Templates::addFile("Ui/Newer", R"(
a: Fields
  newest 5
  side Newest
  list newest 5, text b
  sides Newest
  sides Right
  box width 80
)");
    Templates::addFile("Data/Album", "Album:\n  newest 5\n  newer:\n    text b\n  year 2000\n");
    const LogCapture log;
    // With the switch still off, an unknown field makes the whole template fail.
    EXPECT_FALSE(Templates::make("Ui/Newer", engine.canvas()));
    FieldSetter::leavesOutNewer = true;
    SceneObject* const made = Templates::make("Ui/Newer", engine.canvas());
    Album album;
    Templates::read("Data/Album", album);
    // The switch is static, so it is turned back before the assertion below, which could leave the
    // test early and pass the setting on to later ones.
    FieldSetter::leavesOutNewer = false;
    ASSERT_TRUE(made);
    EXPECT_EQ(Rect::of(*made).size().x, 80);
    // The unknown side is dropped together with its element, rather than leaving a default Left in
    // the list.
    EXPECT_EQ(made->get<Fields>()->sides, std::vector{Side::Right});
    // Reading has passed over an unknown field and a whole unknown block to reach the year.
    EXPECT_EQ(album.year, 2000);
    // The field newest is unknown in three places, two in the first template and one in the album,
    // but the line appears once.
    EXPECT_THAT(
        log.lines(),
        testing::Contains("This program is older than the game's templates: no field newest").Times(1));
}

TEST_F(TemplatesTest, ComeFromTheProgramOrABundle) {
    const LogCapture log;
    const auto name = [&] {
        SceneObject* made = Templates::make("UI/panel.prefab", engine.canvas());
        return made ? made->name : "none";
    };
    // No file has this path, so its last part is taken as a class, whatever its case, and the
    // object gets the name as the class spells it.
    EXPECT_EQ(Templates::make("Ui/Windows/titledrow", engine.canvas())->name, "TitledRow");
    EXPECT_EQ(name(), "none");
    const std::string text = "fromBundle: Image\n";
    BundleWriter writer(engine.device.folder.path / "bundle", BundleCompression::None);
    writer.add("Ui/Panel.txt", textBytes(text));
    writer.finish();
    Bundle* bundle = Bundle::open(engine.device.folder.path / "bundle");
    EXPECT_EQ(name(), "fromBundle");
    // Templates of a bundle vanish with it, so the same path finds nothing again and adds the
    // second of the two expected lines.
    bundle->unload(true);
    EXPECT_EQ(name(), "none");
    EXPECT_EQ(log.lines(), std::vector<std::string>(2, "No template and no class: UI/panel.prefab"));

    engine.device.folder.write("program/templates/Ui/Panel.txt", "fromProgram: Image\n");
    // The added "." leads to the same folder by a different path, so its files are looked up
    // afresh and the new one is found.
    Folders::program = engine.device.folder.path / "program" / "."; // whose files are known by now
    EXPECT_EQ(name(), "fromProgram");
}

TEST_F(TemplatesTest, MakeScenes) {
    // A scene may have several objects at its top, which a template for make may not. The tree
    // names a sign that stands under another root and further down.
    Templates::addFile("Scenes/Camp", R"(
ground:
  position 0 -1 5
  tree: TitledRow
    scale 2 2 2
    rotation 0 90 0
    title sign
sky:
  active false
Ui: Canvas
  sortingOrder 3
  sign: Label
)");
    EXPECT_FALSE(Scenes::load("Nowhere"));
    const Ref<Scene> scene = Scenes::load("camp");
    // Loading takes some frames, so the roots are read after done is set.
    ASSERT_TRUE(engine.until([&] { return scene->done; }, 5));
    const auto roots = scene->roots();
    ASSERT_EQ(roots.size(), 3u);
    EXPECT_FALSE(roots[1]->active());
    const SceneObject* tree = Scenes::findPath("ground/tree");
    // The tree has no position of its own and stands where its parent does.
    EXPECT_EQ(tree->position(), Vector3(0, -1, 5));
    // A quarter turn about y takes forward, which is +z, to +x.
    EXPECT_EQ(tree->forward(), Vector3::right);
    EXPECT_EQ(tree->get<TitledRow>()->title->object()->parent(), roots[2]);
    EXPECT_EQ(Rect::of(*roots[2]).size(), Vector2(1280, 720));
}

TEST_F(TemplatesTest, MakeEveryComponent) {
    makeEveryComponent(engine);
}

} // namespace
} // namespace game
