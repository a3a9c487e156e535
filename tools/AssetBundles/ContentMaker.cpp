/*
 * Gathers files under bundle names and turns them into bundles, a pack for each group, and a
 * status that names them all by hash. addAssets and addData fill bundles_, and make then reads it,
 * so they come first. Assets are read only in make, whereas data files are packed at once into the
 * target's "data" folder, which stays until the destructor. Finished files carry their hash in
 * their names, so new content lies beside the old until the new status is written, and tidyUp runs
 * after that.
 */
#include "tools/AssetBundles/ContentMaker.h"

#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/bundles/CustomAssetBundleInfo.h"
#include "client/assets/bundles/UnifiedBundleManifest.h"
#include "client/assets/packs/CompressHelper.h"
#include "client/assets/packs/Hash128.h"
#include "client/battle/presentation/effects/EffectPathTable.h"
#include "client/platform/PlatformUtil.h"
#include "core/assets/AssetPath.h"
#include "core/generic/EnumUtil.h"
#include "core/json/JsonSerialize.h"
#include "core/settings/BuildPlatform.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/settings/VexaVersion.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "engine/assets/BundleFiles.h"
#include "engine/assets/Zip.h"
#include "engine/templates/TemplatePath.h"

namespace game {

namespace fs = std::filesystem;

namespace {

// All files below a folder, by their paths there.
std::map<std::string, fs::path> filesBelow(const fs::path& folder) {
    // Sorted by path, so the order in which the file system lists a folder does not matter to the
    // packs and bundles. Linked folders are followed too. A folder that is missing makes the
    // iterator throw, so callers ask first where one may be absent.
    std::map<std::string, fs::path> files;
    constexpr auto links = fs::directory_options::follow_directory_symlink;
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(folder, links)) {
        if (file.is_regular_file())
            files[file.path().lexically_relative(folder).generic_string()] = file.path();
    }
    return files;
}

const AssetBundleSetting& setting() {
    return BuildSetting::currentSetting().assetBundleSetting;
}

// The files that a data status names, by their paths in the target.
std::set<std::string> filesOf(const DataStatus& status) {
    std::set<std::string> files;
    const auto add = [&](const std::string& folder, const AssetUrl& file) {
        // Has to match the names that makeBundle and makeGroup give, such as "bundles/ui_1a2b". If
        // they differed, tidyUp would delete files that were just made.
        files.insert(folder + "/" + file.name + "_" + file.hash);
    };
    for (const auto& [name, bundle] : status.assets) add("bundles", bundle);
    for (const auto& [name, group] : status.groups) add("groups", group);
    return files;
}

std::string statusFile(int32_t version) {
    return BuildSetting::currentSetting().GetDataStatusFile(PlatformUtil::buildPlatform(), version);
}
// Passed in place of a version, for the status that each run replaces and that formerFiles reads
// in the next one.
constexpr int32_t latest = -1;

} // namespace

ContentMaker::ContentMaker(fs::path target, std::string address)
    : target_(std::move(target)), address_(std::move(address)) {
    // A "bundles" folder is the mark that make leaves behind. Whether the target exists is asked
    // first, as is_empty throws for a path that does not.
    const bool isOurs = !fs::exists(target_) || fs::is_empty(target_) || fs::exists(target_ / "bundles");
    if (!isOurs) throw ArgumentException(target_.string() + " holds something else");
}

ContentMaker::~ContentMaker() {
    // The packs in there are inside finished bundles by now. The error code keeps a failed
    // deletion from throwing out of the destructor.
    std::error_code ignored;
    fs::remove_all(target_ / "data", ignored);
}

