/*
 * Checks the files that hold a field's grass: that reading and writing keep them as they are, that
 * damaged ones are refused, and that older ones are brought to the present form. The tests put
 * files into the grass folder below the working folder, either byte by byte or through Save, and
 * read them back by name with ReadFile. A missing file gives false and a line in the log, while a
 * damaged one throws. The packing of cells into runs is also tested alone, without a file.
 */
#include "client/field/grass/MeshGridInfo.h"

#include <gmock/gmock.h>

#include "client/assets/packs/ZipUtil2.h"
#include "client/field/grass/GrassRuns.h"
#include "client/field/grass/MakeTerrainMesh.h"
#include "core/tools/FileUtil.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;

constexpr VertInfo bare, low{true, 0.5f};

class MeshGridInfoTest : public testing::Test {
protected:
    MeshGridInfoTest() { fs::create_directories(folder); }

    // Two cells with grass.
    static std::string makeFile() {
        using namespace std::string_literals;
        // RefusesDamagedFiles alters bytes of this text by their position, so whoever adds or
        // removes one must adjust the places there. The s at the end keeps the whole length;
        // without it the text would end at the first zero.
        return "GMP\1"
               "\1\0\0\0\0\0\0\x3F" // one height: 0.5
               "\0\0\0\0\0\0\0\0\0\0\0\0"
               "\1\0\0\0" // one section
               "\0\0\0\0\0\0\0\0\0\0\0\0"
               "\2\0\0\0\1\0\0\0\0\0\x80\x3F\0\0\x80\x3F"
               "\2\0\0\0\1\0\2\0"s;
    }
    void write(const std::string& name, std::string_view bytes) const {
        FileUtil::writeText(folder / name, bytes);
    }
    void writeOld(const std::string& name, std::vector<VertInfo> cells) const {
        MeshGridInfo old;
        MeshGridInfo::MeshInfo& info = old.m_meshInfoList.emplace_back(std::move(cells));
        // Taken from the section, because cells has been moved into it and can no longer be asked
        // for its size. All cells lie in one row.
        info.m_width = static_cast<int32_t>(info.m_vertInfoList.size());
        info.m_height = 1;
        fs::create_directories(folder / "made/bin");
        // An older file is an archive around a .dat file, so it is saved in a folder of its own
        // first, which is then packed and removed.
        old.Save(folder / "made/bin" / (name + ".dat"), true, {});
        ZipUtil2::ZipFiles((folder / "made/bin").string(), (folder / (name + ".zip")).string());
        fs::remove_all(folder / "made");
    }

    TestEngine engine;
    const LogCapture log;
    const fs::path folder = Folders::working / "customassetbundles/grass";
};

TEST_F(MeshGridInfoTest, ReadsAndWritesFiles) {
    write("S.zip", makeFile());
    MeshGridInfo grid;
    ASSERT_TRUE(grid.ReadFile("S"));
    ASSERT_EQ(grid.m_meshInfoList.size(), 1u);
    EXPECT_EQ(grid.m_meshInfoList[0].m_width, 2);
    EXPECT_THAT(grid.m_meshInfoList[0].m_grassBuffer.get(), ElementsAre(1, 2));
    EXPECT_THAT(grid.m_heightTable.get(), ElementsAre(0.5f));
    grid.Save(folder / "T.zip", false, grid.m_heightTable);
    // Compared byte for byte, so Save may add or reorder nothing.
    EXPECT_EQ(FileUtil::readText(folder / "T.zip"), makeFile());

    fs::create_directories(folder / "S.zip.new"); // so nothing can be written
    EXPECT_THROW(grid.Save(folder / "S.zip", true, {}), Exception);
    EXPECT_EQ(FileUtil::readText(folder / "S.zip"), makeFile()) << "the old one stays";

    EXPECT_FALSE(grid.ReadFile("None"));
    EXPECT_EQ(log.lines().back(), "File Not found:" + (folder / "None.zip").string());
}

