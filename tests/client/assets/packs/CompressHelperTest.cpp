/*
 * Packs small folders, unpacks them again and compares the bytes, for three layouts: the tagged
 * pack with a header, a plainer run of named contents, and zip archives. The fixture writes in/a
 * with 3 bytes and in/b with 5, and the tests unpack into out. Some headers are put together by
 * hand so that the damage sits at a chosen spot. A broken header gives a null result and a log
 * line, while bad names and missing data throw during unpacking.
 */
#include "client/assets/packs/CompressHelper.h"

#include <gtest/gtest.h>

#include <sstream>

#include "client/assets/packs/StreamNumbers.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using namespace CompressHelper;

class CompressHelperTest : public testing::Test {
protected:
    CompressHelperTest() {
        folder.write("in/a", "abc");
        folder.write("in/b", "12345");
        // Gives the same bytes on each run: i = 7 gives 343 >> 9 = 0 and i = 8 gives 512 >> 9 = 1.
        // The cast keeps the low byte, and a cube too large for the type wraps, which is well
        // defined for unsigned numbers.
        for (std::size_t i = 0; i < noise.size(); ++i) noise[i] = static_cast<char>(i * i * i >> 9);
    }

    // A pack whose header is written by hand.
    static std::string makePack(const std::string& begin, const std::vector<std::string>& names,
                                const std::string& end, const std::string& data = "data") {
        // The order is the layout itself: begin tag, pack hash, file count, then name, hash,
        // position and length for each file, then the end tag. Each name gets position 0 and
        // length 4.
        std::ostringstream pack;
        StreamNumbers::write(pack, begin);
        StreamNumbers::write(pack, std::string("hash"));
        StreamNumbers::write(pack, static_cast<int32_t>(names.size()));
        for (const std::string& name : names) {
            StreamNumbers::write(pack, name);
            StreamNumbers::write(pack, std::string());
            StreamNumbers::write(pack, int64_t(0));
            StreamNumbers::write(pack, int64_t(4));
        }
        StreamNumbers::write(pack, end);
        return pack.str() + data;
    }
    std::string unpacked(const std::string& name) { return folder.read("out/" + name); }

    TestEngine engine;
    const TempFolder& folder = engine.device.folder;
    const fs::path in = folder.path / "in", pack = folder.path / "packs/pack", out = folder.path / "out";
    std::string noise = std::string(5'000'000, 0);
};

TEST_F(CompressHelperTest, KeepsFilesAsTheyAre) {
    PackFolder(pack, in, false);
    const auto header = ReadPackFileHeader(pack);
    const std::string bytes = folder.read("packs/pack");
    const auto* a = header->GetPackedFile("a");
    const auto* b = header->GetPackedFile("b");
    EXPECT_EQ(header->PackedFiles.size(), 2u);
    EXPECT_EQ(a->Length, 3);
    // The contents lie back to back, so b starts right after the 3 bytes of a.
    EXPECT_EQ(b->Position, a->Position + 3);
    EXPECT_EQ(bytes.substr(0, 17), "\x0F__HEADERBEGIN__\x20");
    EXPECT_EQ(bytes.substr(a->Position - 14),
              "\x0D__HEADEREND__"
              "abc12345"
              "\x07__END__");
    // A text takes one length byte plus its characters: 16 for the begin tag, 33 for the hash, 14
    // for the end tag. The count takes 4, and each of the two entries 2 for the name, 1 for the
    // empty hash and 16 for two numbers. So a starts at 16 + 33 + 4 + 38 + 14 = 105, counted from
    // the start of the pack.
    EXPECT_EQ(a->Position, 16 + 33 + 4 + 2 * (2 + 1 + 16) + 14);

    UnpackFolder(pack, out, 2);
    EXPECT_EQ(unpacked("a") + unpacked("b"), "abc12345");
}

