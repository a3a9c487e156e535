#pragma once

#include <string>
#include <vector>

#include "core/generic/Enum.h"

namespace game {

enum class BuildStage : int32_t;
enum class Platform : int32_t;

// What a group of assets is; several of them may hold at once. The files below each folder of a SubFolder
// group are a bundle of their own, and each file of a SubFile group is one. Essential groups are downloaded
// before play.
GAME_ENUM(AssetGroupType, None, SubFolder = 1, SpriteAtlas = 2, Scene = 4, CAB = 8, Essencial = 16,
          SubFile = 32)

constexpr AssetGroupType operator|(AssetGroupType a, AssetGroupType b) {
    return AssetGroupType{static_cast<int32_t>(a) | static_cast<int32_t>(b)};
}
constexpr AssetGroupType operator&(AssetGroupType a, AssetGroupType b) {
    return AssetGroupType{static_cast<int32_t>(a) & static_cast<int32_t>(b)};
}

// How a group comes with the application: in the install package, right after the installation, or on demand.
GAME_ENUM(DeliveryMode, DoNotPackage, InstallTime, FastFollow, OnDemand)

// What the player chose to download.
GAME_ENUM(AssetDownloadOption, None = -1, Essencial, Full, FullWithVoice)

// A group of asset bundles: those named after it ("icon_etc" belongs to "icon") and those listed.
class AssetGroupDefinition {
public:
    std::string Name;
    AssetGroupType groupType = AssetGroupType::None;
    DeliveryMode deliveryMode = DeliveryMode::DoNotPackage;
    std::vector<std::string> SpecifiedBundelsNames;

    bool HasSpriteAtlas() const { return CheckType(AssetGroupType::SpriteAtlas); }
    bool UseSubFolders() const { return CheckType(AssetGroupType::SubFolder); }
    bool UseSubFiles() const { return CheckType(AssetGroupType::SubFile); }
    bool IsEssencial() const { return CheckType(AssetGroupType::Essencial); }

    // Essential bundles are built uncompressed, unless they are scenes or CABs.
    bool BuildCompressed() const { return !IsEssencial() || UseCompressed(); }
    // Whether the bundles stay compressed on the device.
    bool UseCompressed() const { return CheckType(AssetGroupType::Scene | AssetGroupType::CAB); }

    // The same for all editions and platforms.
    DeliveryMode GetDeliveryMode(BuildStage, Platform) const { return deliveryMode; }
    bool ShouldToBeDownloaded(AssetDownloadOption option) const;

private:
    bool CheckType(AssetGroupType type) const { return (groupType & type) != AssetGroupType::None; }
};

} // namespace game
