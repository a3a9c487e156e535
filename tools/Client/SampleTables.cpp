/*
 * Makes a binary pack of the raw sample tables, unless a folder for "cab_bintable" is registered
 * already. The raw folders are registered first, then the tables are loaded, saved as one pack and
 * cleared from memory. The folder with the pack is registered last, when the file is written.
 */
#include "tools/Client/SampleTables.h"

#include "client/data/DataLoadHelper.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemType.h"
#include "engine/device/Folders.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

void useSampleTables() {
    if (FileSystemDataProvider::hasAssetBundleFolder("cab_bintable")) return;
    const auto source = Folders::program / "sampledata", made = Folders::data / "tables";
    for (const char* bundle : {"cab_table", "cab_etclist", "cab_collisiondata", "cab_precomputemap"}) {
        FileSystemDataProvider::addAssetBundleFolder(bundle, source / bundle);
    }
    loadItemTypes(FileUtil::readText(source / "ItemTypes.csv"));
    SerializerHelper::init(SerializerList());
    Data::loadAll();
    const std::vector<uint8_t> pack = Data::saveBinary(false);
    Data::Clear();
    std::filesystem::create_directories(made);
    // The size is passed along because the pack is binary: a zero byte in it would otherwise end
    // the text early.
    FileUtil::writeText(made / ("tables_" + DataLoadHelper::currentEdition() + ".bin"),
                        {reinterpret_cast<const char*>(pack.data()), pack.size()});
    FileSystemDataProvider::addAssetBundleFolder("cab_bintable", made);
}

} // namespace game