TEST_F(CompressHelperTest, CompressesEachFile) {
    folder.write("in/c", noise);
    folder.write("in/d", "");
    PackFolder(pack, in, true);
    const auto header = ReadPackFileHeader(pack);
    const std::string bytes = folder.read("packs/pack");
    const auto* c = header->GetPackedFile("c");
    // The explicit length 5 is needed because the literal holds zero bytes; without it the string
    // would end after the first character.
    EXPECT_EQ(bytes.substr(c->Position, 5), std::string("\x5D\0\0\x20\0", 5));
    // The data of c takes 21 bytes more than its Length says. As the whole pack is smaller than
    // the noise, Length has to count compressed bytes.
    EXPECT_EQ(header->GetPackedFile("d")->Position - c->Position, c->Length + 21);
    EXPECT_LT(bytes.size(), noise.size());

    UnpackFolder(pack, out, 100);
    EXPECT_EQ(unpacked("a") + unpacked("b") + unpacked("d"), "abc12345");
    // Compared inside EXPECT_TRUE, so a failure does not print two texts of five million bytes.
    EXPECT_TRUE(unpacked("c") == noise);
}

TEST_F(CompressHelperTest, WritesAnUnchangedPackOnlyOnce) {
    const std::vector<PackFileEntry> entries{{in / "a", "0123456789abcdef0123456789ABCDEF", "deep/er/a"}};
    const std::string hash = PackFiles(pack, entries, false, true).Hash;
    EXPECT_EQ(hash.size(), 32u);
    EXPECT_NE(folder.read("packs/pack.groupfest").find("\"IsCompressed\": false"), std::string::npos);
    UnpackFolder(pack, out, 100);
    EXPECT_EQ(unpacked("deep/er/a"), "abc");

    // These bytes are no pack, so if they survive the next call, nothing was written. That call
    // still returns a header with its one file.
    folder.write("packs/pack", "mine");
    EXPECT_EQ(PackFiles(pack, entries, false, true).PackedFiles.size(), 1u);
    EXPECT_EQ(folder.read("packs/pack"), "mine");
    // The file is the same and just the hash given for it differs; that is enough for another pack
    // hash and a new pack.
    EXPECT_NE(PackFiles(pack, {{in / "a", std::string(32, 'a')}}, false, true).Hash, hash);
    EXPECT_NE(folder.read("packs/pack"), "mine");
    EXPECT_THROW(PackFiles(pack, {{in / "a", ""}, {in / "a", ""}}, false, false), ArgumentException);
}

TEST_F(CompressHelperTest, APackThatWasNeverFinishedIsWrittenAnew) {
    const std::vector<PackFileEntry> entries{{in / "a", std::string(32, 'a')}};
    PackFiles(pack, entries, false, true);
    // The missing file makes this job fail where an earlier one succeeded. What is remembered of
    // that success must not make the next call take the pack for finished.
    EXPECT_THROW(PackFiles(pack, {{in / "b", std::string(32, 'b')}, {in / "none", ""}}, false, true),
                 Exception);
    PackFiles(pack, entries, false, true);
    UnpackFolder(pack, out, 100);
    EXPECT_EQ(unpacked("a"), "abc");
}

