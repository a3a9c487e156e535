#include "core/ids/Uid.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(Uid, TextHashIsTheSameInEveryProgram) {
    const std::pair<const char*, int32_t> cases[] = {
        {"", 757602046}, {"npc_n030", 490180071}, {"Hello World!", 1726978645}, {"한글😀", -2074365859}};
    for (const auto& [text, hash] : cases) EXPECT_EQ(Uid::GetDeterministicHashCode(text), hash) << text;
}

} // namespace
} // namespace game
