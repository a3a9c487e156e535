/*
 * Turns a pack into single bundle files at the paths of the bundle cache. The constructor reads
 * the header at once; MakeReady then has unpack walk its entries, and each wanted one is written
 * on another thread before AssetBundleUtil finishes it. The entries share one stream whose
 * position each write moves, so they are awaited one after another. Packs that unpack at the same
 * time keep out of each other's way through the paths in Writing::files. Damage travels as
 * DamagedDownloadException, which decides whether MakeReady may delete the pack.
 */
#include "client/assets/packs/GroupFileSourcePackFile.h"

#include <fstream>
#include <set>

#include "client/app/status/DataStatus.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/download/DamagedDownloadException.h"
#include "client/assets/packs/FileSegmentStream.h"
#include "client/assets/text/LocalStringMgr.h"
#include "core/log/StepTime.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "engine/loop/Background.h"

namespace game {

namespace fs = std::filesystem;

namespace {

// 3 MiB, the upper limit for the copy buffer of an uncompressed entry; a smaller entry gets a
// smaller buffer.
constexpr std::size_t bufferSize = 3 << 20;

// Runs on another thread.
void writeFile(std::shared_ptr<std::istream> pack,
               std::shared_ptr<const CompressHelper::PackFileHeader> header,
               CompressHelper::PackedFileInfo entry, fs::path path) {
    const std::string damage = "The pack is damaged at " + entry.Name;
    // These two exceptions mean that the pack itself is at fault. Others, such as for a target
    // that cannot be written, pass unchanged, so MakeReady does not delete the pack for them.
    try {
        CompressHelper::UnpackFile(*pack, *header, entry, path, bufferSize);
    } catch (const FormatException&) {
        throw DamagedDownloadException(damage);
    } catch (const EndOfStreamException&) {
        throw DamagedDownloadException(damage);
    }
}

// Marks a file that is being written. Several packs may hold the same bundle, and write it one after another.
struct Writing {
    // Shared by all packs and without a lock, so it belongs to the coroutine side; writeFile, on
    // its other thread, must not touch it.
    inline static std::set<fs::path> files;
    const fs::path file;

