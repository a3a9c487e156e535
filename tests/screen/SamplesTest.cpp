/*
 * Opens the client's samples by their names and uses them with clicks, touches and drags, then
 * reads labels and takes pictures. The fixture gives each test a fresh client with a scene and a
 * window manager. Its helpers find objects by name and let two frames pass after each opening or
 * click, so that the next line sees the result. Tests that close something look for its button or
 * text afterwards and expect none.
 */
#include "client/app/sound/SoundPlayer.h"
#include "client/ui/drag/DragHandler.h"
#include "core/generic/EventLink.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/TestClient.h"
#include "tools/Client/Sample.h"

namespace game {
namespace {

// Plays with the samples as a developer does, through the pointer alone, and leaves a picture of each.
class ClientSamples : public testing::Test {
protected:
    TestClient client;
    TestWindow window{client};

    void SetUp() override {
        if (!window) GTEST_SKIP() << "no display";
        Scenes::load("SampleField");
        client.frames(2);
        // Made after the scene is loaded, and before any sample is opened.
        Templates::make<WindowManager>("Ui/WindowManager", nullptr);
    }
    void open(std::string_view name) {
        const auto all = Sample::all();
        const auto sample = std::ranges::find(all, name, &Sample::name);
        // Stops at an unknown name before the iterator is used.
        ASSERT_NE(sample, all.end()) << name;
        (*sample)->open();
        client.frames(2);
    }
    static SceneObject* find(std::string_view name) {
        SceneObject* found = Scenes::findObject(name);
        // Throws instead of giving null, so a missing object ends the test with its name in the
        // message.
        if (!found) throw InvalidOperationException("not seen: " + std::string(name));
        return found;
    }
    void click(std::string_view name) {
        client.click(find(name));
        client.frames(2);
    }
    // Reads the label found in the tree of the object, so the name of a button or a whole list
    // will do.
    static std::string textOf(std::string_view name) { return find(name)->getInTree<Label>()->text; }
};

TEST_F(ClientSamples, MessageBox) {
    open("Message box");
    window.look("sample-window");
    click("Btn_Sell");
    window.lookUprightToo("sample-message");
    click("Btn_Other");
    EXPECT_EQ(textOf("textUILabel"), "Other");
    window.lookUprightToo("sample-toast");
    click("Btn_Throw");
    window.lookUprightToo("sample-notice");
    click("Btn_Ok");
    // The notice has closed, and its button has gone with it.
    EXPECT_EQ(Scenes::findObject("Btn_Ok"), nullptr);
}

TEST_F(ClientSamples, LongList) {
    open("Long list");
    window.look("sample-list");
    const Rect& view = Scenes::find<ScrollView>()->view();
    // Pulls the content 200 upwards, from the middle of the view.
    client.drag(view.center(), view.center() + Vector2(0, 200));
    client.frames(60);
    // The first label in the grid belongs to another row now, which shows that the list has moved.
    EXPECT_NE(textOf("grid"), "Player 1");
    window.look("sample-list-scrolled");
}

TEST_F(ClientSamples, Sounds) {
    const SampleData data;
    open("Sounds");
    window.look("sample-sounds");
    std::string heard;
    // Notes the ids of the wanted sounds one after another. It is declared after the string it
    // writes to, so it is gone before that.
    const EventLink hearing(SoundPlayer::sfxWanted, [&](const std::string& soundid) { heard += soundid; });
    click("Btn_Play");
    // A second sound would lengthen the string, so this also tells that just one was asked for.
    EXPECT_EQ(heard, textOf("grid"));
}

TEST_F(ClientSamples, WithoutATemplate) {
    open("Without a template");
    window.look("sample-bare");
    click("Btn_Donate"); // all of it lies on the screen
    click("Btn_Leave");
    EXPECT_EQ(Scenes::findObject("Btn_Leave"), nullptr);
}

TEST_F(ClientSamples, LongText) {
    open("Long text");
    const Rect& view = Scenes::find<ScrollView>()->view();
    client.drag(view.center(), view.center() + Vector2(0, 100));
    window.lookUprightToo("sample-long-text");
    click("Btn_Ok");
    EXPECT_EQ(Scenes::findObject("msgText"), nullptr);
}

TEST_F(ClientSamples, Sliders) {
    open("Sliders");
    window.look("sample-sliders");
    click("plus");
    EXPECT_TRUE(textOf("tmp_label").starts_with("65"));
}

TEST_F(ClientSamples, TextFields) {
    open("Text fields");
    click("text");
    window.look("sample-text");
}

TEST_F(ClientSamples, Tabs) {
    open("Tabs and switches");
    const auto tabs = Scenes::findObject("senders")->children();
    // Checked before the second tab is taken by its index.
    ASSERT_EQ(tabs.size(), 3);
    client.click(tabs[1]);
    EXPECT_EQ(textOf("letter"), "Your sword is ready.");
    click("reply");
    click("keep");
    window.look("sample-tabs");
}

TEST_F(ClientSamples, DragAndDrop) {
    open("Drag and drop");
    const Vector2 from = Rect::of(*find("Btn_Potion")).center(), to = Rect::of(*find("pockets1")).center();
    // Touch, move and lift are apart so that the picture between them shows the potion still under
    // the finger. The 15 frames let the touch rest on it before it moves.
    Input::touch(1, from);
    client.frames(15);
    Input::touch(1, to);
    client.frames(1);
    window.look("sample-drag");
    Input::lift(1);
    client.frames(2);
    // The pockets are counted from 0 in their names and from 1 in the text, so pockets1 is pocket
    // 2.
    EXPECT_EQ(textOf("message"), "It is in pocket 2");
    window.look("sample-dropped");
}

} // namespace
} // namespace game
