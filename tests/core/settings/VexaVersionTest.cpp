/*
 * Checks when the data hash is worked out and which protocol versions are accepted; an empty
 * version does not match.
 */
#include "core/settings/VexaVersion.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(VexaVersion, WorksOutTheDataHashOnceWhenThePackHadNone) {
    TestRegistry registry;
    registry.add<Data::CsvLoader<ItemTable>>("ItemTable");
    registry.write("ItemTable.csv", "id\nSword\n");
    const std::string hash = Data::calcHash();
    LogCapture log;
    VexaVersion::setDataHash("");
    EXPECT_THAT(log.lines(), testing::ElementsAre("##setDataHash " + hash));
    // The table changes after the hash was worked out, so a DataHash that calculated anew would
    // differ from the first one. A hash given later still replaces it.
    registry.write("ItemTable.csv", "id\nAxe\n");
    EXPECT_EQ(VexaVersion::DataHash(), hash);
    VexaVersion::setDataHash("packed");
    EXPECT_EQ(VexaVersion::DataHash(), "packed");
}

TEST(VexaVersion, ComparesTheVersionOfTheProtocol) {
    EXPECT_TRUE(VexaVersion::checkPacketVersion(std::string(VexaVersion::packetver())));
    EXPECT_FALSE(VexaVersion::checkPacketVersion(""));
    EXPECT_FALSE(VexaVersion::checkPacketVersion("1.0"));
}

} // namespace
} // namespace game
