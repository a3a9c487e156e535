/*
 * Loads server rows from CSV and asks which server to propose.
 */
#include "data/presentation/ServerOrderTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(ServerOrderTable, TheFirstServerWithOrderOneIsProposed) {
    TestRegistry registry;
    registry.add<Data::CsvSyncLoader<ServerOrderTable>>("ServerOrderTable");
    registry.write("ServerOrderTable.csv", "server,order\n3,2\n0,1\n5,1\n1,1\n");
    Data::loadTable<ServerOrderTable>();
    const ServerOrderTable& servers = *Data::GetTable<ServerOrderTable>();
    // Server 0 is dropped and the others keep the order of the file, so 5 comes before 1 although
    // both have order 1.
    EXPECT_THAT(servers.getIds(), testing::ElementsAre(3, 5, 1));
    EXPECT_EQ(servers.GetPriorityServer(), servers.Get(5));
    // A table without rows proposes none.
    EXPECT_EQ(ServerOrderTable().GetPriorityServer(), nullptr);
}

} // namespace
} // namespace game
