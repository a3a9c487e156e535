#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/assets/AssetGroupDefinition.h"

namespace game {

// How an edition's assets are divided into bundles, and the bundles into groups.
class AssetBundleSetting {
public:
    static constexpr DeliveryMode AdditionalResourceMode = DeliveryMode::OnDemand;

    // The group of every bundle that belongs to no other. It is not in the list.
    static const AssetGroupDefinition rootGroup;

    // The default layout until changed.
    std::vector<AssetGroupDefinition> nested_assetbundle;
    // A cached bundle file only counts together with its confirm file, the path followed by ".checked".
    bool CheckBundleConfirmFile = true;
    bool CompressGroupFile = false;
    bool CompressAllBundleFiles = false;

    AssetBundleSetting();

    static bool IsVoice(std::string_view bundle) { return bundle.find("voice") != std::string_view::npos; }

    // The name of the group whose folders or files are bundles of their own and that holds the asset; empty
    // for none.
    std::string_view IsNestedAssetPath(std::string_view path) const;

    // Null when no group has exactly that name.
    const AssetGroupDefinition* GetGroup(std::string_view groupName) const;
    const AssetGroupDefinition& GetGroupByBundleName(std::string_view assetBundleName) const;

    bool ShouldBuildCompressed(const AssetGroupDefinition& group) const {
        return CompressAllBundleFiles || group.BuildCompressed();
    }
    // Whether a bundle that arrives compressed is stored uncompressed. True for no group.
    bool ShouldRecompress(const AssetGroupDefinition* group) const;
    bool ShouldRecompress(std::string_view groupName) const { return ShouldRecompress(GetGroup(groupName)); }
};

} // namespace game
