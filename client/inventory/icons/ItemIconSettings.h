#pragma once

#include <cstdint>
#include <vector>

#include "client/app/helpers/DataAssetBase.h"
#include "core/assets/AssetPath.h"
#include "data/items/HeroType.h"
#include "data/rewards/RewardType.h"

namespace game {

class Authored;

// The pictures of item icons that no item has itself.
class ItemIconSettings : public DataAssetBase<ItemIconSettings> {
public:
    struct TexturePathWithKey {
        TexturePath sprite;
        int32_t key = 0;
        void authored(Authored& fields);
    };
    struct TexturePathWithRewardType {
        TexturePath sprite;
        RewardType rewardType = RewardType::None;
        void authored(Authored& fields);
    };
    struct TexturePathWithHeroType {
        TexturePath sprite;
        HeroType heroType = HeroType::None;
        void authored(Authored& fields);
    };

    std::vector<TexturePathWithRewardType> pointRewardIconPath;     // with a background
    std::vector<TexturePathWithRewardType> pointRewardNoBgIconPath; // without
    std::vector<TexturePathWithKey> BuffItemSlotIconPath;           // by BuffItemSlotType
    std::vector<TexturePathWithKey> TexturePathWithKeys; // backgrounds by their lowest rank, rising
    std::vector<TexturePathWithHeroType> herotypeIconPath;

    ItemIconSettings(); // with the pictures of the game

    // A rank below all others has the first background.
    TexturePath GetSpriteByRank(int32_t rank) const;
    // None for what has no picture.
    TexturePath GetSpriteByBuffType(int32_t buffType) const;
    TexturePath GetPointIconByRewardType(RewardType rewardType, bool isNoBg) const;
    TexturePath GetHeroIconByHeroType(HeroType heroType) const;

    void authored(Authored& fields);
};

} // namespace game
