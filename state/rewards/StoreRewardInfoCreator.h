#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "core/settings/Platform.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {

class EventDataInfo;
class StoreData;
enum class EventDataType : int32_t;

// Makes the reward of a purchase in the store. `amount` is the number of units bought.
namespace StoreRewardInfoCreator {

// What only the running application knows: the bonus in force, and the live event of a kind with that number,
// null when there is none. Installed once at its start; without them there is no bonus and no event.
using GetBonusInfo = std::function<RewardInfoCreator::BonusInfo()>;
using GetEventDataInfo = std::function<const EventDataInfo*(EventDataType type, int32_t checkValue)>;
void Init(GetBonusInfo getBonusInfo, GetEventDataInfo getEventDataInfo);

// What a character gets for an entry. Crystals go to the platform. Throws OverflowException for more pieces
// than an int32 can count.
std::unique_ptr<RewardInfo> Create(const TeamInfo& teamInfo, const StoreData& storeData, int32_t amount,
                                   Platform platform);

// --- Its parts, by the category of the entry: each adds to `target` ---

// Crystals are not multiplied by the amount.
void doBuyPoint(const TeamInfo& teamInfo, const StoreData& storeData, RewardInfo& target, Platform platform,
                int32_t amount);
void doBuyItem(const TeamInfo& teamInfo, const StoreData& storeData, RewardInfo& target, int32_t amount);
void doBuyReward(const TeamInfo& teamInfo, const StoreData& storeData, RewardInfo& target, Platform platform,
                 int32_t amount);
void doBuyCraftRecipe(const StoreData& storeData, RewardInfo& target);
void doBuySystemSupport(const StoreData& storeData, RewardInfo& target);
// A reward that is not empty, for what the purchase itself does.
void insertEmptyReward(const StoreData& storeData, RewardInfo& target);

// Lets the character or its account join a live event. The entry names it by a text that tells the kind and,
// behind a "/", a number: throws FormatException for another text there.
void doBuyContentOpen(const TeamInfo& teamInfo, const StoreData& storeData, RewardInfo& target);
void doBuyContentOpenSub_StarterPack(const TeamInfo& teamInfo, const StoreData& storeData,
                                     RewardInfo& target);
// Levels and collections that the character has already count as progress.
void doBuyContentOpenSub_LevelCheckAchievement(const TeamInfo& teamInfo, const StoreData& storeData,
                                               RewardInfo& target);
// Only for accounts.
void doBuyContentOpenSub_PremiumPass(const TeamInfo& teamInfo, const StoreData& storeData,
                                     RewardInfo& target);

} // namespace StoreRewardInfoCreator
} // namespace game
