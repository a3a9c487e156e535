/*
 * Finds effect data by group, path and key, and reads a group from its files when it is first
 * asked for. The path table says which files a group has; buildList reads them and sorts them by
 * path, and findList keeps the result for later calls. A table must be set through load or init
 * before anything can be found. A new table clears the groups, but data already handed out stay
 * valid.
 */
#include "client/battle/presentation/effects/EffectTable.h"

#include <filesystem>
#include <map>

#include "client/assets/bundles/AssetBundleModule.h"
#include "client/battle/presentation/effects/EffectPathTable.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "engine/device/Folders.h"
#include "engine/templates/Templates.h"

namespace game {

namespace {

using Effects = std::vector<const EffectData*>;
using EffectList = std::map<std::string, Effects, std::less<>>; // by path

// Null until init is called with a table; until then every group comes out empty.
std::unique_ptr<EffectPathTable> pathTable;
// A map keeps its entries in place when others are added, so lists that were handed out stay valid
// until init clears it.
std::map<std::string, EffectList, std::less<>> effectDataTable; // by group

// Null when there is no such file, or it is not downloaded yet.
std::unique_ptr<EffectData> read(const std::string& assetPath) {
    constexpr std::string_view root = "assets/data/";
    // The root is matched in any case, but the rest keeps its own: "Assets/Data/Wolf/a.txt" is
    // read as "Wolf/a.txt".
    const bool isWhole = toLower(assetPath).starts_with(root);
    auto data = std::make_unique<EffectData>();
    try {
        if (!Templates::read(assetPath.substr(isWhole ? root.size() : 0), *data)) return nullptr;
    } catch (const std::exception& e) {
        // A broken file is logged and left out, so the rest of its group still loads.
        Logger::Exception(e, assetPath);
        return nullptr;
    }
    data->name = std::filesystem::path(assetPath).stem().string();
    return data;
}

EffectList buildList(std::string_view bundlename) {
    // Nothing is taken out of here, so pointers to the data outlast the clearing of
    // effectDataTable.
    static std::vector<std::unique_ptr<const EffectData>> all; // playing effects hold them
    EffectList found;
    const List<std::string>* const paths = pathTable ? pathTable->Get(std::string(bundlename)) : nullptr;
    if (!paths) return found;
    for (const std::string& path : *paths) {
        std::unique_ptr<EffectData> data = read(path);
        if (!data) continue;
        // The pointer is taken before the move below; moving the owner does not change the
        // address. Effects of one path keep the order of the table's files.
        found[std::string(data->path())].push_back(data.get());
        all.push_back(std::move(data));
    }
    return found;
}

// An empty one is not kept: its bundle may come later.
const EffectList& findList(std::string_view bundlename) {
    static const EffectList none;
    const auto known = effectDataTable.find(bundlename);
    if (known != effectDataTable.end()) return known->second;
    EffectList built = buildList(bundlename);
    // Nothing is stored here, so the next call for this group tries to build it again.
    if (built.empty()) return none;
    return effectDataTable.emplace(bundlename, std::move(built)).first->second;
}

const Effects* find(const Text& bundlename, const Text& path) {
    const EffectList& list = findList(bundlename.get());
    const auto found = list.find(path.get());
    // A list that is found has at least one effect, because buildList makes an entry only to put
    // one in.
    return found == list.end() ? nullptr : &found->second;
}

} // namespace

const EffectData* EffectTable::findEffectData(const EffectId& id) {
    const Effects* const all = id ? find(id.bundlename, id.path) : nullptr;
    if (!all) return nullptr;
    // If two effects of a path have the same key, the one whose file comes first wins.
    const auto found = std::ranges::find(*all, std::string_view(id.key.get()), &EffectData::key);
    return found == all->end() ? nullptr : *found;
}

const Effects* EffectTable::findAllEffectData(const EffectPath& effPath) {
    // The list belongs to the current table and ends with the next init, although the effects in
    // it live on.
    return effPath ? find(effPath.bundlename, effPath.path) : nullptr;
}

void EffectTable::reserve(std::string_view bundlename) {
    findList(bundlename);
}

void EffectTable::init(std::unique_ptr<EffectPathTable> table) {
    pathTable = std::move(table);
    // Groups of the old table must go, or findList would keep answering from them.
    effectDataTable.clear();
}

void EffectTable::load() {
    // Either a running bundle module or a bundle folder on disk is enough to take the downloaded
    // table.
    const bool isDownloaded = AssetBundleModule::Instance ||
                              FileSystemDataProvider::hasAssetBundleFolder(EffectPathTable::binbundle);
    if (isDownloaded) return init(EffectPathTable::load());
    auto own = std::make_unique<EffectPathTable>();
    own->AddFiles(Folders::program / "templates/EffectData");
    init(std::move(own));
}

// --- The shared ones ---

static EffectId etc(const char* name) {
    // Shared effects are asked for by the key "0", so a file with another key is not found through
    // these constants.
    return {EffectPath::createEtc(Text(name)), Text("0")};
}

// These hold names, not data, and so can be made before any table is loaded. Static objects in
// other source files must not use them while being constructed, as that order is not fixed.
const EffectId EtcEffId::appearpc = etc("appearpc");
const EffectId EtcEffId::appearmob = etc("appearmob");
const EffectId EtcEffId::appearboss = etc("appearboss");
const EffectId EtcEffId::disappear = etc("disappear");
const EffectId EtcEffId::ride = etc("ride");
const EffectId EtcEffId::heal = etc("heal");
const EffectId EtcEffId::rewardcoin = etc("rewardcoin");
const EffectId EtcEffId::levelup = etc("levelup");
const EffectId EtcEffId::critical = etc("critical");
const EffectId EtcEffId::revivestart = etc("revivestart");
const EffectId EtcEffId::frozenend{EffectPath::createStateCustom(Text("frozenend")), Text("0")};

} // namespace game
