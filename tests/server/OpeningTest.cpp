/*
 * Checks that a folder of accounts serves one server at a time: while the first server has it
 * open, opening a second on the same folder throws an Exception.
 */
#include "server/Opening.h"

#include <gmock/gmock.h>

#include "core/generic/Exception.h"
#include "server/GameServer.h"
#include "tests/support/SampleData.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

TEST(Opening, TwoServersDoNotShareAFolder) {
    const SampleData data;
    const TempFolder folder;
    GameServer first(0, folder.path), second(0, folder.path);
    openAtOnce(first);
    EXPECT_THAT([&] { openAtOnce(second); },
                testing::ThrowsMessage<Exception>(testing::HasSubstr("Another server has the accounts in")));
}

} // namespace
} // namespace game
