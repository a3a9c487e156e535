#include "tools/Client/SampleFiles.h"

#include <gmock/gmock.h>

#include "client/assets/data/DataLoadHelper.h"
#include "core/tools/FileUtil.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(SampleFiles, MakeTablesThatWereCutShortAnew) {
    const LogCapture log;
    TestEngine engine;
    Folders::program = sampleDataDir().parent_path();
    useSampleFiles();
    const auto pack =
        Folders::data / "sampletables" / ("tables_" + DataLoadHelper::currentEdition() + ".bin");
    const auto size = std::filesystem::file_size(pack);
    std::filesystem::resize_file(pack, size / 2);
    useSampleFiles();
    EXPECT_EQ(std::filesystem::file_size(pack), size);
}

TEST(SampleFiles, NameAFaultyTableAtEveryStart) {
    TestEngine engine;
    const TempFolder program;
    FileUtil::CopyDirectory((sampleDataDir().parent_path() / "sampledata").string(),
                            (program.path / "sampledata").string());
    program.write("sampledata/cab_table/ArenaTable.txt", R"({"datas": {"normal": null}})");
    Folders::program = program.path;
    for (int i = 0; i < 2; ++i) {
        const LogCapture log(Logger::levelError);
        useSampleFiles();
        EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("ArenaTable.txt has a key without")));
    }
}

} // namespace
} // namespace game
