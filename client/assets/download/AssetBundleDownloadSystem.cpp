/*
 * Groups the bundles of the data status, chooses for each group between its pack and single
 * bundles, and hands the choice to the download queue. Both the size calculation and the download
 * start from BuildGroupsAndUrlsToDownload, which relies on planGroups for what is present and what
 * is missing. The plans hold plain pointers into the two dictionaries, so the entries must stay in
 * place until a download has ended. DownloadGroupAsync goes round this planning and fetches one
 * pack through the provider directly.
 */
#include "client/assets/download/AssetBundleDownloadSystem.h"

#include <algorithm>

#include "client/app/status/VersionCheckModule.h"
#include "client/assets/download/DownloadStatusWidget.h"
#include "client/assets/download/GroupFileSourceProvider.h"
#include "client/assets/download/PatchFileStatus.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/Format.h"

namespace game {

namespace {

// A group, as the bundles of the data status make it.
struct GroupPlan {
    const AssetGroupDefinition* group = nullptr;
    GroupUrl* pack = nullptr; // null when the server has no pack of the group
    bool isWanted = false;    // with this option
    int64_t present = 0;      // bytes that are here, or are not wanted yet
    std::vector<AssetUrl*> missing;

    // The pack is taken unless more than half of its size is present. With a pack of 100 bytes, 50
    // present still gives the pack, while 51 gives single bundles. The negated comparison matters
    // for a pack of size 0 with nothing present: 0/0 is not greater than 0.5, so the pack is
    // taken.
    bool comesAsPack() const {
        if (!isWanted || !pack) return false;
        return !(static_cast<float>(present) / static_cast<float>(pack->size) > 0.5f);
    }
    // Needs a pack, so ask only after comesAsPack() was true. A bundle that the pack holds with
    // another hash does not count as brought.
    bool isBroughtByPack(const AssetUrl& asset) const {
        const std::string* const hash = pack->assetHashes.find(asset.name);
        return hash && *hash == asset.hash;
    }
};

} // namespace

AssetBundleDownloadSystem::AssetBundleDownloadSystem(const OdrSetting& odrSetting)
    : groupFileSourceProvider_(GroupFileSourceFactory::CreateGroupFileSourceProvider()),
      downloadQueue_(
          AssetBundleDownloadQueue::Create(odrSetting.MaxDownloadTaskCount, odrSetting.MaxUnpackTaskCount)) {}

AssetBundleDownloadSystem::~AssetBundleDownloadSystem() {
    // Either reference may be empty. The widget is kept across scenes, so no change of scene would
    // remove it.
    if (downloadQueue_) downloadQueue_->object()->destroyNow();
    if (status_) status_->object()->destroyNow();
}

bool AssetBundleDownloadSystem::UsingOdrProvider() const {
    return groupFileSourceProvider_->IsOdrProvider();
}

void AssetBundleDownloadSystem::OnInitialPatchCompleted() {
    // Once there is a widget, further calls do nothing. If none could be made, the next call tries
    // again.
    if (!VersionCheckModule::serverstatus().OdrSetting.ShowDownloadStatus || status_) return;
    status_ = DownloadStatusWidget::Create();
    if (status_) AssetBundleDownloadQueue::AddHandler(status_);
}

// --- What is fetched ---

// The groups of the bundles, in the order of these.
static std::vector<GroupPlan> planGroups(AssetBundleDownloadSystem::Groups& groups,
                                         AssetBundleDownloadSystem::Assets& assets,
                                         AssetDownloadOption option) {
    const AssetBundleSetting& setting = BuildSetting::currentSetting().assetBundleSetting;
    std::vector<GroupPlan> plans;
    // Groups are told apart by address, not by name. The reference returned is good only until the
    // next plan is added, as the vector may then move its elements.
    const auto planOf = [&](const AssetGroupDefinition& group) -> GroupPlan& {
        for (GroupPlan& plan : plans) {
            if (plan.group == &group) return plan;
        }
        GroupPlan& plan = plans.emplace_back();
        plan.group = &group;
        plan.pack = groups.find(group.Name);
        // A group that the setting does not know counts as wanted, whatever the option.
        plan.isWanted = !setting.GetGroup(group.Name) || group.ShouldToBeDownloaded(option);
        return plan;
    };
    for (auto& [name, asset] : assets) {
        const AssetGroupDefinition& group = setting.GetGroupByBundleName(name);
        // Bundles without a named group are left out altogether: they count neither as present nor
        // as missing.
        if (group.Name.empty()) continue;
        GroupPlan& plan = planOf(group);
        // Present bytes count for unwanted groups too, but only wanted ones collect missing
        // bundles.
        if (!asset.ShouldBeDownloaded()) {
            plan.present += asset.size;
        } else if (plan.isWanted) {
            plan.missing.push_back(&asset);
        }
    }
    return plans;
}

AssetBundleDownloadSystem::Plan AssetBundleDownloadSystem::BuildGroupsAndUrlsToDownload(
    Groups& groups, Assets& assets, AssetDownloadOption option) {
    Plan result;
    for (const GroupPlan& plan : planGroups(groups, assets, option)) {
        const bool comesAsPack = plan.comesAsPack();
        if (comesAsPack) result.groups.push_back(plan.pack);
        for (AssetUrl* const asset : plan.missing) {
            // Bundles that the pack lacks, or has in another version, come singly beside it. If
            // the data status wants hash B and the pack holds hash A, both the pack and that
            // bundle are in the plan.
            if (!comesAsPack || !plan.isBroughtByPack(*asset)) result.assets.push_back(asset);
        }
    }
    return result;
}

Task<int64_t> AssetBundleDownloadSystem::CalcDownloadSize(Groups* groups, Assets* assets,
                                                          AssetDownloadOption option) {
    // Has to happen before the plan is built, so that the plan sees the change.
    if (AssetUrl* const story = assets->find("story")) story->SetAdditional();
    const Plan plan = BuildGroupsAndUrlsToDownload(*groups, *assets, option);
    const AssetUrl* const manifest = VersionCheckModule::GetManifestUrl();
    int64_t total = 0;
    // The manifest adds no bytes, though it still counts in the number of assets logged below.
    for (const AssetUrl* const asset : plan.assets) total += asset == manifest ? 0 : asset->size;
    Logger::Log(format("#GetDownloadSize Assets:{0} {1}", plan.assets.size(), total));
    for (const GroupUrl* const group : plan.groups) {
        const bool isDownloaded = co_await groupFileSourceProvider_->IsDownloaded(group);
        // A pack that is already here stays in the plan but costs nothing.
        if (!isDownloaded) total += group->size;
        Logger::Log(format("#GetDownloadSize Group isDownloaded:{0} size:{1}", isDownloaded, group->size));
    }
    co_return total;
}

int64_t AssetBundleDownloadSystem::CalcDownloadSize(const std::vector<AssetUrl*>& assetsToDownload) {
    const AssetUrl* const manifest = VersionCheckModule::GetManifestUrl();
    int64_t total = 0;
    for (const AssetUrl* const asset : assetsToDownload) {
        // Unlike the planned lists, this one may hold null entries, which are skipped, as are
        // bundles that have arrived since the list was made.
        if (asset && asset != manifest && !asset->IsDownloaded()) total += asset->size;
    }
    return total;
}

// --- Fetching ---

Task<DownloadResult> AssetBundleDownloadSystem::DownloadAssetBundles(Groups* groups, Assets* assets,
                                                                     AssetDownloadOption option) {
    const Plan plan = BuildGroupsAndUrlsToDownload(*groups, *assets, option);
    for (GroupUrl* const group : plan.groups) {
        const bool isDownloaded = co_await groupFileSourceProvider_->IsDownloaded(group);
        downloadQueue_->AddGroup(*group, *groupFileSourceProvider_, isDownloaded);
    }
    // The packs are queued by now, so the wait in the other overload covers them as well.
    const DownloadResult result = co_await DownloadAssetBundles(plan.assets);
    co_return result;
}

Task<DownloadResult> AssetBundleDownloadSystem::DownloadAssetBundles(
    std::vector<AssetUrl*> assetsToDownload) {
    for (AssetUrl* const asset : assetsToDownload) downloadQueue_->AddAsset(*asset);
    // This waits for the queue as a whole, not just for the bundles added here. No outcome is
    // taken from it, so the result is Success whenever the wait returns.
    co_await downloadQueue_->WaitForEnd();
    co_return DownloadResult::Success;
}

Task<DownloadResult> AssetBundleDownloadSystem::DownloadGroupAsync(GroupUrl* groupUrl, TaskToken taskToken) {
    taskToken.LoadStep(groupUrl->name, toText(PatchFileStatus::Waiting));
    try {
        const DownloadResult result =
            co_await groupFileSourceProvider_->DownloadGroupFile(groupUrl, taskToken, downloadQueue_, false);
        co_return result;
    } catch (const std::exception& e) {
        // Exceptions from the provider end here as a result with their text, so a caller has to
        // look at HasError().
        Logger::Exception(e);
        co_return DownloadResult::Exception(e);
    }
}

} // namespace game
