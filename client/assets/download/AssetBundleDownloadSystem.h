#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/app/status/DataStatus.h"
#include "client/assets/download/AssetBundleDownloadQueue.h"
#include "client/assets/download/DownloadResult.h"
#include "core/assets/AssetGroupDefinition.h"

namespace game {

class DownloadStatusWidget;
class GroupFileSourceProvider;
class OdrSetting;

// Decides what is fetched for a download option, and fetches it. A group whose greater part is missing comes
// as one pack, all else bundle by bundle. The lists belong to the data status.
class AssetBundleDownloadSystem {
public:
    using Groups = Dictionary<std::string, GroupUrl>;
    using Assets = Dictionary<std::string, AssetUrl>;
    struct Plan {
        std::vector<GroupUrl*> groups;
        std::vector<AssetUrl*> assets; // that none of the packs brings in this version
    };

    explicit AssetBundleDownloadSystem(const OdrSetting& odrSetting);
    ~AssetBundleDownloadSystem(); // ends all downloads

    bool UsingOdrProvider() const;
    // From now on the player sees what is downloaded, if the operators want it. Each patch may call it.
    void OnInitialPatchCompleted();

    static Plan BuildGroupsAndUrlsToDownload(Groups& groups, Assets& assets, AssetDownloadOption option);

    // Downloads what is missing, and ends once all is here. Failures are tried again.
    Task<DownloadResult> DownloadAssetBundles(Groups* groups, Assets* assets, AssetDownloadOption option);
    Task<DownloadResult> DownloadAssetBundles(std::vector<AssetUrl*> assetsToDownload);
    // Downloads one pack at once, beside the queue, which then unpacks it.
    Task<DownloadResult> DownloadGroupAsync(GroupUrl* groupUrl, TaskToken taskToken);
    // How much DownloadAssetBundles would download, in bytes.
    Task<int64_t> CalcDownloadSize(Groups* groups, Assets* assets, AssetDownloadOption option);
    static int64_t CalcDownloadSize(const std::vector<AssetUrl*>& assetsToDownload);

private:
    const std::unique_ptr<GroupFileSourceProvider> groupFileSourceProvider_;
    const Ref<AssetBundleDownloadQueue> downloadQueue_;
    Ref<DownloadStatusWidget> status_; // once a patch has ended
};

} // namespace game