TEST_F(MeshGridInfoTest, RefusesDamagedFiles) {
    const std::string whole = makeFile();
    const auto altered = [&](std::size_t place, char value) {
        std::string file = whole;
        file[place] = value;
        return file;
    };
    MeshGridInfo grid;
    // Cuts the file off at each length, from the bare three letters at its start to one byte short
    // of the whole. Each of these must throw and not pass for a smaller field.
    for (std::size_t size = 3; size < whole.size(); ++size) {
        write("S.zip", whole.substr(0, size));
        EXPECT_THROW(grid.ReadFile("S"), Exception) << size;
    }
    // Each case changes a single byte of a good file, by place and new value, so nothing else can
    // be the reason for the refusal. In the highest byte of a number, -1 makes it negative.
    const std::pair<std::size_t, char> cases[] = {
        {7, 0x40},  // heights
        {7, -1},    //
        {24, 2},    // sections
        {27, 0x10}, //
        {42, 0x10}, // 2 million cells
        {43, -1},   // fewer than none
        {56, 1},    // half a run
        {60, 2},    // an unknown height
    };
    for (const auto& [place, value] : cases) {
        write("S.zip", altered(place, value));
        EXPECT_THROW(grid.ReadFile("S"), Exception) << place;
    }
    // A hundred runs of 65535 cells are over 6.5 million cells in a few hundred bytes. The small
    // size of the file must not get it past the limit.
    std::vector<uint16_t> much(2 * 100, 65535);
    for (std::size_t i = 0; i < much.size(); i += 2) much[i] = 1;
    grid.m_meshInfoList = {MeshGridInfo::MeshInfo(much)};
    grid.Save(folder / "S.zip", false, {0.5f});
    EXPECT_THROW(grid.ReadFile("S"), Exception);
    write("S.zip", altered(3, 2));
    EXPECT_TRUE(grid.ReadFile("S")) << "another version, as far as it goes";
    EXPECT_THAT(log.lines(), testing::Contains("> 파일 버젼이 다릅니다."));
}

TEST_F(MeshGridInfoTest, PacksCellsIntoRuns) {
    // In the second case 1.009 is close enough to 1 to share its number, but 1.018 is not: it is
    // compared with the height in the table, not with its neighbour, so small steps cannot creep
    // away. In the last, a count goes up to 65535, and 70000 cells need a second run of 4465.
    const std::tuple<std::vector<VertInfo>, std::vector<uint16_t>, std::vector<float>> cases[] = {
        {{bare, bare, bare}, {0, 3}, {}},
        {{{true, 1}, {true, 1.009f}, {true, 1.018f}}, {1, 2, 2, 1}, {1, 1.018f}},
        {{bare, low, low, bare, {true, 0.505f}}, {0, 1, 1, 2, 0, 1, 1, 1}, {0.5f}},
        {std::vector<VertInfo>(70'000, low), {1, 65535, 1, 4465}, {0.5f}},
    };
    for (const auto& [cells, expected, expectedHeights] : cases) {
        std::vector<float> heights;
        // The runs add new heights to the vector they are given, so each case starts with an empty
        // one. The last run is closed only by finish().
        GrassRuns runs(heights);
        for (const VertInfo& each : cells) runs.add(each);
        EXPECT_EQ(runs.finish(), expected);
        EXPECT_EQ(heights, expectedHeights);
    }
    const std::vector<float> table{3};
    // Number 0 is bare ground and needs no table. Numbers count from 1, so a table of one entry
    // ends at 1.
    EXPECT_EQ(MeshGridInfo::GetHeightValue(table, 0), MeshGridInfo::NULL_HEIGHT);
    EXPECT_EQ(MeshGridInfo::GetHeightValue(table, 1), 3);
    EXPECT_THROW(MeshGridInfo::GetHeightValue(table, 2), Exception);
}

TEST_F(MeshGridInfoTest, BringsOlderFilesUpToDate) {
    writeOld("Old", {bare, low, {true, 2}});
    write("New.zip", makeFile());
    MeshGridInfo grid;
    ASSERT_TRUE(grid.ReadFile("Old"));
    // Older files have no table; each cell carries its own height until the migration.
    EXPECT_TRUE(grid.m_heightTable.absent());
    EXPECT_EQ(grid.m_meshInfoList.at(0).m_vertInfoList.get().at(2).height, 2);

    write("Other.zip", "GMP\2");
    // A single file of another version empties the whole list, although Old.zip is waiting to be
    // converted. The path is spelled with capitals, unlike the folder, and must still be found.
    EXPECT_TRUE(MeshGridInfo::GetMigrationFilePaths("CustomAssetBundles/Grass").empty())
        << "of another version";
    fs::remove(folder / "Other.zip");
    // It starts like an archive but cannot be read. The migration has to pass over it, still
    // succeed with the others and leave it as it was.
    write("Broken.zip", "PK");
    EXPECT_TRUE(MakeTerrainMesh::MigrationMeshInfo("CustomAssetBundles/Grass"));
    ASSERT_TRUE(grid.ReadFile("Old"));
    EXPECT_THAT(grid.m_heightTable.get(), ElementsAre(0.5f, 2));
    // One bare cell, one of the first height and one of the second: the same three cells as
    // before, now in runs.
    EXPECT_THAT(grid.m_meshInfoList.at(0).m_grassBuffer.get(), ElementsAre(0, 1, 1, 1, 2, 1));
    EXPECT_EQ(FileUtil::readText(folder / "New.zip"), makeFile());
    EXPECT_EQ(FileUtil::readText(folder / "Broken.zip"), "PK");
}

} // namespace
} // namespace game
