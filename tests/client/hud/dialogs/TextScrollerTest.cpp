/*
 * Cuts texts with tags after a number of characters and checks that each run of what is left
 * carries its own opening and closing tags.
 */
#include "client/hud/dialogs/TextScroller.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(TextScroller, ClosesAllTagsAroundTheCharactersThatItShows) {
    struct Case {
        const char* text;
        // totalLength is one more than the characters outside of paired tags: 6 for "Hello", 1 for
        // an empty text. A smiley counts as two, as in UTF-16, so "a😀b" has 1 + 2 + 1 + 1 = 5.
        int32_t totalLength, shown;
        const char* result;
    };
    const Case cases[] = {
        {"Hello", 6, 0, ""},
        {"Hello", 6, 2, "He"},
        {"Hello", 6, 9, "Hello"},
        {"<color=#77aaee>Ann</color>, hi", 8, 0, "<color=#77aaee></color>"},
        {"<color=#77aaee>Ann</color>, hi", 8, 2, "<color=#77aaee>An</color>"},
        {"<color=#77aaee>Ann</color>, hi", 8, 4, "<color=#77aaee>Ann</color>,"},
        {"a<b>b<i>c</i></b>", 4, 3, "a<b>b</b><b><i>c</i></b>"},
        {"a<b>b<i>c</b>d</i>", 5, 4, "a<b>b</b><b><i>c</i></b><i>d</i>"},
        {"1 < 2", 6, 5, "1 < 2"},
        {"so</b> what", 12, 6, "so</b>"}, // what does not pair up is text
        {"a😀b", 5, 2, "a"},               // no half characters
        {"a😀b", 5, 3, "a😀"},
        {"", 1, 1, ""},
    };
    for (const Case& each : cases) {
        const TextScroller text(each.text);
        EXPECT_EQ(text.totalLength, each.totalLength) << each.text;
        EXPECT_EQ(text.build(each.shown), each.result) << each.text;
    }
}

} // namespace
} // namespace game
