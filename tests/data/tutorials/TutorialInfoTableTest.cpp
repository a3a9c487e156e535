/*
 * Checks that tutorials survive both of their stored forms, binary and JSON, and that the small
 * lookups over pages and textures hold at their edges. Records are compared through one form after
 * passing through the other, so a member lost in either one shows up. The table test goes through
 * real files, one for each tutorial, named after its id.
 */
#include "data/tutorials/TutorialInfoTable.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/json/JsonSerialize.h"
#include "data/loading/JsonListLoader.h"
#include "data/tutorials/TutorialTextureTable.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::HasSubstr;
using testing::Not;

// Every member, by its name.
std::string jsonOf(const TutorialInfoData& tutorial) {
    return JsonSerialize::serializeToJson(tutorial, true, true, true);
}

TEST(TutorialInfoData, APageKeepsItsOwnImages) {
    TutorialInfoData tutorial;
    tutorial.Id = TutorialInfoType::Info_E_Pet;
    // The first page stays as new and the second gets its own images, so a mix-up between pages
    // would show.
    tutorial.pages.resize(2);
    TutorialPageData& page = tutorial.pages[1];
    page.textBoxInfo.textBoxTexture = TutorialTextureType::Custom;
    page.textBoxInfo.customTextBoxTexture = TexturePath("ui/Box.png");
    page.pointInfo.pointTexture = TutorialTextureType::Custom;
    page.pointInfo.customPointTexture = TexturePath("ui/Point.png");
    page.pointInfo.actionLinkerIdx = 3;
    page.arrowInfo.arrowTexture = TutorialTextureType::Custom;
    page.arrowInfo.customArrowTexture = TexturePath("ui/Arrow.png");
    page.arrowInfo.arrowAngle = 90;

    // The binary trip is judged by JSON and the JSON trip by bytes. A member forgotten in one form
    // cannot hide behind the same gap in the comparison.
    EXPECT_EQ(jsonOf(*roundTrip(tutorial)), jsonOf(tutorial));
    const auto read = JsonSerialize::deserializeFromJson<TutorialInfoData>(jsonOf(tutorial));
    ASSERT_NE(read, nullptr);
    EXPECT_EQ(bytesOf(*read), bytesOf(tutorial));
}

// A new page has numbers where this one has none.
TEST(TutorialInfoTable, FilesKeepWhatIsZero) {
    TestRegistry registry;
    auto& loader =
        registry.add<Data::JsonListLoader<TutorialInfoTable>>("TutorialInfoTable", "TutorialDatas");
    TutorialInfoTable table;
    // Info_01 keeps what a new page has, while Info_02 sets its angle to 0. If saving left out
    // zeros, reading would put the new page's number back and the bytes would differ.
    for (const TutorialInfoType id : {TutorialInfoType::Info_01, TutorialInfoType::Info_02}) {
        auto tutorial = std::make_unique<TutorialInfoData>();
        tutorial->Id = id;
        tutorial->pages.resize(1);
        if (id == TutorialInfoType::Info_02) tutorial->pages[0].arrowInfo.arrowAngle = 0;
        table.Add(std::move(tutorial));
    }
    loader.saveRawData(table, "");
    const auto read = loader.loadFromRawFiles();
    EXPECT_EQ(bytesOf(*read), bytesOf(table));
    // The file leaves pageIdx out, and the equal bytes above show that reading doesn't need it.
    EXPECT_THAT(registry.read("TutorialDatas/Info_01.json"), Not(HasSubstr("pageIdx"))) << "nothing is lost";
}

TEST(TutorialInfoTable, TheLastPageIsTheLastInUse) {
    std::vector<TutorialPageData> pages(3);
    pages[2].disabled = true;
    // With the third page disabled, the last usable index is 1.
    EXPECT_EQ(TutorialInfoTable::GetLastPageIndex(pages), 1);
    for (TutorialPageData& page : pages) page.disabled = true;
    // Index 0 is also the answer when no page is usable or none exists, so callers can't take it
    // as proof of a page.
    EXPECT_EQ(TutorialInfoTable::GetLastPageIndex(pages), 0);
    EXPECT_EQ(TutorialInfoTable::GetLastPageIndex({}), 0);
}

TEST(TutorialTextureTable, FindsAnImageByTheNameOfItsFile) {
    TestRegistry registry;
    auto& table = registry.addTable<TutorialTextureTable>();
    // BigPoint comes first and ends in Point, so a match on the end of the name would pick the
    // wrong row.
    addRow(table, TutorialTextureType::Arrow_Default).texture = TexturePath("ui/tutorials/BigPoint.png");
    addRow(table, TutorialTextureType::Point_Default).texture = TexturePath("ui/tutorials/Point.png");
    EXPECT_EQ(TutorialTextureTable::GetId("Point"), TutorialTextureType::Point_Default);
    // Folder and extension are ignored, but the name must match in full. Anything else counts as
    // Custom.
    EXPECT_EQ(TutorialTextureTable::GetId("Poin"), TutorialTextureType::Custom);
}

} // namespace
} // namespace game
