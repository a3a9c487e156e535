#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "client/app/status/DataStatus.h"
#include "client/assets/bundles/IAssetBundleFileSource.h"

namespace game {

class Hash128;

// The bundles on this device: where their files lie, which of them are good, and who loads them.
//
// A downloaded bundle is the file "name_hash". Only when all of it is written it gets an empty file beside
// it, "name_hash.checked": without that it does not count.
class AssetBundleUtil {
public:
    // Off, a bundle counts without its ".checked" file.
    inline static bool CheckBundleConfirmFile = true;
    // The servers have newer files than the data status names, so it has to come anew.
    inline static bool IsOutdated = false;

    // What there is to download. Entries whose names would lead out of the folders below are dropped, with an
    // error in the log. It stays until StaticInit; nobody downloads then.
    static void Init(std::unique_ptr<DataStatus> dataStatus);
    static void DropStrayNames(DataStatus& dataStatus); // the same for another one
    static void StaticInit();
    static bool HasDataStatus() { return dataStatus_ != nullptr; }
    static DataStatus& GetDataStatus(); // throws before Init
    static Dictionary<std::string, AssetUrl>& AssetUrls() { return GetDataStatus().assets; }
    static Dictionary<std::string, GroupUrl>& GroupUrls() { return GetDataStatus().groups; }

    // --- Files ---
    static std::filesystem::path EmbededBaseFolder(); // bundles that came with the program
    static std::filesystem::path BundleBaseFolder();  // downloaded ones
    static std::filesystem::path GroupBaseFolder();   // packs of groups, until they are unpacked
    static std::filesystem::path GetEmbededPath(const std::string& name, const std::string& hash);
    static std::filesystem::path GetCachedPath(const std::string& name, const std::string& hash);
    static std::filesystem::path GetCachedPath(const std::string& name, const Hash128& hash);
    static std::filesystem::path GetGroupFilePath(const std::string& groupName);
    static bool IsEmbededFileExists(const std::string& name, const std::string& hash);
    static bool IsGroupFileExists(const GroupUrl& groupUrl); // the whole pack
    // Whether so many bytes fit on this device, when the packs there are make room.
    static bool HasRoomFor(int64_t size);
    // Whether a downloaded bundle is there and good. An empty file is deleted.
    static bool IsAssetBundleFileExists(const std::string& name, const std::string& hash);

    static const std::string& GetGroupName(const std::string& bundleName);
    static std::string BuildLocalDownloadUrl(const std::string& bundleName,
                                             const std::filesystem::path& folder);

    // Makes a downloaded file count, as it is or, quicker to read, recompressed; dest may be src. Gives its
    // path, empty after a failure. A damaged file is then gone.
    static Task<std::filesystem::path> CreateLocalBundleFile(std::filesystem::path src,
                                                             std::filesystem::path dest, bool recompress);
    // Deletes a bundle with its ".checked" file.
    static void DeleteAssetBundleFile(const std::filesystem::path& path);
    // Deletes only the ".checked" file of a bundle.
    static void DeleteAssetBundleCheckFile(const std::filesystem::path& path);
    static void DeleteFolder(const std::filesystem::path& folder);
    static void ClearAllCached();

    // --- Sources ---
    // Finds all bundles that are on this device in the version that is wanted, and deletes the other ones.
    static void BuildAssetBundleCachedList();
    // The same for one file.
    static void DoBuildBundleCachedList(const std::filesystem::path& path);
    // None when the bundle is there with another hash, or not at all.
    static std::shared_ptr<IAssetBundleFileSource> GetAssetBundleFileSource(const std::string& name,
                                                                            const std::string& hash);
    static const std::string* GetCachedHash(const std::string& name); // null for none
    // Looks whether the bundle with these files is damaged, so that it is downloaded again.
    static void Examine(const AssetFiles& files);
    // Unloads all bundles, with what was loaded from them.
    static void Release();

private:
    inline static std::unique_ptr<DataStatus> dataStatus_;
    inline static std::unordered_map<std::string, std::shared_ptr<IAssetBundleFileSource>>
        AssetBundleFileSources;
};

} // namespace game
