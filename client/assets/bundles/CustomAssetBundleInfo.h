#pragma once

#include <array>
#include <string_view>

namespace game {

// A bundle of data files, and the folder of sources that it is made from.
struct CustomAssetBundleInfo {
    std::string_view assetBundleName;
    std::string_view sourceDirectory; // among the game's assets
};

inline constexpr CustomAssetBundleInfo BinTableAssetBundleInfo{"cab_bintable", "customassetbundles/bintable"};
inline constexpr CustomAssetBundleInfo CollisionDataAssetBundleInfo{"cab_collisiondata",
                                                                    "customassetbundles/collisiondata"};
inline constexpr CustomAssetBundleInfo LocalStringAssetBundleInfo{"cab_localstring",
                                                                  "customassetbundles/localstring"};
inline constexpr CustomAssetBundleInfo TableAssetBundleInfo{"cab_table", "customassetbundles/table"};

inline constexpr std::array customAssetBundles{BinTableAssetBundleInfo, CollisionDataAssetBundleInfo,
                                               LocalStringAssetBundleInfo, TableAssetBundleInfo};

} // namespace game
