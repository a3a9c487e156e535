#pragma once

#include <gtest/gtest.h>

#include <map>
#include <string>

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
        LocalData::loadTable<LocalStringTable>(language, fileOf(language));
        LocalStringMgr::OnLocalDataLoaded();
        LocalStringMgr::onMissing = [](const std::string& shown) {
            if (shown.starts_with("windownames@")) return; // tests have windows of their own
            ADD_FAILURE() << "A player reads \"" << shown << "\": add a text to sampledata/localstring/";
        };
    }
    ~TestTexts() { forget(); }

    // A client without texts and without a language.
    static void forget() {
        LocalStringMgr::onMissing = nullptr;
        LocalData::ClearTables();
        LocalStringMgr::OnLocalDataLoaded();
        TimeStringUtil::fmtStr = {};
        LocalData::curFlag = LanguageType::None;
    }

    // Another text, for this test.
    void set(const std::string& category, const std::string& key, const std::string& text) {
        auto& table = dynamic_cast<LocalStringTable&>(*LocalData::GetTable(typeid(LocalStringTable)));
        table.GetCategory(category, true)->Add(key, text);
    }

private:
    static const std::vector<uint8_t>& fileOf(LanguageType language) {
        static std::map<LanguageType, std::vector<uint8_t>> files;
        std::vector<uint8_t>& file = files[language];
        if (file.empty()) {
            const std::string folder = "CustomAssetBundles/localstring";
            FileSystemDataProvider::addAssetBundleFolder(folder, sampleDataDir() / "localstring");
            ILocalDataLoader& loader = *LocalData::GetLoader(typeid(LocalStringTable));
            file = Data::saveBinary(loader, *loader.LoadFromRawFiles(language), false);
            FileSystemDataProvider::addAssetBundleFolder(folder, "");
        }
        return file;
    }
};

} // namespace game
