/*
 * Checks that chat text keeps complete link pairs and loses other tags, and that masking words
 * leaves those links whole.
 */
#include "core/text/ChatText.h"

#include <gtest/gtest.h>

#include "core/text/BadWordMain.h"

namespace game {
namespace {

TEST(ChatText, KeepsOnlyLinks) {
    // Removing a tag must not create a new one: without <b>, "<<b>size=900>" would close up to a
    // size tag, so the bracket before it goes too. A pair with nothing left inside is dropped as
    // well.
    const std::pair<const char*, const char*> cases[] = {
        {"Hello <3 a < b", "Hello <3 a < b"},
        {"<chr>Ann</chr> and <guild>Owls</guild>!", "<chr>Ann</chr> and <guild>Owls</guild>!"},
        {"<size=900>BIG</size>", "BIG"},
        {"<chr><size=900>Ann</size></chr>", "<chr>Ann</chr>"},
        {"<chr>Ann", "Ann"},
        {"Ann</chr></color>", "Ann"},
        {"<link=raid>x</link>", "x"},
        {"<<b>size=900>BIG", "size=900>BIG"},
        {"<<chr>a</chr>size=900>BIG", "<<chr>a</chr>size=900>BIG"},
        {"end <size=900", "end size=900"},
        {"one\ntwo\r\nthree", "one two  three"},
        {"\x1B[31mred \xC2\x9B"
         "31m \xC2\xA9",
         " [31mred   31m \xC2\xA9"}, // else it colours a terminal
        {"<chr></chr><item><b></item>Hi", "Hi"},
        {"<<chr></chr>size=900>BIG", "size=900>BIG"},
        {"<color=red<chr>Ann</chr>", "color=red<chr>Ann</chr>"},
    };
    for (const auto& [written, shown] : cases) EXPECT_EQ(ChatText::clean(written), shown) << written;
    EXPECT_EQ(ChatText::plain("<chr>Ann</chr>!"), "Ann!");

    std::string unclosed; // the end of each would be looked for in all that follows
    // This makes a million characters, so a search to the end for each tag would take far too
    // long.
    for (int i = 0; i < 200'000; ++i) unclosed += "<chr>";
    EXPECT_EQ(ChatText::clean(unclosed), "");
}

TEST(ChatText, KeepsItsLinksWhenWordsAreMasked) {
    BadWordMain words;
    words.updateBadWords("dumb\nsit");
    const auto masked = [&](std::string_view text) {
        return ChatText::changeBetweenTags(text, [&](auto each) { return words.checkAndConverter(each); });
    };
    // Each piece between tags is checked alone. Across them, the d of guild and "Umb" would make
    // "dumb", and "gems <item>" would hold "sit".
    EXPECT_EQ(masked("<guild>Owls</guild>Umbrella"), "<guild>Owls</guild>Umbrella");
    EXPECT_EQ(masked("for gems <item>Sword</item> <3 dumb"), "for gems <item>Sword</item> <3 ****");
    EXPECT_EQ(masked("<<chr>Dumb</chr> < a"), "<<chr>****</chr> < a");
}

} // namespace
} // namespace game
