/*
 * Holds the shared pictures of icons as lists of texture paths, each with a key, and looks them
 * up. The constructor appends the pictures of the game, and AUTHORED_RECORD names the same lists
 * as fields. Ranks are matched by range, so a rank between two keys still gets a picture. Buff
 * slots, reward types and hero types need an exact key and give an empty path without one.
 */
#include "client/inventory/icons/ItemIconSettings.h"

#include <algorithm>
#include <ranges>

#include "core/text/Format.h"
#include "data/items/BuffItemSlotType.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(ItemIconSettings::TexturePathWithKey, sprite, key)
AUTHORED_RECORD(ItemIconSettings::TexturePathWithRewardType, sprite, rewardType)
AUTHORED_RECORD(ItemIconSettings::TexturePathWithHeroType, sprite, heroType)
AUTHORED_RECORD(ItemIconSettings, pointRewardIconPath, pointRewardNoBgIconPath, BuffItemSlotIconPath,
                TexturePathWithKeys, herotypeIconPath)

ItemIconSettings::ItemIconSettings() {
    const std::pair<RewardType, const char*> points[] = {
        {RewardType::Exp, "exp"},          {RewardType::Gold, "coin"},
        {RewardType::Crystal, "crystal"},  {RewardType::Topaz, "topaz"},
        {RewardType::Mileage, "mileage"},  {RewardType::WarpPoint, "warppoint"},
        {RewardType::ArenaPoint, "arena"}, {RewardType::SkyLight, "skylight"}};
    for (const auto& [type, name] : points) {
        // One name gives two pictures: "coin" becomes coin.png in the first list and coin_nobg.png
        // in the second, both under Gold. A new kind of point needs both textures.
        const std::string path = std::string("Icon/Point_sprite/") + name;
        pointRewardIconPath.push_back({TexturePath(path + ".png"), type});
        pointRewardNoBgIconPath.push_back({TexturePath(path + "_nobg.png"), type});
    }
    // Both ends are included, and the number of the slot is part of the file name, so renumbering
    // BuffItemSlotType asks for other files.
    for (int32_t slot = BuffItemSlotType::Cook_Atk; slot <= BuffItemSlotType::Alchemy_Immune; ++slot) {
        BuffItemSlotIconPath.push_back(
            {TexturePath(format("Icon/EquipNEtc_sprite/icon_buff_{0}.png", slot)), slot});
    }
    const std::pair<int32_t, const char*> ranks[] = {{0, "None"}, {5, "C"},   {10, "B"}, {15, "A"},
                                                     {20, "S"},   {25, "RS"}, {30, "U"}, {35, "UR"},
                                                     {40, "URS"}, {50, "P"}};
    // The order matters: GetSpriteByRank stops at the first key above the rank, so a new rank has
    // to go in at its place and not at the end.
    for (const auto& [rank, name] : ranks) {
        TexturePathWithKeys.push_back(
            {TexturePath(format("Icon/EquipNEtc_sprite/n_grade_item_{0}.png", name)), rank});
    }
    const std::pair<HeroType, const char*> heroes[] = {{HeroType::E_M, "EM"}, {HeroType::E_W, "EW"},
                                                       {HeroType::H_M, "HM"}, {HeroType::H_W, "HW"},
                                                       {HeroType::D_M, "DM"}, {HeroType::D_W, "DW"}};
    for (const auto& [type, name] : heroes) {
        herotypeIconPath.push_back({TexturePath(format("Icon/Etc/icon_race_{0}.png", name)), type});
    }
}

// Takes the last background whose key is not above the rank. Rank 37 passes the keys up to 35,
// stops at 40 and gets "UR"; rank 60 runs to the end and gets "P". Starting from the front entry
// covers ranks below 0, and an empty list gives an empty path.
TexturePath ItemIconSettings::GetSpriteByRank(int32_t rank) const {
    TexturePath found = TexturePathWithKeys.empty() ? TexturePath() : TexturePathWithKeys.front().sprite;
    for (const TexturePathWithKey& each : TexturePathWithKeys) {
        if (each.key > rank) break;
        found = each.sprite;
    }
    return found;
}

// The picture of a key. Where the key stands twice, the later one counts.
template <class Entry, class Key>
static TexturePath find(const std::vector<Entry>& entries, Key Entry::*member, Key key) {
    // Searching backwards lets an entry appended later replace an earlier one with the same key,
    // without removing it.
    const auto fromBehind = std::views::reverse(entries);
    const auto found = std::ranges::find(fromBehind, key, member);
    return found == fromBehind.end() ? TexturePath() : found->sprite;
}

TexturePath ItemIconSettings::GetSpriteByBuffType(int32_t buffType) const {
    return find(BuffItemSlotIconPath, &TexturePathWithKey::key, buffType);
}
TexturePath ItemIconSettings::GetPointIconByRewardType(RewardType rewardType, bool isNoBg) const {
    return find(isNoBg ? pointRewardNoBgIconPath : pointRewardIconPath,
                &TexturePathWithRewardType::rewardType, rewardType);
}
TexturePath ItemIconSettings::GetHeroIconByHeroType(HeroType heroType) const {
    return find(herotypeIconPath, &TexturePathWithHeroType::heroType, heroType);
}

} // namespace game
