/*
 * Decides which language the player reads and keeps the current table of each localized type. The
 * language is settled first, from the preferences or the device's culture, and stays in curFlag,
 * which loadAll reads directly. Each loader then supplies its binary file for that language,
 * load() puts the new table into the map under its type, and onNationChanged tells listeners to
 * fetch their tables again. A change of language runs the same path. Pointers in the map don't own
 * anything: the tables belong to a list inside load() that never shrinks.
 */
#include "client/assets/text/LocalData.h"

#include <algorithm>

#include "client/assets/text/LanguageSettings.h"
#include "client/assets/text/LocalStringMgr.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/events/EventDataInfo.h"
#include "data/texts/CombatantChatBalloonTable.h"
#include "data/texts/DialogTable.h"
#include "data/texts/LanguageTable.h"
#include "data/texts/LocalStringRawData.h"
#include "data/texts/LocalStringTable.h"
#include "data/texts/LoginStoryTable.h"
#include "data/texts/NpcChatBalloonTable.h"
#include "data/texts/QuestChatBalloonTable.h"
#include "data/texts/QuestDescTable.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"

namespace game {

std::unordered_map<std::type_index, ITableBase*> LocalData::tables;

namespace {

// Its sources are all files of their folder.
class LocalStringLoader final : public LocalDataLoader<LocalStringTable, LocalStringRawData> {
public:
    std::string bundlename() const override { return "localstring"; }
    std::vector<std::string> files() const override {
        return Data::fileListProvider(srcFolder(), "", ".csv");
    }
};

// The fold creates the loaders in the order of the template arguments, which is also the order in
// which loadAll goes through them.
template <class... Loaders>
std::vector<std::unique_ptr<ILocalDataLoader>> makeLoaders() {
    std::vector<std::unique_ptr<ILocalDataLoader>> loaders;
    (loaders.push_back(std::make_unique<Loaders>()), ...);
    return loaders;
}

} // namespace

Event<LanguageType> LocalData::onNationChanged;

const std::vector<std::unique_ptr<ILocalDataLoader>>& LocalData::loaders() {
    static const auto loaders = makeLoaders<
        LocalDataLoader<game::LoginStoryTable>, LocalStringLoader, LocalDataLoader<game::DialogTable>,
        LocalDataLoader<game::QuestChatBalloonTable>, LocalDataLoader<game::NpcChatBalloonTable>,
        LocalDataLoader<game::CombatantChatBalloonTable>, LocalDataLoader<game::QuestDescTable>>();
    return loaders;
}

Routine LocalData::DoInit(TaskToken) {
    // Called for its effect: it fills curFlag, which loadAll uses as it is. Without it the tables
    // would be asked for in LanguageType::None.
    CurLanguage();
    EventDataInfo::LocalizedStringParser = [](const Text& text) { return Text(ParseLocalizedString(text)); };
    loadAll();
    // The manager starts listening to onNationChanged in its own DoInit. If it exists but has not
    // come to that yet, it misses the event that loadAll has just raised, so it is told directly.
    if (LocalStringMgr::Instance) LocalStringMgr::OnLocalDataLoaded();
    co_return;
}

// --- The language ---

LanguageType LocalData::CurLanguage() {
    // None means that nobody has asked yet; after the first answer neither the preferences nor the
    // device are consulted again.
    if (curFlag != LanguageType::None) return curFlag;
    const LanguageType usual = BuildSetting::currentSetting().GetDefaultLanguage(Device::culture);
    curFlag =
        LanguageType{static_cast<int32_t>(Preferences::number("language", static_cast<int32_t>(usual)))};
    Logger::Log(format("Lang {0}", curFlag));
    LanguageTable::languageType = curFlag;
    return curFlag;
}

void LocalData::setCurLanguage(LanguageType language) {
    curFlag = language;
    LanguageTable::languageType = language;
    Preferences::set("language", static_cast<int64_t>(language));
}

// curFlag has to change before loadAll, which loads for whatever it holds. Listeners hear of it
// first at the end of loadAll, when LanguageTable::languageType and the stored preference are
// still the old ones, and again below once setCurLanguage has updated both.
void LocalData::changeNationFlag(LanguageType newNation) {
    if (!std::ranges::count(NationUtil::SupportedNations, newNation)) newNation = LanguageType::English;
    if (newNation == curFlag) return;
    curFlag = newNation;
    loadAll();
    setCurLanguage(newNation);
    onNationChanged(newNation);
}

// A loaded LanguageTable does the parsing itself. Without one, the tag of the current language
// from LanguageSettings selects the part, and with no tags at all the text comes back unchanged,
// markup included.
std::string LocalData::ParseLocalizedString(std::string_view composedStr) {
    if (Data::GetTable<LanguageTable>())
        return LanguageTable::ParseLocalizedString(composedStr, CurLanguage());
    const LanguageSettings& settings = LanguageSettings::Instance();
    if (settings.languageTags.empty()) return std::string(composedStr);
    return LanguageTable::DoParseLocalizedString(composedStr, settings.GetTag(CurLanguage()));
}

// --- The tables ---

ITableBase* LocalData::GetTable(std::type_index tblType) {
    const auto found = tables.find(tblType);
    return found == tables.end() ? nullptr : found->second;
}

// Inside LocalData this name means the method, so the table's class has to be written with game::
// here and in the accessors below.
const game::LoginStoryTable* LocalData::LoginStoryTable() {
    return GetTable<game::LoginStoryTable>();
}
const game::DialogTable* LocalData::DialogTable() {
    return GetTable<game::DialogTable>();
}
const game::QuestChatBalloonTable* LocalData::QuestChatBalloonTable() {
    return GetTable<game::QuestChatBalloonTable>();
}
const game::NpcChatBalloonTable* LocalData::NpcChatBalloonTable() {
    return GetTable<game::NpcChatBalloonTable>();
}
const game::CombatantChatBalloonTable* LocalData::CombatantChatBalloonTable() {
    return GetTable<game::CombatantChatBalloonTable>();
}
const game::QuestDescTable* LocalData::QuestDescTable() {
    return GetTable<game::QuestDescTable>();
}

ILocalDataLoader* LocalData::GetLoader(std::type_index tblType) {
    const auto found =
        std::ranges::find(loaders(), tblType, [](const auto& each) { return each->tableType(); });
    return found == loaders().end() ? nullptr : found->get();
}

void LocalData::loadAll() {
    Logger::Log(format("LocalData.loadAll() {0}", curFlag));
    for (const auto& loader : loaders()) {
        try {
            const ITableBase* const table = GetTable(loader->tableType());
            // A table without a hash never counts as the same. Nor is an equal hash enough: the
            // loader's nation() must also be the current language, and that is set only by
            // building from source files, not by reading a binary one.
            const bool isSame = table && !table->hash.empty() && table->hash == loader->calcHash();
            if (!isSame || loader->nation() != curFlag) load(*loader, curFlag);
        } catch (const std::exception& e) {
            Logger::Exception(e);
        }
    }
    Logger::Log("LocalData.loadAll Finished()");
    // Raised even when some tables failed or none needed loading, so listeners must cope with a
    // null table.
    onNationChanged(curFlag);
}

ITableBase& LocalData::load(ILocalDataLoader& loader, LanguageType lang) {
    Logger::Log("LocalData.doLoadTable Finished() " + loader.name());
    return load(
        loader, lang,
        FileSystemDataProvider::loadBinary(loader.binbundlename(), loader.MakeBinFileName(lang), true));
}

// Reading comes first: if it throws, neither the list nor the map has changed. Replaced tables
// stay in the list, so pointers to their rows remain valid after a change of language.
ITableBase& LocalData::load(ILocalDataLoader& loader, LanguageType lang, std::span<const uint8_t> buf) {
    static auto& all = *new std::vector<std::unique_ptr<ITableBase>>; // outlives whoever holds a row
    ITableBase& table = *all.emplace_back(loader.LoadDataFromAssetBundle(lang, buf));
    tables[loader.tableType()] = &table;
    return table;
}

// Forgets only the pointers. GetTable gives null until the next load, while rows already handed
// out stay usable.
void LocalData::ClearTables() {
    tables.clear();
}

void LocalData::UpdateLocalData(std::type_index tblType, const std::string& csvPath, std::string csvText) {
    ITableBase* const table = GetTable(tblType);
    // A table gets into the map only through a loader, so GetLoader finds one whenever the table
    // is there.
    if (table) GetLoader(tblType)->UpdateFromRawText(*table, csvPath, std::move(csvText));
    onNationChanged(curFlag);
}

} // namespace game
