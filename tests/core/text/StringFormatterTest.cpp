/*
 * Checks that places in braces are filled by the getter registered under their name, which also
 * receives the format after the colon.
 */
#include "core/text/StringFormatter.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(StringFormatter, FillsPlacesByTheirGetters) {
    const StringFormatter<int> formatter({
        {"level",
         [](int level, std::string_view format) { return std::to_string(level) + std::string(format); }},
    });
    const struct {
        const char* text;
        const char* filled;
    } cases[] = {
        {"Level {level}!", "Level 7!"}, {"{level:+}{level:a:b}", "7+7a"}, {"{Level} {}", "{key} {key}"},
        {"} {a{level}", "} {key}"},     {"open {level", "open "},
    };
    for (const auto& c : cases) EXPECT_EQ(formatter.Format(c.text, 7), c.filled);
}

} // namespace
} // namespace game
