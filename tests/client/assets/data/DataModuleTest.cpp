/*
 * Checks how the client gets its tables from a binary pack, from patches sent by the server and
 * straight from source files. makePack writes the source and the pack, patchesArrive lets the
 * client find the pack's folder, and loads starts the module afresh on a scene and waits for it.
 * The tables live in static Data and outlast the module, which is why a new start can keep them. A
 * pack that can't be used ends in a module error, not in half a set of tables.
 */
#include "client/assets/data/DataModule.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/assets/data/DataLoadHelper.h"
#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/ui/windows/WindowManager.h"
#include "core/settings/VexaVersion.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "data/loading/CsvLoader.h"
#include "data/patches/DataTablePatch.h"
#include "data/patches/TablePatchCreator.h"
#include "engine/templates/Authored.h"
#include "messages/events/EventNotices.h"
#include "tests/data/framework/AnimalTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

// Gives 0 without a table. A table that is there must have the row "cat".
static int level() {
    const AnimalTable* const table = Data::GetTable<AnimalTable>();
    return table ? table->Get("cat")->level : 0;
}

// Keeps the level seen at its last refresh, so a test can tell whether the window was refreshed
// after the table changed.
class CatWindow : public WidgetWindow {
public:
    int shown = 0;
    void DoInvalidate() override { shown = level(); }
    COMPONENT
};
AUTHORED(CatWindow, WidgetWindow)

// A client whose pack has one table, of animals.
class DataModuleTest : public testing::Test {
protected:
    DataModuleTest() { registry.add<Data::CsvLoader<AnimalTable>>("AnimalTable"); }
    ~DataModuleTest() override {
        // These folders are static and would otherwise point later tests to a folder of this one.
        FileSystemDataProvider::overrideDir = "";
        FileSystemDataProvider::addAssetBundleFolder("cab_bintable", "");
    }

    // A pack with an animal of that level, as the source file has it.
    void makePack(int level) {
        registry.write("AnimalTable.csv", "id,level\ncat," + std::to_string(level) + "\n");
        // The tables the client has are set aside while the pack is built and put back afterwards.
        // Otherwise building a pack would itself change what the test is about to check.
        const auto tables = std::exchange(Data::tables, {});
        Data::loadAll();
        const std::vector<uint8_t> pack = Data::saveBinary(false);
        Data::tables = tables;
        write({reinterpret_cast<const char*>(pack.data()), pack.size()});
    }
    void write(std::string_view pack) {
        // The name contains the edition, and the file isn't found before patchesArrive, even if it
        // is already on disk.
        FileUtil::writeText(
            engine.device.folder.path / ("tables_" + DataLoadHelper::currentEdition() + ".bin"), pack);
    }
    void patchesArrive() {
        FileSystemDataProvider::addAssetBundleFolder("cab_bintable", engine.device.folder.path.string());
    }
    // Loads the tables as the login scene does it each time.
    bool loads() {
        ModuleManager::ReleaseModule<DataModule>();
        // Started on the scene and not awaited, since the start can wait for a pack that isn't
        // there yet. It then goes on after this returns false.
        scene->start(ModuleManager::AddModule<DataModule>());
        return engine.until([] { return DataModule::Instance->Initialized(); }, 1);
    }

    TestRegistry registry;
    TestEngine engine;
    struct Scene : Component {};
    // Comes after engine, which must exist before a scene object is made.
    Scene* scene = SceneObject::create("LoginScene")->add<Scene>();
};

TEST_F(DataModuleTest, LoadsThePackAsSoonAsItIsThere) {
    makePack(3);
    // The pack exists but its folder isn't known. The same start goes on once the folder is, with
    // no second call of loads.
    EXPECT_FALSE(loads());
    patchesArrive();
    EXPECT_TRUE(engine.until([] { return DataModule::Instance->Initialized(); }, 1));
    EXPECT_EQ(level(), 3);
    EXPECT_EQ(VexaVersion::DataHash(), Data::calcHash());
    ModuleManager::ReleaseModule<DataModule>();
    // Releasing the module leaves the tables in place.
    EXPECT_EQ(level(), 3);
}

TEST_F(DataModuleTest, LoadsAgainOnlyWhatHasChanged) {
    patchesArrive();
    makePack(3);
    EXPECT_TRUE(loads());
    const AnimalTable* const first = Data::GetTable<AnimalTable>();
    EXPECT_TRUE(loads());
    // The same address shows that an unchanged pack isn't read again.
    EXPECT_EQ(Data::GetTable<AnimalTable>(), first);

    // Even an empty patch marks the tables as changed, so the next start must replace them by
    // those of the pack. After that, first is good for comparing addresses but not for reading.
    TablePatchCreator::ApplyPatch({});
    EXPECT_TRUE(loads());
    EXPECT_NE(Data::GetTable<AnimalTable>(), first) << "without the patch";

    makePack(4);
    EXPECT_TRUE(loads());
    EXPECT_EQ(level(), 4);
    EXPECT_EQ(VexaVersion::DataHash(), Data::calcHash());
}

