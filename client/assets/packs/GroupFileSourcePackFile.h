#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <istream>
#include <memory>
#include <string>

#include "client/app/modules/TaskToken.h"
#include "client/assets/bundles/AssetBundleFileSource.h"
#include "client/assets/download/DownloadResult.h"
#include "client/assets/packs/CompressHelper.h"

namespace game {

class GroupUrl;

// The pack of one group, from which its bundles become files of their own. It may lie inside a larger file.
class GroupFileSourcePackFile {
public:
    // How the file is opened and deleted.
    class IFileSystem {
    public:
        virtual std::unique_ptr<std::istream> OpenRead(const std::filesystem::path& path) const;
        virtual void Delete(const std::filesystem::path& path) const;

    protected:
        ~IFileSystem() = default;
    };
    // Files of this device.
    static const IFileSystem& DefaultFileSystem;

    // Throws DamagedDownloadException for what is no pack.
    GroupFileSourcePackFile(const GroupUrl& groupUrl, std::filesystem::path path,
                            const IFileSystem& fileSystem = DefaultFileSystem, int64_t position = 0);

    // Writes each bundle that the group has in this version and that is not here yet, on another thread.
    // Throws DamagedDownloadException for a damaged pack; that, and one that is done with, is deleted on
    // request.
    static Task<DownloadResult> MakeReady(std::shared_ptr<GroupFileSourcePackFile> pack, TaskToken taskToken,
                                          bool deleteGroupFile);
    // The same for later.
    static std::function<Task<DownloadResult>(TaskToken)> toMakeReady(GroupFileSourcePackFile pack,
                                                                      bool deleteGroupFile = true);

    // A bundle of the pack, once MakeReady has written its file. Null when it has no such one.
    std::shared_ptr<IAssetBundleFileSource> CreateAssetBundleFileSource(const std::string& bundleName,
                                                                        const std::string& hash) const;

private:
    using Stream = std::shared_ptr<std::istream>;
    using PackedFileInfo = CompressHelper::PackedFileInfo;

    Stream CreateBaseStream() const; // its first byte is that of the pack
    void DeleteFile() const { fileSystem_.Delete(path_); }
    bool isWanted(const PackedFileInfo& entry) const;
    static Task<DownloadResult> unpack(std::shared_ptr<GroupFileSourcePackFile> pack, TaskToken taskToken);
    // The path, empty when the bundle could not be finished.
    static Task<std::filesystem::path> CreateLocalBundleFile(std::shared_ptr<GroupFileSourcePackFile> pack,
                                                             Stream baseStream, PackedFileInfo entry,
                                                             std::filesystem::path localBundlePath,
                                                             bool recompress);

    const GroupUrl& groupUrl_;
    const std::filesystem::path path_;
    const IFileSystem& fileSystem_;
    const int64_t position_;
    std::shared_ptr<const CompressHelper::PackFileHeader> header_;
};

} // namespace game