    explicit Writing(fs::path path) : file(std::move(path)) { files.insert(file); }
    // Runs also when an exception leaves unpack, else other packs would wait for this path
    // forever.
    ~Writing() { files.erase(file); }
};

} // namespace

// --- The pack's file ---

std::unique_ptr<std::istream> GroupFileSourcePackFile::IFileSystem::OpenRead(const fs::path& path) const {
    return std::make_unique<std::ifstream>(path, std::ios::binary);
}

void GroupFileSourcePackFile::IFileSystem::Delete(const fs::path& path) const {
    fs::remove(path);
}

// The protected destructor of IFileSystem forbids objects of that type itself, so an empty derived
// one stands for the device.
static const struct : GroupFileSourcePackFile::IFileSystem {
} deviceFiles;
const GroupFileSourcePackFile::IFileSystem& GroupFileSourcePackFile::DefaultFileSystem = deviceFiles;

// groupUrl and fileSystem are kept as references: both must outlive this object and any function
// that toMakeReady makes of it.
GroupFileSourcePackFile::GroupFileSourcePackFile(const GroupUrl& groupUrl, fs::path path,
                                                 const IFileSystem& fileSystem, int64_t position)
    : groupUrl_(groupUrl), path_(std::move(path)), fileSystem_(fileSystem), position_(position) {
    header_ = CompressHelper::ReadPackFileHeader(*CreateBaseStream(), path_.string());
    if (!header_) throw DamagedDownloadException("PackFileHeader is null " + path_.string());
}

GroupFileSourcePackFile::Stream GroupFileSourcePackFile::CreateBaseStream() const {
    std::unique_ptr<std::istream> file = fileSystem_.OpenRead(path_);
    if (position_ == 0) return file;
    file->seekg(0, std::ios::end);
    // The segment reaches to the end of the larger file: with 1000 bytes and position 200 it has
    // 800. Positions in the header count from the pack's first byte and so fit the segment
    // unchanged.
    const int64_t length = file->tellg() - std::streamoff(position_);
    return std::make_shared<FileSegmentStream>(std::move(file), position_, length);
}

// --- Unpacking ---

bool GroupFileSourcePackFile::isWanted(const PackedFileInfo& entry) const {
    // The entry must have the hash that the group lists for its name, and its file must not exist
    // yet. A second run after an interruption therefore writes just what is still missing.
    const std::string* const hash = groupUrl_.assetHashes.find(entry.Name);
    return hash && *hash == entry.Hash && !AssetBundleUtil::IsAssetBundleFileExists(entry.Name, entry.Hash);
}

Task<DownloadResult> GroupFileSourcePackFile::MakeReady(std::shared_ptr<GroupFileSourcePackFile> pack,
                                                        TaskToken taskToken, bool deleteGroupFile) {
    try {
        const DownloadResult result = co_await unpack(pack, taskToken);
        // A result with an error keeps the pack, so that another attempt can use it.
        if (!result.HasError() && deleteGroupFile) pack->DeleteFile();
        co_return result;
    } catch (const DamagedDownloadException&) {
        // A damaged pack would fail the same way again, so it goes before the exception is passed
        // on.
        if (deleteGroupFile) pack->DeleteFile();
        throw;
    }
}

std::function<Task<DownloadResult>(TaskToken)> GroupFileSourcePackFile::toMakeReady(
    GroupFileSourcePackFile pack, bool deleteGroupFile) {
    // The shared pointer makes the function copyable and keeps the pack alive while a task made by
    // it still runs.
    return [=, pack = std::make_shared<GroupFileSourcePackFile>(std::move(pack))](TaskToken token) {
        return MakeReady(pack, std::move(token), deleteGroupFile);
    };
}

Task<DownloadResult> GroupFileSourcePackFile::unpack(std::shared_ptr<GroupFileSourcePackFile> pack,
                                                     TaskToken taskToken) {
    const std::string& group = pack->groupUrl_.name;
    const bool recompress = BuildSetting::currentSetting().assetBundleSetting.ShouldRecompress(group);
    taskToken.LoadStep(group, LocalStringMgr::getFormat("LoginScene", "bundle.extracting", {group}));
    const Stream baseStream = pack->CreateBaseStream();
    for (const auto& [name, entry] : pack->header_->PackedFiles) {
        // Cancelling takes effect between bundles; one that has been started is finished first.
        taskToken.ThrowIfCancellationRequested();
        const fs::path path = AssetBundleUtil::GetCachedPath(entry.Name, entry.Hash);
        // The wait comes before isWanted because the other pack may have just written this very
        // bundle, which then is no longer wanted. Nothing suspends between here and the new mark,
        // so no other coroutine can claim the path in between.
        co_await until([path] { return !Writing::files.contains(path); });
        if (!pack->isWanted(entry)) continue;
        const Writing writing(path);
        const fs::path written = co_await CreateLocalBundleFile(pack, baseStream, entry, path, recompress);
        if (written.empty()) {
            // An empty path means failure. If the file is gone too, the pack counts as damaged and
            // MakeReady may delete it; if the file is still there, it is reported as a failed
            // recompression and the pack stays.
            if (!fs::exists(path)) throw DamagedDownloadException("The pack holds a damaged bundle: " + name);
            co_return DownloadResult::Error("Recompress Failed " + path.string());
        }
        AssetBundleUtil::DoBuildBundleCachedList(path);
    }
    taskToken.LoadStep(group, LocalStringMgr::getFormat("LoginScene", "bundle.extracted", {group}));
    co_return DownloadResult::Success;
}

Task<fs::path> GroupFileSourcePackFile::CreateLocalBundleFile(std::shared_ptr<GroupFileSourcePackFile> pack,
                                                              Stream baseStream, PackedFileInfo entry,
                                                              fs::path localBundlePath, bool recompress) {
    fs::create_directories(localBundlePath.parent_path());
    // Must happen before writing starts, else an interruption could leave the old check file
    // beside a half-written bundle.
    AssetBundleUtil::DeleteAssetBundleCheckFile(localBundlePath); // of a file that this replaces
    StepTime::check("patch", "CreateLocalBundleFile.writefile " + localBundlePath.string());
    // The stream and header go along as shared pointers, the entry and path as values, so the
    // other thread does not depend on references into this coroutine.
    co_await inBackground(&writeFile, baseStream, pack->header_, entry, localBundlePath);
    StepTime::check("patch", "CreateLocalBundleFile.Recompress " + localBundlePath.string());
    const fs::path path =
        co_await AssetBundleUtil::CreateLocalBundleFile(localBundlePath, localBundlePath, recompress);
    co_return path;
}

// --- Bundles ---

std::shared_ptr<IAssetBundleFileSource> GroupFileSourcePackFile::CreateAssetBundleFileSource(
    const std::string& bundleName, const std::string& hash) const {
    const PackedFileInfo* const entry = header_->GetPackedFile(bundleName);
    // The same name with another hash is another version, which this pack cannot supply. Whether
    // the file has been written is not checked here.
    if (!entry || entry->Hash != hash) return nullptr;
    return std::make_shared<AssetBundleFileSource>(AssetBundleUtil::GetCachedPath(bundleName, hash),
                                                   bundleName, hash);
}

} // namespace game
