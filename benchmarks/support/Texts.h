/*
 * Fills the global text tables while one object lives. The constructor turns the raw sample files
 * into binary form and loads that result; the destructor empties the tables and sets the language
 * to None. Two such objects must not overlap, as the end of one takes the texts from the other.
 */
#pragma once

#include "client/assets/text/LocalData.h"
#include "client/assets/text/LocalStringMgr.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/texts/LocalStringTable.h"
#include "tests/support/SampleData.h"

namespace game {

// The sample game's texts in English, while it lives.
struct Texts {
    Texts() {
        const std::string bundle = "CustomAssetBundles/localstring";
        LocalData::curFlag = LanguageType::English;
        FileSystemDataProvider::addAssetBundleFolder(bundle, sampleDataDir() / "localstring");
        ILocalDataLoader& loader = *LocalData::GetLoader(typeid(LocalStringTable));
        const auto file = Data::saveBinary(loader, *loader.LoadFromRawFiles(LanguageType::English), false);
        FileSystemDataProvider::addAssetBundleFolder(bundle, "");
        LocalData::loadTable<LocalStringTable>(LanguageType::English, file);
        // Called after each change of the tables, here and in the destructor, so that
        // LocalStringMgr hears of the new state.
        LocalStringMgr::OnLocalDataLoaded();
    }
    ~Texts() {
        LocalData::ClearTables();
        LocalStringMgr::OnLocalDataLoaded();
        LocalData::curFlag = LanguageType::None;
    }
};

} // namespace game
