/*
 * Turns the sample game's text sources into one binary file for each loader and language, fills
 * gaps with English, and picks the language to start with. useSampleTexts registers the folders,
 * lets makeFiles write the files unless those from the same sources are still whole, and then
 * chooses the language. Texts that are missing even so reach the log through the listener set at
 * the start.
 */
#include "tools/Client/SampleTexts.h"

#include <set>

#include "client/assets/text/LocalData.h"
#include "client/assets/text/LocalStringMgr.h"
#include "core/log/Logger.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "data/texts/LanguageTable.h"
#include "data/texts/LocalStringTable.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/device/Preferences.h"
#include "tools/Client/MadeFiles.h"

namespace game {

namespace fs = std::filesystem;

namespace {

// The sample game speaks English and Korean. Whoever chooses another language reads English.
void addMissing(LocalStringTable& texts, const LocalStringTable& english) {
    // Goes by the English entries, so texts that exist only in the other language stay as they
    // are. An empty text counts as missing.
    for (const LocalStringCategory* each : english.GetAll()) {
        LocalStringCategory& category = *texts.GetCategory(each->categoryName);
        for (const auto& [key, text] : each->values) {
            if (category.GetString(key)->empty()) category.Add(key, text);
        }
    }
}

// A file for each table of texts and each language. Tells whether they were made anew.
bool makeFiles(const fs::path& folder) {
    // The joined hashes of the loaders stand for the sources: when one changes, the files of all
    // loaders are written again.
    std::string sources;
    for (const auto& loader : LocalData::loaders()) sources += loader->calcHash();
    if (MadeFiles::areWhole(folder, sources)) return false;
    LanguageTable::usual = LanguageType::English;
    for (const auto& loader : LocalData::loaders()) {
        fs::create_directories(folder / loader->bundlename());
        const auto tables = loader->LoadFromRawFiles(NationUtil::SupportedNations);
        // Null when this loader's tables are not of that type; those are saved as they come.
        const auto* const english =
            dynamic_cast<const LocalStringTable*>(tables.at(LanguageType::English).get());
        for (const auto& [language, table] : tables) {
            if (english) addMissing(dynamic_cast<LocalStringTable&>(*table), *english);
            const std::vector<uint8_t> file = Data::saveBinary(*loader, *table, false);
            FileUtil::writeText(folder / loader->bundlename() / loader->MakeBinFileName(language),
                                {reinterpret_cast<const char*>(file.data()), file.size()});
        }
    }
    // Comes last, so that a run which throws halfway does not finish the folder.
    MadeFiles::finish(folder, sources);
    return true;
}

// Whoever adds a thing to the game reads in the log what he has not named.
void nameMissing() {
    if (LocalStringMgr::onMissing) return; // somebody else listens
    // The set lives in the listener, so a text that is shown again and again is logged once.
    LocalStringMgr::onMissing = [known = std::set<std::string>()](const std::string& shown) mutable {
        if (known.insert(shown).second)
            Logger::Warning("Players read \"" + shown +
                            "\": no file in sampledata/localstring/ has that text");
    };
}

} // namespace

bool useSampleTexts() {
    nameMissing();
    const fs::path source = Folders::program / "sampledata", files = Folders::data / "sampletexts";
    for (const std::string bundle : {"localstring", "localdata"}) {
        FileSystemDataProvider::addAssetBundleFolder("CustomAssetBundles/" + bundle, source / bundle);
        FileSystemDataProvider::addAssetBundleFolder("cab_bin" + bundle, files / bundle);
    }
    const bool areNew = makeFiles(files);
    // A language that is in the preferences stays. Otherwise a culture such as "ko-KR" gives
    // Korean and "de-DE" gives English.
    if (Preferences::has("language")) return areNew;
    const bool korean = Device::culture.starts_with("ko");
    LocalData::setCurLanguage(korean ? LanguageType::Korean : LanguageType::English);
    return areNew;
}

} // namespace game
