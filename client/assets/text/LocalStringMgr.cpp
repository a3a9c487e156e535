/*
 * Looks up texts by category and key in the one LocalStringTable of the current language, fills in
 * their values, and redraws whoever shows them when the language changes. The table belongs to
 * LocalData; curTable only points to it and is fetched again on each onNationChanged. At start
 * DoInit falls back on files of its own if LocalData has no table yet, so that texts can be shown
 * early. Lookups go through find(), and a missing text turns into a visible marker instead of an
 * error.
 */
#include "client/assets/text/LocalStringMgr.h"

#include <algorithm>

#include "client/assets/text/KoreanParticles.h"
#include "client/assets/text/LocalData.h"
#include "client/ui/windows/WindowManager.h"
#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/FormatValues.h"
#include "core/text/TextUtil.h"
#include "core/text/Utf16.h"
#include "core/time/TimeStringUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/texts/LocalStringTable.h"
#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"

namespace game {

std::function<void(const std::string& shown)> LocalStringMgr::onMissing;

// Borrowed from LocalData, which never frees a table, so the pointer stays valid even after a
// newer table has replaced this one there.
static LocalStringTable* curTable = nullptr;
// Whoever shows texts.
static Dictionary<LocalStringMgr::IInvalidate*, Ref<LocalStringMgr::IInvalidate>> uicomponents;

LanguageType LocalStringMgr::CurLang() {
    return LocalData::CurLanguage();
}

// --- Texts ---

// Null for a missing one.
static const std::string* find(std::string_view category, std::string_view stringKey) {
    const LocalStringCategory* const found = curTable ? curTable->Get(category) : nullptr;
    if (!found) return nullptr;
    const std::string* const text = found->GetString(stringKey); // most callers know its case
    // A key such as "OK" is tried as it stands and then as "ok". Keys stored with capitals are
    // therefore found only in exactly that spelling.
    return text ? text : found->GetString(toLower(stringKey));
}

std::string LocalStringMgr::getString(std::string_view category, std::string_view stringKey) {
    if (const std::string* const text = find(category, stringKey)) return *text;
    // Without a table nothing can be called missing, so onMissing is not told and no marker is
    // made.
    if (!curTable) {
        Logger::Warning(format("getString {0} {1}", category, stringKey));
        return {};
    }
    const std::string shown =
        format(curTable->Get(category) ? "{0}@{1}" : "<<{0}>>#{1}", category, toLower(stringKey));
    if (onMissing) onMissing(shown);
    return shown;
}

Text LocalStringMgr::getString(std::string_view category, std::string_view stringKey, bool returnNull) {
    // Absent only when a table is loaded and lacks the text. Before that the call goes on to the
    // other overload, which warns and gives an empty string, even with returnNull. An absent text
    // is not reported to onMissing.
    if (returnNull && curTable && !find(category, stringKey)) return {};
    return getString(category, stringKey);
}

bool LocalStringMgr::hasString(std::string_view category, std::string_view stringKey) {
    return find(category, stringKey) != nullptr;
}

std::vector<std::pair<std::string, std::string>> LocalStringMgr::getStrings(std::string_view category) {
    const LocalStringCategory* const found = curTable ? curTable->Get(category) : nullptr;
    if (!found) return {};
    return found->GetAllStrings();
}

// The language is ignored: the value goes into the loaded table, whichever language that has. A
// category is not created when it is missing.
void LocalStringMgr::setString(std::string_view category, std::string_view stringKey, LanguageType,
                               const std::string& value) {
    LocalStringCategory* const found = curTable ? curTable->GetCategory(category) : nullptr;
    if (found) {
        found->Add(stringKey, value);
    } else {
        Logger::Log(format("local string category {0} is not exist", category));
    }
}

Text LocalStringMgr::getFormat(std::string_view category, std::string_view stringKey,
                               std::span<const FormatArg> args, bool returnNull) {
    Text text = getString(category, stringKey, returnNull);
    if (text.empty() || args.empty()) return text;
    try {
        const std::string filled = formatValues(text, args);
        // Particles come after the filling because the right form depends on the sound that ends
        // the word before it, which may be a filled-in value.
        return CurLang() == LanguageType::Korean ? chooseKoreanParticles(filled) : filled;
    } catch (const FormatException& e) {
        Logger::Exception(e, "LocalStringMgr");
        return format("{0}@{1}=>{2}", category, stringKey, e.what());
    }
}

bool LocalStringMgr::IsHaveKorean(std::string_view target) {
    // These are the bounds of Unicode's composed Hangul syllables, 가 to 힣. A single letter such as
    // ㄱ, 0x3131, lies outside and does not count.
    return std::ranges::any_of(toUtf16(target), [](char16_t c) { return c >= 0xAC00 && c <= 0xD7A3; });
}

// --- Who shows them ---

void LocalStringMgr::RegisterInvalidator(IInvalidate* inval) {
    // The raw pointer is the key, so registering again overwrites the same entry.
    uicomponents[inval] = inval;
}

void LocalStringMgr::UnregisterInvalidator(IInvalidate* inval) {
    uicomponents.remove(inval);
}

static void InvalidateUIComponents() {
    // Invalidate may register or unregister components, which would disturb a loop over the map
    // itself.
    const auto all = uicomponents; // others may come and go meanwhile
    for (const auto& [key, component] : all) {
        try {
            if (component && component->isActive()) component->Invalidate();
        } catch (const std::exception& e) {
            // One component that throws must not keep the others, or the windows after them, from
            // being refreshed.
            Logger::Warning(e.what());
        }
    }
    WindowManager::Invalidate();
}

// --- Where they come from ---

static void takeLoadedTable() {
    // When LocalData has no such table, the cast of null makes curTable null too, and lookups
    // behave as before loading.
    curTable = dynamic_cast<LocalStringTable*>(LocalData::GetTable(typeid(LocalStringTable)));
}

static std::string fileName() {
    return LocalData::GetLoader(typeid(LocalStringTable))->MakeBinFileName(LocalStringMgr::CurLang());
}

static std::vector<uint8_t> ReadLocalStringTableBuf_AssetBundle() {
    const std::string bundle = LocalData::GetLoader(typeid(LocalStringTable))->binbundlename();
    std::vector<uint8_t> file = FileSystemDataProvider::loadBinary(bundle, fileName(), false);
    if (!file.empty()) {
        Logger::Log(format("ReadLocalStringTableBuf from ASSETBUNDLE {0} {1}", LocalStringMgr::CurLang(),
                           file.size()));
    }
    return file;
}

static std::vector<uint8_t> ReadLocalStringTableBuf_Resources() {
    const std::string name = fileName();
    // The asset's name has no extension: "LocalStringTable_korean.bin" is looked up as
    // "LocalData/LocalStringTable_korean".
    const auto* const file = Assets::load<TextAsset>("LocalData/" + name.substr(0, name.rfind('.')));
    if (!file || file->bytes().empty()) return {};
    Logger::Log(format("ReadLocalStringTableBuf from RESOURCES {0} {1}", LocalStringMgr::CurLang(),
                       file->bytes().size()));
    return {file->bytes().begin(), file->bytes().end()};
}

// A damaged file is as good as none: the next download replaces it.
static void readTable(const std::vector<uint8_t>& file) {
    // No file leaves curTable null, which is how DoInit knows to try its next source.
    if (file.empty()) return;
    try {
        // This also enters the table in LocalData's map, from where the next line fetches it.
        // Bytes that cannot be read throw before either has changed.
        LocalData::loadTable<LocalStringTable>(LocalStringMgr::CurLang(), file);
        takeLoadedTable();
    } catch (const std::exception& e) {
        Logger::Exception(e);
    }
}

Routine LocalStringMgr::DoInit(TaskToken) {
    listen(LocalData::onNationChanged, [](LanguageType) { OnNationChanged(); });
    // Three sources in order of preference: what LocalData has loaded, the file in the asset
    // bundle, and the resource asset. Each is tried only if those before it gave no table.
    if (!curTable) takeLoadedTable();
    if (!curTable) readTable(ReadLocalStringTableBuf_AssetBundle());
    if (!curTable) readTable(ReadLocalStringTableBuf_Resources());
    InvalidateUIComponents();
    co_return;
}

void LocalStringMgr::DoRelease() {
    uicomponents.clear();
}

static void ReadTimeStrings() {
    const auto text = [](const std::string& key) { return LocalStringMgr::getString("formatstr", key); };
    // Reads seven formats by suffix: "plain" gives "plain_d", "plain_h" and so on to "plain_ms". A
    // missing one is filled with its marker, such as "formatstr@plain_d", and reported to
    // onMissing.
    const auto readTimeFormat = [&](const std::string& pre) {
        return TimeStringUtil::FmtStrSet{text(pre + "_d"), text(pre + "_h"),  text(pre + "_m"),
                                         text(pre + "_s"), text(pre + "_dh"), text(pre + "_hm"),
                                         text(pre + "_ms")};
    };
    TimeStringUtil::fmtStr = {
        .am = text("am"),
        .pm = text("pm"),
        .plain = readTimeFormat("plain"),
        .remain = readTimeFormat("remain"),
        .before = readTimeFormat("before"),
        .deadline = readTimeFormat("deadline"),
        .elapsed = readTimeFormat("elapsed"),
        .remainToStart = readTimeFormat("remainToStart"),
        .remainToEnd = readTimeFormat("remainToEnd"),
        .remainToExpirePeriod = readTimeFormat("remainToExpirePeriod"),
        .remainToExpireTemp = readTimeFormat("remainToExpireTemp"),
    };
}

void LocalStringMgr::OnLocalDataLoaded() {
    takeLoadedTable();
    // Without this check every format would be replaced by the empty string that getString gives
    // while there is no table.
    if (curTable) ReadTimeStrings(); // else times stay as they were
    RefreshNationFont();
}

void LocalStringMgr::OnNationChanged() {
    // The new table and font must be in place before anything redraws, or components would fetch
    // the old texts again. A change of language runs this twice, as LocalData raises its event
    // twice.
    OnLocalDataLoaded();
    InvalidateUIComponents();
}

} // namespace game