TEST_F(DataModuleTest, RowsChangeWhileTheClientRuns) {
    patchesArrive();
    makePack(3);
    GameClient& server = GameClient::CreateTestGameClient();
    EXPECT_TRUE(loads());
    // A copy, so the loaded row still has level 3 until the message arrives. The patch points to
    // it, so it must live until BuildBuf is done.
    AnimalData grown = *Data::GetTable<AnimalTable>()->Get("cat");
    grown.level = 5;
    std::vector<TablePatchCreator::Patch> patches;
    patches.push_back(std::make_unique<DataTablePatch>(typeid(AnimalTable), std::vector<IData<>*>{&grown}));
    NetMsg::TablePatchNotify news;
    news.buf = TablePatchCreator::BuildBuf(patches);
    Session::init().teamInfo = std::make_shared<TeamInfo>();
    Templates::make<WindowManager>("Ui/WindowManager", nullptr);
    // Opened before the message, so the 5 in shown can come from a refresh after the patch but not
    // from opening.
    const auto& window = *WindowManager::open<CatWindow>();
    server.OnMsg(news);
    engine.frames(1);
    EXPECT_EQ(level(), 5);
    EXPECT_EQ(window.shown, 5) << "else its list would hold parts of the old row";
    Session::release();
}

TEST_F(DataModuleTest, ADamagedPackFailsTheStart) {
    patchesArrive();
    const LogCapture log(Logger::levelWarning);
    // An empty pack, a single zero byte, for which the length must be given, and four bytes that
    // make no table. The last literal is split because the "a" would otherwise be read as part of
    // the hex number.
    for (const std::string_view damaged : {std::string_view(), std::string_view("\0", 1),
                                           std::string_view("\x01"
                                                            "a\x02\x7F")}) {
        write(damaged);
        EXPECT_FALSE(loads()) << damaged;
        EXPECT_TRUE(ModuleManager::HasError());
        EXPECT_FALSE(Data::inited);
        // Without this, HasError would hold in the next round whatever the pack did.
        ModuleManager::ClearError();
    }
    EXPECT_EQ(log.lines().back(), "ModuleManager error = data load failed");
}

// Else he would find no way past the choice of characters.
TEST_F(DataModuleTest, APlayerHearsThatHisProgramIsTooOldForTheFiles) {
    patchesArrive();
    makePack(3);
    const LogCapture log(Logger::levelWarning);
    const auto components = engine.device.folder.path / "Components.txt";
    FileUtil::writeText(components, "CatWindow\n");
    EXPECT_TRUE(loads());
    // The pack is the same as before. The added name, for which there is no class here, is what
    // makes the start fail.
    FileUtil::writeText(components, "CatWindow\nDogWindow\n");
    EXPECT_FALSE(loads());
    ModuleManager::ClearError();
    EXPECT_THAT(log.lines(), testing::Contains("ModuleManager error = gotoappmarket"));
}

static Routine loadAtOnce(bool& over) {
    const bool loaded = co_await DataModule::loadDataFromAssetBundle(false);
    // Set when the load reports failure, so the wait below doesn't end on a success. The caller's
    // variable must outlive the coroutine.
    over = !loaded;
}

TEST_F(DataModuleTest, ADamagedPackThatIsLoadedAtOnceLeavesNoHash) {
    patchesArrive();
    write(
        "\x01"
        "a\x02\x7F");
    DataLoadHelper::init(DataLoadHelper::currentEdition());
    const LogCapture log;
    bool over = false;
    // Called without the module, so no module error tells of the failure, and the hash is checked
    // instead.
    scene->start(loadAtOnce(over));
    EXPECT_TRUE(engine.until([&] { return over; }, 1));
    EXPECT_EQ(VexaVersion::DataHash(), Data::calcHash()) << "that of the source files";
}

TEST_F(DataModuleTest, DevelopersLoadTheSourceFiles) {
    // Needed for its source file. The pack it also writes stays out of reach, as patchesArrive
    // isn't called.
    makePack(3);
    DataModule::loadDataFromCSV();
    EXPECT_EQ(level(), 3);
    // Tables from source files get this fixed text, not a computed hash.
    EXPECT_EQ(VexaVersion::DataHash(), "vexatestver");
}

} // namespace
} // namespace game
