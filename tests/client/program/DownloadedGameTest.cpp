/*
 * Publishes a small game into temporary folders and then either starts a client with it or looks
 * at what the publishing writes, keeps and refuses. Folders::program decides where the sources are
 * read from. The fixture points it at a newer copy while it publishes and back before the client
 * starts, so the client can get the new things only from the content address. The maker's own
 * tests change a copy of the sources and check that nothing is written when it throws.
 */
#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/status/ClientBuildSettingHelper.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/battle/presentation/effects/EffectPathTable.h"
#include "client/battle/presentation/effects/EffectTable.h"
#include "client/battle/presentation/looks/RendererEffectManager.h"
#include "client/login/PatchWindow.h"
#include "core/settings/VexaVersion.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "core/values/RaceType.h"
#include "data/framework/Data.h"
#include "data/items/ItemType.h"
#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/look/Look.h"
#include "engine/scene/Figure.h"
#include "engine/scene/Model.h"
#include "engine/templates/FieldSetter.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestItems.h"
#include "tools/AssetBundles/ContentMaker.h"
#include "tools/AssetBundles/SampleGame.h"
#include "tools/Client/SampleFiles.h"

namespace game {
namespace {

// The client as it is started with the address of a content server, whose game is newer by a style.
class DownloadedGame : public testing::Test {
protected:
    DownloadedGame() {
        const std::filesystem::path program = sampleDataDir().parent_path();
        // A local of the constructor, so Folders::program must point elsewhere before the
        // constructor ends.
        const TempFolder newer;
        for (const char* each : {"assets", "sampledata"})
            create_directory_symlink(program / each, newer.path / each);
        // Copied and not linked like the two folders above, because a file in it is changed next
        // and a link would lead that change into the real templates.
        FileUtil::CopyDirectory((program / "templates").string(), (newer.path / "templates").string());
        // The style "newest" exists only in what is published. A client that finds it must have
        // read the downloaded Look.txt.
        newer.write("templates/Data/Look.txt",
                    newer.read("templates/Data/Look.txt") + "  style name newest, top #FF0000\n");
        newer.write("templates/Ui/ChatWindow.txt~", "an editor's copy"); // nobody reads it
        Folders::program = newer.path;
        // With a file address the client fetches its content from the folder, and no server has to
        // run.
        address = "file://" + content.path.string();
        makeSampleGame(content.path, address);
        Folders::program = program;
        // Publishing ran in this same process, so what it registered is dropped before the client
        // starts.
        forgetData();
        VersionCheckModule::statusFile.clear();
    }
    // Undoes what the test has left in static state, such as the content address and the data
    // version, since later tests share the process.
    ~DownloadedGame() override {
        ModuleManager::Release();
        ModuleManager::ClearError();
        ClientBuildSettingHelper::contentAddress.clear();
        AssetBundleUtil::StaticInit();
        VexaVersion::setDataVersion(0);
        forgetData();
        Data::Clear();
    }
    // The folders of the bundles are static state, so they are reset after publishing and again
    // after the test.
    static void forgetData() {
        for (const char* bundle :
             {"cab_table", "cab_bintable", "cab_binlocalstring", "cab_binlocaldata", "cab_etclist",
              "cab_collisiondata", "cab_precomputemap", "cab_video", EffectPathTable::binbundle}) {
            FileSystemDataProvider::addAssetBundleFolder(bundle, "");
        }
    }

