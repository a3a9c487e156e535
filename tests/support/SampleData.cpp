/*
 * Fills the registry that the whole process shares, and empties it again. The bundles' folders are
 * named before loading, since the tables are read from there. The destructor clears tables and
 * folders alike, so two of these must not overlap: the first to go would take the other's tables
 * along.
 */
#include "tests/support/SampleData.h"

#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemType.h"
#include "sync/packets/SerializerHelper.h"

namespace game {
namespace {

constexpr const char* bundles[] = {"cab_table", "cab_etclist", "cab_collisiondata", "cab_precomputemap",
                                   "cab_video"};

} // namespace

std::filesystem::path sampleDataDir() {
    return SAMPLE_DATA_DIR;
}

SampleData::SampleData() {
    loadItemTypes(FileUtil::readText(sampleDataDir() / "ItemTypes.csv"));
    for (const char* const bundle : bundles)
        FileSystemDataProvider::addAssetBundleFolder(bundle, sampleDataDir() / bundle);
    FileSystemDataProvider::areEdited = true;
    SerializerHelper::init(SerializerList());
    Data::Clear();
    Data::loadAll();
    Data::setInited();
}

SampleData::~SampleData() {
    Data::Clear();
    FileSystemDataProvider::areEdited = false;
    for (const char* const bundle : bundles) FileSystemDataProvider::addAssetBundleFolder(bundle, "");
}

} // namespace game
