/*
 * Zips folders and texts, unpacks them and checks what is left on disk after success and after
 * failure. The fixture supplies a temporary folder, turns names into paths within it and lists an
 * archive's entries. Folder operations report failure as false, and the source is deleted on
 * request only once the whole job has succeeded. Unpacking a text throws instead.
 */
#include "client/assets/packs/ZipUtil2.h"

#include <gtest/gtest.h>
#include <sys/file.h>

#include <fstream>
#include <sstream>

#include "core/generic/Exception.h"
#include "core/tools/FileDescriptor.h"
#include "engine/assets/Zip.h"
#include "engine/assets/ZipFiles.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

namespace fs = std::filesystem;

class ZipUtil2Test : public testing::Test {
protected:
    std::string at(const std::string& name) const { return (folder.path / name).string(); }
    std::vector<std::string> names(const std::string& archive) const {
        const ZipReader reader{fs::path(at(archive))};
        std::vector<std::string> names;
        for (std::size_t i = 0; i < reader.count(); ++i) names.push_back(reader.name(i));
        return names;
    }

    const TempFolder folder;
    const LogCapture log;
};

TEST_F(ZipUtil2Test, PacksAFolderWithItsName) {
    folder.write("out/bin/F.dat", "grass");
    fs::create_directories(at("out/bin/empty"));
    ASSERT_TRUE(ZipUtil2::ZipFiles(at("out/bin"), at("a.zip"), "secret"));
    // Entries begin with the last part of the folder's path, bin and not out, and an empty folder
    // keeps an entry of its own that ends in a slash.
    EXPECT_EQ(names("a.zip"), (std::vector<std::string>{"bin/F.dat", "bin/empty/"}));

    EXPECT_FALSE(ZipUtil2::UnZipFiles(at("a.zip"), at("to/"), "wrong", true));
    EXPECT_TRUE(fs::exists(at("a.zip"))) << "it goes only when all of it has come out";
    EXPECT_TRUE(ZipUtil2::UnZipFiles(at("a.zip"), at("to/"), "secret", true));
    EXPECT_EQ(folder.read("to/bin/F.dat"), "grass");
    EXPECT_TRUE(fs::is_directory(at("to/bin/empty")));
    EXPECT_FALSE(fs::exists(at("a.zip")));
}

TEST_F(ZipUtil2Test, KeepsTheFolderUntilItIsPacked) {
    folder.write("A/F.dat", "grass");
    // The archive's folder does not exist, so nothing can be written, and the request to delete
    // the source must not be carried out.
    EXPECT_FALSE(ZipUtil2::ZipFiles(at("A"), at("no/such/a.zip"), {}, true));
    EXPECT_TRUE(fs::exists(at("A/F.dat")));
    EXPECT_FALSE(ZipUtil2::ZipFiles(at("B"), at("b.zip")));
    EXPECT_FALSE(fs::exists(at("b.zip")));

    const fs::path before = fs::current_path();
    // The current folder belongs to the whole process, so it is put back before anything else is
    // checked. EXPECT_TRUE goes on after a failure, which lets the next line run in either case.
    fs::current_path(folder.path);
    EXPECT_TRUE(ZipUtil2::ZipFiles("A", "a.zip", {}, true));
    fs::current_path(before);
    EXPECT_EQ(names("a.zip"), std::vector<std::string>{"A/F.dat"});
    EXPECT_FALSE(fs::exists(at("A")));
}

TEST_F(ZipUtil2Test, UnpacksOnlyIntoTheFolder) {
    // Backslashes in entry names count as separators, here and in the refused names below.
    folder.write("a.zip", Zip::pack("deep\\F.dat", "grass"));
    EXPECT_TRUE(ZipUtil2::UnZipFiles(at("a.zip"), at("to/")));
    EXPECT_EQ(folder.read("to/deep/F.dat"), "grass");
    // Without a slash at the end, the target is a plain prefix: to/old_ and deep/F.dat make
    // to/old_deep/F.dat.
    EXPECT_TRUE(ZipUtil2::UnZipFiles(at("a.zip"), at("to/old_"))) << "the path may begin a name";
    EXPECT_EQ(folder.read("to/old_deep/F.dat"), "grass");
    for (const std::string name : {"../stranger", "a/../../stranger", "..\\stranger", "/tmp/stranger"}) {
        folder.write("a.zip", Zip::pack(name, "grass"));
        EXPECT_FALSE(ZipUtil2::UnZipFiles(at("a.zip"), at("to/"))) << name;
    }
    // Simply joined, to/. and ././stranger would read to/.././stranger, which leads out of the
    // folder. The entry is accepted, but must not land there.
    folder.write("a.zip", Zip::pack("././stranger", "grass"));
    EXPECT_TRUE(ZipUtil2::UnZipFiles(at("a.zip"), at("to/.")));
    EXPECT_FALSE(fs::exists(at("stranger")));
    folder.write("a.zip", "no archive");
    EXPECT_FALSE(ZipUtil2::UnZipFiles(at("a.zip"), at("to/")));
    EXPECT_FALSE(ZipUtil2::UnZipFiles(at("none.zip"), at("to/")));
}

TEST_F(ZipUtil2Test, SeesWhetherAFileIsWritten) {
    EXPECT_FALSE(ZipUtil2::IsFileReady(at("a")));
    // An empty name gives the path of the folder itself, which is no file to be ready.
    EXPECT_FALSE(ZipUtil2::IsFileReady(at("")));
    folder.write("a", "");
    EXPECT_FALSE(ZipUtil2::IsFileReady(at("a")));
    folder.write("a", "grass");
    EXPECT_TRUE(ZipUtil2::IsFileReady(at("a")));
    // A flock lock belongs to the opened file, so a second opening of it meets the lock even
    // within one process. It lasts until this descriptor is closed.
    const FileDescriptor writer(open(at("a").c_str(), O_WRONLY | O_CLOEXEC));
    flock(writer.get(), LOCK_EX);
    EXPECT_FALSE(ZipUtil2::IsFileReady(at("a")));
}

TEST_F(ZipUtil2Test, PacksTexts) {
    std::istringstream archive(ZipUtil2::ZipString("{풀}"));
    EXPECT_EQ(ZipUtil2::UnzipString(archive), "{풀}");
    // Four bytes of UTF-16: the mark FF FE for little endian, then 7B 00 for the brace. The length
    // is given because the text holds a zero byte.
    EXPECT_EQ(ZipUtil2::UnzipString(Zip::pack("a", std::string_view("\xFF\xFE{\0", 4))), "{");
    EXPECT_THROW(ZipUtil2::UnzipString("no archive"), Exception);
}

} // namespace
} // namespace game
