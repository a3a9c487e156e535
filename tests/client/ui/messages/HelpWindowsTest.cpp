/*
 * Opens two windows with texts and checks what they show. One reads a file from a temporary folder
 * and must grow to fit it. The other is opened by a button that looks up its texts by category and
 * key, unless an object above it describes the dungeon.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/messages/GuideInfoWindow.h"
#include "client/ui/messages/OpenTextWindow.h"
#include "core/tools/FileSystemDataProvider.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

TEST(OpenTextWindow, IsAsHighAsItsText) {
    TestEngine engine;
    const TempFolder folder;
    // The stream is a temporary that closes at the end of this statement, so the text is on disk
    // before the window reads it.
    std::ofstream(folder.path / "terms.txt") << "one\ntwo\nthree";
    FileSystemDataProvider::addAssetBundleFolder("cab_etclist", folder.path.string());
    auto* wnd = OpenTextWindow::OpenTextFile("Terms", "terms.txt");
    FileSystemDataProvider::addAssetBundleFolder("cab_etclist", "");
    EXPECT_EQ(wnd->titleText->text, "Terms");
    EXPECT_EQ(Rect::of(*wnd->msgText->object()).size().y, wnd->msgText->preferredHeight());
    EXPECT_GT(wnd->msgText->preferredHeight(), 50);
    engine.frames(1);
    engine.click(wnd->Btn_Ok);
    engine.frames(1);
    EXPECT_EQ(OpenTextWindow::GetOpenTextWindow(), nullptr);
}

TEST(GuideInfoBtn, ShowsItsTextsOrThoseOfItsWindow) {
    struct Dungeon : Component, GuideInfoBtn::IDungeonDescriptor {
        // Gets the key itself rather than the text found for it, hence "3 monsters: body" below.
        std::string Build(const std::string& key) override { return "3 monsters: " + key; }
    };
    TestEngine engine;
    TestTexts texts;
    texts.set("dungeondesc", "title", "The title");
    texts.set("dungeondesc", "body", "The body");
    auto* btn = Templates::make<GuideInfoBtn>("GuideInfoBtn", engine.canvas());
    btn->titleCat = btn->bodyCat = "dungeondesc";
    btn->titleKey = "title";
    btn->bodyKey = "body";
    const auto shown = [&] {
        engine.frames(1);
        engine.click(btn);
        auto* wnd = Scenes::find<GuideInfoWindow>();
        const std::string text = wnd->titleText->text + ", " + wnd->msgText->text;
        // Removed at once, so that the next search finds the new window. The text has been copied
        // before.
        wnd->object()->destroyNow();
        return text;
    };
    EXPECT_EQ(shown(), "The title, The body");
    // Nothing is handed to the button; it has to find the descriptor on the canvas by itself. Only
    // the body changes.
    engine.canvas()->add<Dungeon>();
    EXPECT_EQ(shown(), "The title, 3 monsters: body");
    // A key without a text leaves the title empty.
    btn->titleKey = "none";
    EXPECT_EQ(shown(), ", 3 monsters: body");
}

} // namespace
} // namespace game