void ContentMaker::addAssets(const fs::path& folder) {
    if (fs::exists(folder / "EffectData")) addEffectPaths(folder / "EffectData");
    for (const CustomAssetBundleInfo& each : customAssetBundles) {
        const fs::path data = folder / each.sourceDirectory;
        if (fs::exists(data)) addData(std::string(each.assetBundleName), data);
    }
    for (const auto& [place, file] : filesBelow(folder)) {
        const std::string path = templatePath(place), lower = toLower(path);
        // Data files do not go in one by one: addData puts them into a pack first.
        if (lower.starts_with("customassetbundles/")) continue;
        if (lower.starts_with("scenes/")) {
            // A scene gets a bundle to itself: "scenes/meadow.txt" goes into "map_meadow", under
            // its whole path.
            bundles_["map_" + fs::path(lower).stem().string()][lower] = file;
            continue;
        }
        std::string bundle, name;
        AssetPath::parseBundleNameAndAssetName(path, bundle, name);
        // A path that yields no bundle name is left out without a word. Names are in lower case,
        // so of two files that differ only in case, or that come from two folders with the same
        // path, the later one replaces the earlier.
        if (!bundle.empty()) bundles_[bundle]["assets/data/" + lower] = file;
    }
}

// Clients find effects by a list of them, which is a data file.
void ContentMaker::addEffectPaths(const fs::path& folder) {
    EffectPathTable table;
    table.AddFiles(folder);
    const std::vector<uint8_t> bytes = table.save();
    // The table goes through a folder of its own, because addData takes folders. Both lie below
    // "data" and vanish with the destructor.
    const fs::path made = target_ / "data" / EffectPathTable::binbundle;
    fs::create_directories(made);
    FileUtil::writeText(made / EffectPathTable::binfilename,
                        {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    addData(EffectPathTable::binbundle, made);
}

void ContentMaker::addData(const std::string& bundle, const fs::path& folder) {
    std::vector<CompressHelper::PackFileEntry> entries;
    for (const auto& [path, file] : filesBelow(folder)) {
        entries.push_back({file, Hash128::OfFile(file).ToString(), path});
    }
    // The bundle holds two files, the pack and its hash as text. For "cab_table" they are
    // cab_table.bytes and cab_table.txt, so the inner hash can be read without the pack.
    const fs::path pack = target_ / "data" / (bundle + ".bytes"), hash = target_ / "data" / (bundle + ".txt");
    CompressHelper::PackFiles(pack, entries, false, false);
    FileUtil::writeText(hash, Hash128::OfFile(pack).ToString());
    for (const fs::path& file : {pack, hash}) {
        bundles_[bundle]["Assets/Data/CustomAssetBundles/" + file.filename().string()] = file;
    }
}

DataStatus ContentMaker::make(int32_t dataVersion) {
    fs::create_directories(target_ / "bundles");
    // Read before writeStatus replaces the file that lists them; afterwards the former files could
    // no longer be told from older ones.
    const std::set<std::string> former = formerFiles();
    DataStatus status;
    status.dataVersion = dataVersion;
    UnifiedBundleManifest manifest;
    for (const auto& [name, files] : bundles_) {
        const AssetUrl& bundle = status.assets.add(name, makeBundle(name, files));
        manifest.Add(name, {}, bundle.hash);
    }
    manifest.Save(target_ / "bundles");

    // The pointers lead into status.assets, so nothing may be added to that from here on.
    std::map<std::string, std::vector<const AssetUrl*>> groups;
    for (const auto& [name, bundle] : status.assets) {
        groups[AssetBundleUtil::GetGroupName(name)].push_back(&bundle);
    }
    for (const auto& [name, bundles] : groups) status.groups.add(name, makeGroup(name, bundles));
    // Comes after the bundles and packs that it names, so a client that reads the new status finds
    // them in place.
    writeStatus(status);
    // Making the same content again must not tidy up, as former and present would be equal and the
    // files kept for earlier players would go. Example: after ui_1 and then ui_2 both are there;
    // making ui_2 again keeps both; making ui_3 deletes ui_1 and keeps ui_2.
    if (const std::set<std::string> present = filesOf(status); present != former) tidyUp(present, former);
    return status;
}

std::set<std::string> ContentMaker::formerFiles() const {
    const fs::path file = target_ / statusFile(latest);
    const auto status =
        fs::exists(file) ? JsonSerialize::deserializeFromJson<DataStatus>(FileUtil::readText(file)) : nullptr;
    return status ? filesOf(*status) : std::set<std::string>();
}

// Players who began before this go on with the former files.
void ContentMaker::tidyUp(const std::set<std::string>& present, const std::set<std::string>& former) const {
    for (const std::string folder : {"bundles", "groups"}) {
        for (const auto& [name, path] : filesBelow(target_ / folder)) {
            const std::string file = folder + "/" + name;
            // The manifest has a fixed name without a hash and the status does not list it, so it
            // needs a condition of its own.
            const bool isWanted = name == UnifiedBundleManifest::FileName || present.contains(file);
            if (!isWanted && !former.contains(file)) fs::remove(path);
        }
    }
}

AssetUrl ContentMaker::makeBundle(const std::string& name, const Files& files) const {
    // The hash is known only when the file is complete, so it is written under its plain name and
    // renamed at the end. That rename replaces an equal file from an earlier run.
    const fs::path made = target_ / "bundles" / name;
    const bool isSmall = setting().ShouldBuildCompressed(setting().GetGroupByBundleName(name));
    BundleWriter writer(made, isSmall ? BundleCompression::Lzma : BundleCompression::Lz4);
    for (const auto& [path, file] : files) writer.add(path, FileUtil::readBytes(file));
    // Must come before the hash and the size are taken, which are those of the finished file.
    writer.finish();

    AssetUrl url;
    url.name = name;
    url.hash = Hash128::OfFile(made).ToString();
    url.url = address_ + "/bundles/" + name + "_" + url.hash;
    url.size = static_cast<int64_t>(fs::file_size(made));
    fs::rename(made, target_ / "bundles" / (name + "_" + url.hash));
    return url;
}

GroupUrl ContentMaker::makeGroup(const std::string& name, const std::vector<const AssetUrl*>& bundles) const {
    GroupUrl url;
    std::vector<CompressHelper::PackFileEntry> entries;
    for (const AssetUrl* const bundle : bundles) {
        url.assetHashes.add(bundle->name, bundle->hash);
        // Finds the bundles under the names that makeBundle gave them, so all of them have to be
        // made by now. Inside the pack each has its plain name again, with the hash beside it.
        entries.push_back(
            {target_ / "bundles" / (bundle->name + "_" + bundle->hash), bundle->hash, bundle->name});
    }
    const fs::path made = target_ / "groups" / name;
    url.name = name;
    url.hash = CompressHelper::PackFiles(made, entries, setting().CompressGroupFile, false).Hash;
    url.url = address_ + "/groups/" + name + "_" + url.hash;
    url.size = static_cast<int64_t>(fs::file_size(made));
    fs::rename(made, target_ / "groups" / (name + "_" + url.hash));
    return url;
}

void ContentMaker::writeStatus(const DataStatus& status) const {
    const std::string text = JsonSerialize::serializeToJson(status);
    // The same text goes out under its version and as the latest, each plain and zipped. In the
    // archive the file has its bare name, without the folders of the key.
    for (const int32_t version : {status.dataVersion, latest}) {
        const std::string key = statusFile(version);
        write(key, text);
        write(key + ".zip", Zip::pack(fs::path(key).filename(), text));
    }
}

void ContentMaker::addServers(const std::string& group, int32_t dataVersion,
                              const std::string& settings) const {
    // The build code file joins group and data version with a semicolon, as in "LIVE;1".
    const RegionSetting& edition = BuildSetting::currentSetting();
    write(edition.GetBuildCodeFile(PlatformUtil::buildPlatform(), VexaVersion::buildCode),
          format("{0};{1}", group, dataVersion));
    write(edition.GetServerStatusFile(group), settings);
    // The list holds this group alone, so a call for another group replaces it.
    write(edition.GetServerListFile(), group);
}

void ContentMaker::write(const std::string& key, const std::string& text) const {
    // Keys may contain folders, which need not exist yet.
    fs::create_directories((target_ / key).parent_path());
    FileUtil::writeText(target_ / key, text);
}

} // namespace game
