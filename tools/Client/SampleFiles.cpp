#include "tools/Client/SampleFiles.h"

#include "client/app/status/VersionCheckModule.h"
#include "client/assets/data/DataLoadHelper.h"
#include "client/assets/text/LocalData.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemType.h"
#include "data/loading/PackReader.h"
#include "data/texts/LocalStringTable.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/device/Preferences.h"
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

// The sample game speaks English and Korean. Whoever chooses another language reads English.
static void addMissing(LocalStringTable& texts, const LocalStringTable& english) {
    for (const LocalStringCategory* each : english.GetAll()) {
        LocalStringCategory& category = *texts.GetCategory(each->categoryName);
        for (const auto& [key, text] : each->values) {
            if (category.GetString(key)->empty()) category.Add(key, text);
        }
    }
}

// A file for each table of texts and each language, made anew when a source has changed.
static void makeTexts(const fs::path& folder) {
    std::string hash;
    for (const auto& loader : LocalData::loaders()) hash += loader->calcHash();
    if (fs::exists(folder / "hash") && FileUtil::readText(folder / "hash") == hash) return;
    fs::create_directories(folder);
    for (const auto& loader : LocalData::loaders()) {
        const auto tables = loader->LoadFromRawFiles(NationUtil::SupportedNations);
        const auto* english = dynamic_cast<const LocalStringTable*>(tables.at(LanguageType::English).get());
        for (const auto& [language, table] : tables) {
            if (english) addMissing(dynamic_cast<LocalStringTable&>(*table), *english);
            const std::vector<uint8_t> file = Data::saveBinary(*loader, *table, false);
            FileUtil::writeText(folder / loader->MakeBinFileName(language),
                                {reinterpret_cast<const char*>(file.data()), file.size()});
        }
    }
    FileUtil::writeText(folder / "hash", hash);
}

static void useSampleTexts(const fs::path& source) {
    for (const char* bundle : {"localstring", "localdata"}) {
        FileSystemDataProvider::addAssetBundleFolder(std::string("CustomAssetBundles/") + bundle,
                                                     source / bundle);
    }
    const fs::path texts = Folders::data / "sampletexts";
    makeTexts(texts);
    for (const char* bundle : {"cab_binlocalstring", "cab_binlocaldata"}) {
        FileSystemDataProvider::addAssetBundleFolder(bundle, texts);
    }
    if (Preferences::has("language")) return;
    LocalData::setCurLanguage(Device::culture.starts_with("ko") ? LanguageType::Korean
                                                                : LanguageType::English);
}

void useSampleFiles() {
    const fs::path source = Folders::program / "sampledata";
    const fs::path status = Folders::data / "ServerStatus.json";
    VersionCheckModule::statusFile = fs::exists(status) ? status : source / status.filename();

    for (const char* bundle : {"cab_table", "cab_etclist", "cab_collisiondata", "cab_precomputemap"}) {
        FileSystemDataProvider::addAssetBundleFolder(bundle, source / bundle);
    }
    useSampleTexts(source);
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
