#include "tools/Client/SampleFiles.h"

#include "client/app/status/VersionCheckModule.h"
#include "client/assets/data/DataLoadHelper.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemType.h"
#include "data/loading/PackReader.h"
#include "engine/device/Folders.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

namespace fs = std::filesystem;

// Of the sources of a pack; empty for none.
static std::string hashOf(const fs::path& file) {
    if (!fs::exists(file)) return {};
    const std::vector<uint8_t> pack = FileUtil::readBytes(file);
    return pack.empty() ? std::string() : std::string(PackReader(pack, file.string(), false, {}).result());
}

// Made anew when a source has changed.
static void makePack(const fs::path& file) {
    if (hashOf(file) == Data::calcHash()) return;
    SerializerHelper::init(SerializerList());
    Data::loadAll();
    const std::vector<uint8_t> pack = Data::saveBinary(false);
    Data::Clear();
    fs::create_directories(file.parent_path());
    FileUtil::writeText(file, {reinterpret_cast<const char*>(pack.data()), pack.size()});
}

void useSampleFiles() {
    const fs::path source = Folders::program / "sampledata";
    const fs::path status = Folders::data / "ServerStatus.json";
    VersionCheckModule::statusFile = fs::exists(status) ? status : source / status.filename();

    for (const char* bundle : {"cab_table", "cab_etclist", "cab_collisiondata", "cab_precomputemap"}) {
        FileSystemDataProvider::addAssetBundleFolder(bundle, source / bundle);
    }
    loadItemTypes(FileUtil::readText(source / "ItemTypes.csv"));
    const std::string pack = "tables_" + DataLoadHelper::currentEdition() + ".bin";
    fs::path tables = Folders::data / "tables";
    if (!fs::exists(tables / pack)) {
        tables = Folders::data / "sampletables";
        makePack(tables / pack);
    }
    FileSystemDataProvider::addAssetBundleFolder("cab_bintable", tables);
}

} // namespace game