TEST_F(CompressHelperTest, RefusesDamagedPacks) {
    const std::string begin = "__HEADERBEGIN__", end = "__HEADEREND__";
    const std::string whole = makePack(begin, {"a"}, end);
    // The cut at 40 falls inside the only entry: begin tag 16, hash 5, count 4, name 2 and empty
    // hash 1 make 28, the position ends at 36, and the length would end at 44.
    const std::pair<std::string, const char*> cases[] = {
        {makePack("__HEADERBEGIN_", {}, end), "BeginTag is invalid __HEADERBEGIN_"},
        {makePack(begin, {"a"}, "__END__"), "EndTag is invalid __END__"},
        {makePack(begin, {"a", "a"}, end), "fileNameDuplicated a"},
        {whole.substr(0, 40), "beyond the end"},
        {std::string(100'000, '\xFF'), "A text is too long"},
        {"", "beyond the end"},
    };
    for (const auto& [bytes, line] : cases) {
        const LogCapture log(Logger::levelError);
        folder.write("pack", bytes);
        EXPECT_FALSE(ReadPackFileHeader(folder.path / "pack")) << line;
        ASSERT_FALSE(log.lines().empty()) << line;
        EXPECT_NE(log.lines()[0].find(line), std::string::npos) << log.lines()[0];
    }

    folder.write("pack", whole);
    UnpackFolder(folder.path / "pack", out, 100);
    // Position 0 counts from the start of the pack, so the file consists of the first four bytes
    // of the header and not of the data behind it.
    EXPECT_EQ(unpacked("a"), whole.substr(0, 4));
    // The first and third name would both land on the stranger file beside out: a/../../stranger
    // goes into a, back to out and then one level up. The second is absolute, and joining it to a
    // folder with fs::path would drop that folder.
    for (const char* name : {"../stranger", "/tmp/stranger", "a/../../stranger"}) {
        folder.write("pack", makePack(begin, {name}, end));
        EXPECT_THROW(UnpackFolder(folder.path / "pack", out, 100), ArgumentException) << name;
    }
    EXPECT_FALSE(fs::exists(folder.path / "stranger"));

    PackFolder(pack, in, false);
    // The end tag takes 8 bytes, so cutting 10 also takes the last 2 bytes of b. The header stays
    // whole, and the loss shows only when the contents are read.
    fs::resize_file(pack, fs::file_size(pack) - 10);
    EXPECT_THROW(UnpackFolder(pack, out, 100), EndOfStreamException);
}

TEST_F(CompressHelperTest, ReadsThePlainerForm) {
    std::ostringstream bytes;
    StreamNumbers::write(bytes, int32_t(4));
    for (const char* name : {"skipped", "short", "empty", "cut"}) {
        StreamNumbers::write(bytes, std::string(name));
        StreamNumbers::write(bytes, std::string("kind"));
        const std::string content = name == std::string("empty") ? "" : "content";
        StreamNumbers::write(bytes, static_cast<int32_t>(content.size()));
        bytes << content;
    }
    // Without its last two bytes, the content of cut has 5 of the 7 bytes its length announces.
    folder.write("plain", bytes.str().substr(0, bytes.str().size() - 2));
    std::string told;
    const auto place = [this](const std::string& first, const std::string& second) {
        return first == "skipped" ? fs::path() : out / second / first;
    };
    finish(engine, UnpackFolder(
                       folder.path / "plain", [&](int32_t count) { told += std::to_string(count); }, place,
                       [&](const std::string& name) { told += " " + name; },
                       [&](const std::string& error) { told += " " + error; }, 3));
    // The count comes first. A name is told even when place gives an empty path and nothing is
    // written, but the incomplete file is told as an error alone.
    EXPECT_EQ(told, "4 skipped short empty Decompact failed cut");
    EXPECT_EQ(unpacked("kind/short"), "content");
    EXPECT_TRUE(fs::exists(out / "kind/empty"));
}

TEST_F(CompressHelperTest, MakesAndReadsArchives) {
    folder.write("in/deep/noise", noise.substr(0, 100'000));
    CreateZip(folder.path / "zips/all.zip", in, 9);
    finish(engine, ExtractZipFileInSteps(folder.path / "zips/all.zip", out, 30'000));
    EXPECT_EQ(unpacked("a") + unpacked("b"), "abc12345");
    EXPECT_EQ(unpacked("deep/noise"), noise.substr(0, 100'000));

    const std::string a = (in / "a").string();
    const LogCapture log;
    const fs::path few = folder.path / "zips/few.zip";
    EXPECT_TRUE(CreateZipWithFiles(few, "secret", {a, "empty/"}));
    EXPECT_EQ(folder.read("zips/few.zip").find("abc"), std::string::npos);
    EXPECT_TRUE(log.lines().empty());
    EXPECT_THROW(finish(engine, ExtractZipFileInSteps(few, out, 100)), Exception) << "it leads out";
    // The good archive written to this path above goes as well: a failed job leaves none behind.
    EXPECT_FALSE(CreateZipWithFiles(few, "", {a, "/no/such/file"}));
    EXPECT_FALSE(fs::exists(few));
    EXPECT_FALSE(log.lines().empty());
}

} // namespace
} // namespace game
