/*
 * Loads the sample game's texts into the client's global text classes and empties those again on
 * destruction. The constructor sets the language and the LocalStringMgr instance before loading
 * the table, and calls OnLocalDataLoaded() once it is there. From then on a missing text fails the
 * running test.
 */
#pragma once

#include <gtest/gtest.h>

#include <map>
#include <string>
#include <typeindex>
#include <utility>
#include <vector>

#include "client/assets/text/LocalData.h"
#include "client/assets/text/LocalStringMgr.h"
#include "core/time/TimeStringUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/texts/LocalStringTable.h"
#include "engine/objects/SceneObject.h"
#include "tests/support/SampleData.h"

namespace game {

// The sample game's texts, in one language, as the client has them.
class TestTexts {
public:
    explicit TestTexts(LanguageType language = LanguageType::English) {
        LocalData::curFlag = language;
        auto* const texts = SceneObject::create("texts");
        texts->keepAcrossScenes();
        LocalStringMgr::Instance = texts->add<LocalStringMgr>();
        LocalData::loadTable<LocalStringTable>(language,
                                               fileOf(typeid(LocalStringTable), "localstring", language));
        LocalStringMgr::OnLocalDataLoaded();
        LocalStringMgr::onMissing = [](const std::string& shown) {
            if (shown.starts_with("windownames@")) return; // tests have windows of their own
            ADD_FAILURE() << "A player reads \"" << shown << "\": add a text to sampledata/localstring/";
        };
    }
    ~TestTexts() { forget(); }

    // A client without texts and without a language.
    static void forget() {
        // Goes first, so that a text looked up while the tables are being emptied does not fail
        // the test.
        LocalStringMgr::onMissing = nullptr;
        LocalData::ClearTables();
        LocalStringMgr::OnLocalDataLoaded();
        TimeStringUtil::fmtStr = {};
        LocalData::curFlag = LanguageType::None;
    }

    // Another text, for this test.
    void set(const std::string& category, const std::string& key, const std::string& text) {
        // Changes the loaded table and not the bytes that fileOf() keeps, so the next TestTexts
        // starts from the sample text again. The cast throws std::bad_cast if the table is of
        // another type.
        auto& table = dynamic_cast<LocalStringTable&>(*LocalData::GetTable(typeid(LocalStringTable)));
        table.GetCategory(category, true)->Add(key, text);
    }

    // What people of the sample game say, from one of the tables in sampledata/localdata/.
    template <class T>
    static const T* load(LanguageType language = LanguageType::English) {
        return LocalData::loadTable<T>(language, fileOf(typeid(T), "localdata", language));
    }

private:
    static const std::vector<uint8_t>& fileOf(std::type_index table, const std::string& folder,
                                              LanguageType language) {
        // Kept for the whole program, so each table is converted once per language. References
        // into a std::map survive later insertions, which keeps the returned one valid. The folder
        // is not part of the key: a table type must come with the same folder each time.
        static std::map<std::pair<std::type_index, LanguageType>, std::vector<uint8_t>> files;
        std::vector<uint8_t>& file = files[{table, language}];
        if (file.empty()) {
            const std::string bundle = "CustomAssetBundles/" + folder;
            FileSystemDataProvider::addAssetBundleFolder(bundle, sampleDataDir() / folder);
            ILocalDataLoader& loader = *LocalData::GetLoader(table);
            file = Data::saveBinary(loader, *loader.LoadFromRawFiles(language), false);
            FileSystemDataProvider::addAssetBundleFolder(bundle, "");
        }
        return file;
    }
};

} // namespace game
