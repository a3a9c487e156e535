/*
 * Loads image rows from a small CSV text and looks them up by field and by attribute, then follows
 * the cache of price icons. That cache works on a table with no rows: a first lookup hands out the
 * places to try, and a reported success is kept in the table for later lookups.
 */
#include "data/presentation/ImgTable.h"

#include <gtest/gtest.h>

#include "data/abilities/AttributeType.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(ImgTable, ImagesById) {
    TestRegistry registry;
    registry.add<Data::CsvSyncLoader<ImgTable>>("ImgTable");
    registry.write("ImgTable.csv", "id,img\nforest,Map/forest.png\n,Map/none.png\nFire,Icon/fire.png\n");
    Data::loadTable<ImgTable>();
    const ImgTable& images = *Data::GetTable<ImgTable>();
    // The line with an empty id is dropped, so three lines give two rows.
    EXPECT_EQ(images.Count(), 2);
    EXPECT_EQ(images.getFieldImg("forest").path(), "Map/forest.png");
    EXPECT_EQ(images.getAttrImg(AttributeType::Fire).path(), "Icon/fire.png");
    EXPECT_FALSE(images.getAttrImg(AttributeType::Ice));
}

TEST(ImgTable, RemembersWhichIconOfAPriceLoaded) {
    const ImgTable images;
    const auto [known, places] = images.findPriceImg(ItemType::Gold);
    EXPECT_FALSE(known);
    EXPECT_EQ(places->img.path(), "Icon/Point_sprite/Gold.png");
    EXPECT_EQ(places->imgLower.path(), "Icon/Point_sprite/gold.png");
    // No success was reported since the first call, so the type is now known to have no icon and
    // there are no places to try again.
    const auto [tried, found] = images.findPriceImg(ItemType::Gold);
    EXPECT_TRUE(tried);
    EXPECT_EQ(found, nullptr);

    // Gold has been looked up before and Crystal has not; a reported icon is kept for both.
    for (const ItemType type : {ItemType::Gold, ItemType::Crystal}) {
        images.loadSuccessPriceImg(type, TexturePath("Icon/coin.png"));
        EXPECT_EQ(images.findPriceImg(type).second->img.path(), "Icon/coin.png");
    }
}

} // namespace
} // namespace game
