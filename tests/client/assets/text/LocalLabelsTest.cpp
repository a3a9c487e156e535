/*
 * Checks how labels get localized text and fonts. The text tests put a component on a label's
 * object, change the string tables behind it and read back Label::text; an edited table shows once
 * the component is told to redraw. The font test publishes a bundle, makes it ready, lets
 * LocalStringMgr pick up the font and then hands labels to ChangeFont.
 */
#include <gtest/gtest.h>

#include "client/assets/bundles/AssetBundleModule.h"
#include "client/assets/text/LabelLocalFormat.h"
#include "client/assets/text/UITextLocal.h"
#include "engine/scene/Material.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestTexts.h"
#include "tests/support/web/TestContent.h"

namespace game {
namespace {

class LocalLabels : public testing::Test {
protected:
    TestEngine engine;
    TestTexts texts;

    LocalLabels() {
        texts.set("ui", "lost", "Lost {0}");
        texts.set("Bag", "a@b", "A bag");
    }
    Label* label() { return SceneObject::create("label", engine.canvas())->add<Label>(); }
};

TEST_F(LocalLabels, ShowTheirTextInEveryLanguage) {
    Label* const shown = label();
    auto* local = shown->object()->add<LabelLocalFormat>();
    EXPECT_EQ(shown->text, ""); // it names none
    local->category = "ui";
    local->stringkey = "lost";
    const auto change = [&](const char* text) {
        texts.set("ui", "lost", text);
        local->Invalidate();
        return shown->text;
    };
    EXPECT_EQ(change("Lost {0}"), "Lost {0}");
    // Text set by code must survive Invalidate: the table now says Gone {0}, yet Found stays until
    // setDefault returns to the key.
    local->textSetByCode = true;
    local->setString("Found");
    EXPECT_EQ(change("Gone {0}"), "Found");
    local->setDefault();
    EXPECT_EQ(shown->text, "Gone {0}");
    local->setParams({3});
    EXPECT_EQ(change("Lost {0}"), "Lost 3");
    local->setString("Found");
    local->addString("!"); // behind the text itself
    EXPECT_EQ(shown->text, "Lost 3!");
}

TEST_F(LocalLabels, ReadTheirKeyWhenTheyAppear) {
    // A key without a category is looked up in ui. Otherwise the first @ ends the category, so
    // Bag@a@b is key a@b in Bag. An empty key leaves the label's text alone.
    const std::pair<const char*, const char*> cases[] = {
        {"lost", "Lost {0}"}, {"Bag@a@b", "A bag"}, {"", "as it was"}};
    for (const auto& [key, text] : cases) {
        Label* const shown = label();
        shown->setText("as it was");
        // Hidden while the component is added, so that it first runs with its key in place.
        shown->object()->setActive(false);
        shown->object()->add<UITextLocal>()->stringKey = key;
        shown->object()->setActive(true);
        EXPECT_EQ(shown->text, text);
    }
    Label* const shown = label();
    auto* places = shown->object()->add<UITextLocalFormat>();
    places->stringKey = "lost";
    places->args = {1, 2, 3, 4, 5};
    places->refreshUIText();
    EXPECT_EQ(shown->text, "Lost 1");
    // Place {4} is expected to throw, although args holds five values.
    texts.set("ui", "lost", "{4}");
    EXPECT_ANY_THROW(places->refreshUIText());
}

TEST_F(LocalLabels, HaveTheFontOfTheLanguage) {
    TestContent content;
    content.add("font/kor/nanumgothicB SDF.ttf", "letters");
    content.publish();
    AssetBundleModule::Instance = SceneObject::create("bundles")->add<AssetBundleModule>();
    finish(engine, AssetBundleModule::Instance->DoInit({}));
    finish(engine, AssetBundleModule::Instance->GetBundleMgr()->MakeReady({"font"}));
    LocalStringMgr::OnLocalDataLoaded();
    Font* const font = LocalStringMgr::getFont();
    ASSERT_NE(font, nullptr);

    Material outlined;
    Label* const first = label();
    Label* const second = label();
    // Both labels share one material, so ChangeFont must give them one common replacement that
    // shows the font's atlas, and keep it when called again.
    first->material = second->material = &outlined;
    for (Label* each : {first, second}) LocalStringMgr::ChangeFont(each);
    EXPECT_EQ(first->font, font);
    EXPECT_NE(first->material, &outlined);
    EXPECT_EQ(first->material, second->material);
    EXPECT_EQ(first->material->texture().texture, font->atlas);
    const auto* const own = first->material.get();
    LocalStringMgr::ChangeFont(first);
    EXPECT_EQ(first->material, own);

    const LogCapture log;
    // A font without an atlas is still set, at the cost of one log line.
    font->atlas = nullptr;
    Label* const plain = label();
    LocalStringMgr::ChangeFont(plain);
    EXPECT_EQ(plain->font, font);
    EXPECT_EQ(log.lines().size(), 1u);
}

} // namespace
} // namespace game