    // Keeps warnings and worse, so the checks for an empty log mean that the download went through
    // without a complaint.
    const LogCapture log{Logger::levelWarning};
    const TestClock clock{TestClock::utc(2026, 1, 1)};
    TestEngine engine;
    const TempFolder content;
    std::string address;
};

TEST_F(DownloadedGame, ComesAtTheFirstStart) {
    useContent(address);
    loadItemTypes("Hat,1"); // an earlier program, which knows none of the new things
    Scenes::load("LoginScene");
    // First the patch window has to show up, then the button of the title screen. By then the
    // window must be gone.
    EXPECT_TRUE(engine.soon([] { return Scenes::find<PatchWindow>(); }));
    EXPECT_TRUE(engine.soon([] { return Scenes::findObject("Btn_SelectLogin"); }));
    EXPECT_FALSE(Scenes::find<PatchWindow>(true));
    // Neither the wolf nor its pelt is among the types loaded above, so both must have come with
    // the download.
    EXPECT_TRUE(Data::GetChrData(RaceType("Wolf")));
    EXPECT_TRUE(Data::GetItemData(itemType("WolfPelt")));
    EXPECT_TRUE(Look::instance().find("newest")) << "a window that names it would not open";
    EXPECT_TRUE(FieldSetter::leavesOutNewer) << "nor one with a newer field";
    EXPECT_THAT(log.lines(), testing::IsEmpty());

    const auto areHeroesThere = [] {
        const auto figures = Scenes::findObject("crusader")->allInTree<Figure>();
        // all_of is true for an empty list, so a scene without figures is ruled out first.
        return !figures.empty() &&
               std::ranges::all_of(figures, [](const Figure* each) { return each->model != nullptr; });
    };
    EXPECT_TRUE(areHeroesThere());

    // The title screen finds new content without a new start.
    AssetBundleUtil::IsOutdated = true;
    Scenes::load("LoginScene");
    // Waits for both at once: the flag is taken back and the patch window is there again, which
    // shows that the title screen itself has started the update.
    EXPECT_TRUE(engine.soon([] { return !AssetBundleUtil::IsOutdated && Scenes::find<PatchWindow>(); }));
    EXPECT_TRUE(engine.soon([] { return Scenes::findObject("Btn_SelectLogin"); }));
    EXPECT_TRUE(areHeroesThere()) << "their models were in the former files";
    EXPECT_THAT(log.lines(), testing::IsEmpty());

    // Nothing lies at this path, so each lookup below has to be served by the download. They take
    // one example of each kind: model, effect, look, template, field and video.
    Folders::program = content.path / "nothing"; // but for what was downloaded
    EXPECT_TRUE(Assets::find<Model>("monsters/wolf/Wolf"));
    EXPECT_TRUE(EffectTable::findEffectData(EtcEffId::levelup));
    EXPECT_TRUE(RendererEffectManager::Instance->load("hit"));
    EXPECT_TRUE(Templates::find("Ui/MessageWindow"));
    EXPECT_TRUE(Assets::find<TextAsset>("fields/grass/WolfMeadow"));
    EXPECT_TRUE(FileSystemDataProvider::hasFile("cab_video", "Crusader.mp4"));
}

TEST(ContentMaker, TouchesNobodysFiles) {
    const TempFolder home;
    home.write("data/letter.txt", "Dear");
    // The folder already has a data folder that the maker did not write. It refuses in its
    // constructor, before it could replace or remove anything there.
    EXPECT_THROW(ContentMaker(home.path, ""), ArgumentException);
    EXPECT_EQ(home.read("data/letter.txt"), "Dear");
}

TEST(ContentMaker, LeavesWhatPlayersStillDownload) {
    const TempFolder sources, target;
    // Changes the only source, publishes with a new maker as a new run would, and returns the hash
    // of the bundle. The folder icon/coin becomes the bundle icon_coin.
    const auto publish = [&](const std::string& text) {
        sources.write("icon/coin/gold.txt", text);
        ContentMaker maker(target.path, "https://game");
        maker.addAssets(sources.path);
        return maker.make(1).assets.find("icon_coin")->hash;
    };
    const auto isThere = [&](const std::string& hash) {
        // The hash is part of the file's name, so several states of one bundle can lie side by
        // side.
        return exists(target.path / "bundles" / ("icon_coin_" + hash));
    };
    const std::string first = publish("first"), second = publish("second");
    EXPECT_TRUE(isThere(first) && isThere(second));
    // Publishing the same again must not count as a new state, or it would push out "first", which
    // players may still be loading.
    publish("second");
    EXPECT_TRUE(isThere(first)) << "nothing is new";
    // Now "third" is the current state and "second" the one before, so both stay, and "first" is
    // two states old and goes.
    EXPECT_TRUE(isThere(publish("third")) && isThere(second));
    EXPECT_FALSE(isThere(first));
}

TEST(ContentMaker, PublishesNoFaultyTables) {
    const LogCapture log;
    TestEngine engine;
    const TempFolder program, target;
    const auto copy = [&](const char* folder) {
        FileUtil::CopyDirectory((sampleDataDir().parent_path() / folder).string(),
                                (program.path / folder).string());
    };
    // A real copy, because the table in it is changed below.
    copy("sampledata");
    Folders::program = program.path;
    const std::string table = "sampledata/cab_table/ChrTable.csv";
    // Puts a word where the table needs a number. If the row no longer had this text, nothing
    // would be replaced and the test would end at ADD_FAILURE.
    program.write(table, replaceAll(program.read(table), ",Animal,7,", ",Animal,seven,"));
    try {
        makeSampleGame(target.path, "https://game");
        ADD_FAILURE() << "It is published";
    } catch (const Exception& e) {
        EXPECT_THAT(e.what(), testing::HasSubstr("ChrTable"));
        // The message has to name the cause alone. The spawns that fail because of the broken
        // table would only hide it.
        EXPECT_THAT(e.what(), testing::Not(testing::HasSubstr("spawn is disabled"))) << "which only follows";
    }
    // The tables are checked before the first file is written, so a refusal leaves the target
    // empty.
    EXPECT_TRUE(std::filesystem::is_empty(target.path));
}

// Players would wait for ever at the gate of such a field.
TEST(ContentMaker, PublishesNoFaultyTemplates) {
    const LogCapture log;
    TestEngine engine;
    const TempFolder program, target;
    const auto source = sampleDataDir().parent_path();
    // Links are enough for these two, as only the templates are changed.
    for (const char* folder : {"sampledata", "assets"})
        std::filesystem::create_directory_symlink(source / folder, program.path / folder);
    FileUtil::CopyDirectory((source / "templates").string(), (program.path / "templates").string());
    Folders::program = program.path;
    const auto misspell = [&](const std::string& file, const std::string& right, const std::string& wrong) {
        program.write(file, replaceAll(program.read(file), right, wrong));
    };
    // Two mistakes in two files: the message has to name both, so the check may not stop at the
    // first. The lines expected below are those of the real templates and move when something is
    // added above them.
    misspell("templates/Scenes/Village.txt", "patrolSeq", "patrolSec");
    misspell("templates/Data/Look.txt", "radius 14,", "raduis 14,");
    try {
        makeSampleGame(target.path, "https://game");
        ADD_FAILURE() << "It is published";
    } catch (const Exception& e) {
        EXPECT_THAT(e.what(), testing::HasSubstr("Scenes/Village.txt, line 46: no field patrolSec"));
        EXPECT_THAT(e.what(), testing::HasSubstr("Data/Look, line 5: no field raduis"));
    }
    EXPECT_TRUE(std::filesystem::is_empty(target.path));
}

} // namespace
} // namespace game
