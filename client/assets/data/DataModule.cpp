#include "client/assets/data/DataModule.h"

#include <chrono>

#include "client/app/status/VersionCheckModule.h"
#include "client/assets/data/DataLoadHelper.h"
#include "client/net/GameClient.h"
#include "client/ui/windows/WindowManager.h"
#include "core/assets/LiteralManager.h"
#include "core/log/Logger.h"
#include "core/settings/VexaVersion.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/framework/Data.h"
#include "data/items/ItemType.h"
#include "data/loading/PackLoading.h"
#include "data/loading/PackReader.h"
#include "data/patches/TablePatchCreator.h"
#include "engine/templates/Authored.h"
#include "messages/events/EventNotices.h"

namespace game {

// Names the items that have come with the tables. A program that is older than these lacks some of them, and
// would show no recipe, collection or reward that names one.
static void loadNewItemTypes() {
    constexpr const char* file = "ItemTypes.csv";
    if (FileSystemDataProvider::hasFile("cab_bintable", file))
        loadItemTypes(FileSystemDataProvider::loadCSV("cab_bintable", file));
}

// Windows and scenes whose components this program lacks do not open: the player would be stuck before he
// could choose a character.
static void needAllComponents() {
    constexpr const char* file = "Components.txt";
    if (!FileSystemDataProvider::hasFile("cab_bintable", file)) return;
    const std::string names = FileSystemDataProvider::loadCSV("cab_bintable", file);
    for (const std::string_view name : split(names, '\n')) {
        if (name.empty() || ComponentTypes::find(name)) continue;
        Logger::Warning(format("This program is too old for the game's files: it has no {0}", name));
        throw ModuleException("gotoappmarket", ErrorNextAction::GotoAppMarket);
    }
}

// Loads tables for a part of a frame, or looks how far other threads are. True when all are there.
static bool loadSome(PackLoading& loading) {
    if (Data::UseParallelLoading) return loading.Next();
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::milliseconds(8);
    while (!loading.Next()) {
        if (Clock::now() > end) return false;
    }
    return true;
}

Routine DataModule::DoInit(TaskToken) {
    co_await nextFrame();
    DataLoadHelper::init(DataLoadHelper::currentEdition());
    const bool loaded =
        co_await loadDataFromAssetBundle(VersionCheckModule::serverstatus().OdrSetting.UseTableAsyncLoading);
    if (!loaded) throw Exception("data load failed");
    if (GameClient* const client = GameClient::Instance)
        client->SubscribePacket(this, &DataModule::onTablePatch, true);
}

void DataModule::onTablePatch(const NetMsg::TablePatchNotify& news) {
    Logger::Log(format("TablePatchNotify: {0}", news.buf.size()));
    TablePatchCreator::ApplyPatch(TablePatchCreator::ParsePatch(*news.buf));
    WindowManager::Invalidate(); // their lists may hold parts of rows that are gone
}

Task<bool> DataModule::loadDataFromAssetBundle(bool backgroundLoading) {
    LiteralManager::Init(true);
    co_await until([] { return FileSystemDataProvider::hasAssetBundleFolder("cab_bintable"); });
    needAllComponents();
    const std::string name = "tables_" + FileSystemDataProvider::overrideDir + ".bin";
    std::vector<uint8_t> pack = FileSystemDataProvider::loadBinary("cab_bintable", name, true);

    const Text hash = PackReader(pack, name, false, {}).result();
    if (Data::inited && hash == VexaVersion::DataHash() && !TablePatchCreator::HasPatched()) co_return true;
    Data::Clear();
    loadNewItemTypes();
    Text loaded;
    if (backgroundLoading) {
        const auto loading =
            Data::loadBinaryAsync(std::move(pack), name, false, {}, &VexaVersion::setDataHash);
        while (!loadSome(*loading)) co_await nextFrame();
        loaded = loading->Wait();
    } else {
        loaded = Data::loadBinary(pack, name, false);
        VexaVersion::setDataHash(loaded);
    }
    if (loaded.empty()) co_return false;
    Data::setInited();
    co_return true;
}

void DataModule::loadDataFromCSV() {
    DataLoadHelper::load();
    VexaVersion::setTestDataVersion();
}

} // namespace game
