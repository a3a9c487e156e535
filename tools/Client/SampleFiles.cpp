#include "tools/Client/SampleFiles.h"

#include "client/app/status/ClientBuildSettingHelper.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/assets/data/DataLoadHelper.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "data/csv/MisreadCells.h"
#include "data/framework/Data.h"
#include "data/items/ItemType.h"
#include "data/loading/FileFaults.h"
#include "data/loading/ILoader.h"
#include "data/loading/TableFaults.h"
#include "engine/device/Folders.h"
#include "sync/packets/SerializerHelper.h"
#include "tools/Client/ContentFaults.h"
#include "tools/Client/MadeFiles.h"
#include "tools/Client/SampleTexts.h"

namespace game {

namespace fs = std::filesystem;

namespace {

// Gives its faults. What cannot be read at all is a table without rows, and then the only fault that counts:
// all who need its rows miss them. `all` has those that are known already.
std::string loadSources(std::string all) {
    SerializerHelper::init(SerializerList());
    MisreadCells::areTold = true;
    warnOfAbsentAssets([&] { all += faultsOf([] { Data::loadAll(); }); });
    MisreadCells::areTold = false;
    if (all.empty()) { // else most follow from those
        all = faultsOf([] {
            nameTableFaults();
            nameContentFaults();
        });
    }
    std::string unreadable;
    for (const auto& each : Data::loaders) {
        if (Data::GetTable(each->tableType())) continue;
        unreadable += faultsOf([&] {
            try {
                each->loadFromRawFiles();
            } catch (const std::exception& e) {
                Logger::Error(each->name() + ": " + e.what());
            }
        });
        Data::SetTable(each->tableType(), each->newTable());
    }
    return unreadable.empty() ? all : unreadable;
}

// Made anew with the texts, too, and at each start until it has no faults, as files may be mended that are no
// tables. Gives its faults.
std::string makePack(const fs::path& file, bool hasNewTexts) {
    const std::string sources = format("{0} {1}", Data::loaders.size(), Data::calcHash());
    const std::string ofFiles = faultsOf(nameFileFaults);
    if (ofFiles.empty() && !hasNewTexts && fs::exists(file) &&
        MadeFiles::areWhole(file.parent_path(), sources))
        return "";
    const std::string faults = loadSources(ofFiles);
    const std::vector<uint8_t> pack = Data::saveBinary(false);
    Data::Clear();
    fs::create_directories(file.parent_path());
    FileUtil::writeText(file, {reinterpret_cast<const char*>(pack.data()), pack.size()});
    MadeFiles::finish(file.parent_path(), faults.empty() ? sources : "faulty");
    return faults;
}

// What no server gives. Tells whether texts have changed.
bool useOwnFiles() {
    FileSystemDataProvider::areEdited = true;
    loadItemTypes(FileUtil::readText(Folders::program / "sampledata/ItemTypes.csv"));
    return useSampleTexts();
}

} // namespace

void useContent(const std::string& address) {
    ClientBuildSettingHelper::contentAddress = address;
    useOwnFiles();
    // For the server of who plays alone.
    FileSystemDataProvider::addAssetBundleFolder("cab_table", Folders::program / "sampledata/cab_table");
}

std::string useSampleFiles() {
    const fs::path source = Folders::program / "sampledata";
    const fs::path status = Folders::data / "ServerStatus.json";
    VersionCheckModule::statusFile = fs::exists(status) ? status : source / status.filename();

    for (const char* bundle :
         {"cab_table", "cab_etclist", "cab_collisiondata", "cab_precomputemap", "cab_video"}) {
        FileSystemDataProvider::addAssetBundleFolder(bundle, source / bundle);
    }
    const bool hasNewTexts = useOwnFiles();
    const std::string pack = "tables_" + DataLoadHelper::currentEdition() + ".bin";
    std::string faults;
    fs::path tables = Folders::data / "tables";
    if (!fs::exists(tables / pack)) {
        tables = Folders::data / "sampletables";
        faults = makePack(tables / pack, hasNewTexts);
    }
    FileSystemDataProvider::addAssetBundleFolder("cab_bintable", tables);
    return faults;
}

} // namespace game
