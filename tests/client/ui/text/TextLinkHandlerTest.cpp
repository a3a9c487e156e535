/*
 * Checks that tapping a link in a label opens what the link names, and that tags and text keys are
 * converted as they should be. Chat puts one label with a handler on the canvas, taps it by a drag
 * from letter to letter, and returns what came of it: first the calls on Links, then the ways that
 * TakenWays noted.
 */
#include "client/ui/text/TextLinkHandler.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/text/TextLinks.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"
#include "tests/support/client/TakenWays.h"

namespace game {
namespace {

using namespace TextLinkHandlerHelper;

// Nothing hands this object to the handler: being alive puts it in force, and so it is with
// NoGuilds below.
class Links : public TextLinks {
public:
    std::string story;
    void showOtherChrInfoByName(const std::string& name) override { story += "chr " + name + " "; }
    void showGuildByName(const std::string& name) override { story += "guild " + name + " "; }
};

struct NoGuilds : ContentLocks {
    bool isLock(ContentLockType type, bool) override { return type == ContentLockType::Guild; }
};

class Chat {
public:
    TestEngine engine;
    Links links;
    Label* label;

    Chat() {
        SceneObject* line = SceneObject::create("line", engine.canvas());
        Rect::of(*line).setSize({600, 30});
        label = line->add<Label>();
        addTextLinkHandler(*label);
    }
    // The place behind so many letters from the left.
    Vector2 letter(float number) const {
        const Rect& rect = Rect::of(*label->object());
        const float width = label->preferredWidth() / static_cast<float>(label->lines().plain().size());
        return {rect.min().x + number * width, rect.max().y - 10};
    }
    std::string tap(float from, float to) {
        links.story.clear();
        // Has to live while the drag runs, to note what the tap opens.
        const TakenWays ways;
        engine.drag(letter(from), letter(to));
        for (const std::string& each : ways.all) links.story += each;
        return links.story;
    }
};

TEST(TextLinkHandler, OpensWhatIsTapped) {
    Chat chat;
    chat.label->setText("hi " + convertLink("<chr>Ann</chr>", "") + " of all");
    EXPECT_EQ(chat.tap(4.5f, 4.5f), "chr Ann ");
    EXPECT_EQ(chat.tap(1, 1), "");
    EXPECT_TRUE(Pointer::hits(chat.letter(1)).empty()) << "whoever is behind is meant";
    PointerEvent data;
    data.used = true;
    data.position = chat.letter(1);
    chat.label->object()->get<TextLinkHandler>()->OnPointerClickDelegate(data);
    EXPECT_FALSE(data.used);            // for whoever is behind
    EXPECT_EQ(chat.tap(4.5f, 200), ""); // lifted elsewhere

    const std::pair<const char*, const char*> cases[] = {{"guild", "guild X "},
                                                         {"raid", "GuildWindow raid"},
                                                         {"castle", "GuildWindow castlebattle"},
                                                         {"guildexpdungeon", "GuildWindow expdungeon"},
                                                         {"item", ""}};
    for (const auto& [id, story] : cases) {
        setLinkText(*chat.label, id, "X");
        EXPECT_EQ(chat.tap(0.5f, 0.5f), story) << id;
        // While this lives the guild is locked, and the raid, castle and dungeon links with it. It
        // ends with each round, so the next link opens again.
        const NoGuilds locked;
        EXPECT_EQ(chat.tap(0.5f, 0.5f), "") << id;
    }
}

TEST(TextLinkHandlerHelper, ConvertsTagsAndKeys) {
    const TestEngine engine;
    TestTexts texts;
    texts.set("guild", "joined", "{0} joined");
    texts.set("guild", "won", "<chr>won</chr>");
    texts.set("guild", "quiet", "");
    texts.set("guild", "paid", "{0} has paid {1}");
    // A key gives its text with Ann for {0}, and tags in that text stay as they are. The key
    // itself comes back when the text is unknown, empty or wants a second value, as paid does.
    // With two @ signs it is no key, and the tags are converted instead.
    const std::pair<const char*, const char*> cases[] = {
        {"<chr>Ann</chr>", "<color=#0099cc><u><link=chr>Ann</link></u></color>"},
        {"<item>Axe</item>!", "<color=#44ff83><u><link=item>Axe</link></u></color>!"},
        {"guild@joined", "Ann joined"},
        {"guild@won", "<chr>won</chr>"},
        {"guild@lost", "guild@lost"},
        {"guild@quiet", "guild@quiet"},
        {"guild@paid", "guild@paid"},
        {"a@b@<raid>c</raid>", "a@b@<color=#4479ff><u><link=raid>c</link></u></color>"},
    };
    for (const auto& [text, result] : cases) EXPECT_EQ(convertLink(text, "Ann"), result);
}

} // namespace
} // namespace game
