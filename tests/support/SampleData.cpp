#include "tests/support/SampleData.h"

#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemType.h"

namespace game {

std::filesystem::path sampleDataDir() {
    return SAMPLE_DATA_DIR;
}

SampleData::SampleData() {
    loadItemTypes(FileUtil::readText(sampleDataDir() / "ItemTypes.csv"));
    FileSystemDataProvider::addAssetBundleFolder("cab_table", sampleDataDir() / "cab_table");
    Data::Clear();
    Data::loadAll();
    Data::setInited();
}

SampleData::~SampleData() {
    Data::Clear();
    FileSystemDataProvider::addAssetBundleFolder("cab_table", "");
}

} // namespace game
