/*
 * Decides from the chosen download option whether a group is fetched: the essential ones, those
 * without "voice" in their name, or all.
 */
#include "core/assets/AssetGroupDefinition.h"

#include "core/assets/AssetBundleSetting.h"

namespace game {

bool AssetGroupDefinition::ShouldToBeDownloaded(AssetDownloadOption option) const {
    switch (option) {
        case AssetDownloadOption::Essencial:
            return IsEssencial();
        case AssetDownloadOption::Full:
            return !AssetBundleSetting::IsVoice(Name);
        default:
            return true;
    }
}

} // namespace game
