/*
 * Turns a store entry and a number of units into a new RewardInfo, while the character is only
 * read. Create first adds the points that the entry carries, then lets the category pick one doBuy
 * function, and last renews the experience over the finished sum. The parts write into the same
 * target, by merging drawn rewards, by assigning a field or by inserting event rows. Items and
 * draws are made by RewardInfoCreator, while the bonus and the live events come through two
 * functions that Init has to install before they can count.
 */
#include "state/rewards/StoreRewardInfoCreator.h"

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "data/events/EventDataInfo.h"
#include "data/framework/Data.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreData.h"
#include "records/events/EventDataSchema.h"
#include "state/TeamInfo.h"
#include "state/events/DoneBefore.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoHelper.h"

namespace game {

namespace {

// State shared by the functions below, empty until Init has run. Calling an empty std::function
// throws std::bad_function_call, so the readers test it first and fall back to no bonus or no
// event.
StoreRewardInfoCreator::GetBonusInfo _getBonusInfoFunc;
StoreRewardInfoCreator::GetEventDataInfo _getEventDataInfoFunc;

// The live event that the entry names, or null. A caller that gives its name has a missing one logged.
const EventDataInfo* findEvent(const StoreData& storeData, EventDataType type, const char* caller = nullptr) {
    const std::vector<std::string_view> parts = split(storeData.rewardId1, '/');
    // The text must split into exactly two parts: "kind/12" gives the number 12, while a text
    // without "/" or with two of them gives null and no log entry. The number is parsed before the
    // lookup, so a malformed one throws even when no lookup function is installed.
    if (parts.size() != 2) return nullptr;
    const auto number = parse<int32_t>(parts[1]);
    const EventDataInfo* const event = _getEventDataInfoFunc ? _getEventDataInfoFunc(type, number) : nullptr;
    if (!event && caller) Logger::Error(format("{0} : null == eventDataInfo / {1}", caller, number));
    return event;
}

// A new row of whom the event is for, or null when it is for nobody in particular.
std::shared_ptr<EventDataSchema> join(const TeamInfo& teamInfo, const EventDataInfo& event) {
    // The restriction decides whose id the row carries: that of the character, or the userNid of
    // the account behind it. Callers have to expect null for an unrestricted event.
    switch (event.restrictType) {
        case EventRestrictType::Character:
            return std::make_shared<EventDataSchema>(teamInfo.Id(), event);
        case EventRestrictType::User:
            return std::make_shared<EventDataSchema>(teamInfo.team.userNid, event);
        case EventRestrictType::None:
            break;
    }
    return nullptr;
}

// The pieces in all units together, as the buyer has paid for each.
int32_t piecesOf(int32_t amount, int32_t ofEach) {
    // The product is made in 64 bits and compared with its own narrowing to 32. 3 x 5 gives 15
    // both ways, but 100000 x 30000 is 3000000000, which narrows to -1294967296, so it throws
    // instead of granting a wrong count.
    const int64_t pieces = int64_t{amount} * ofEach;
    if (pieces != static_cast<int32_t>(pieces)) {
        throw OverflowException(format("{0} x {1} pieces are too many", amount, ofEach));
    }
    return static_cast<int32_t>(pieces);
}

} // namespace

// Takes over both functions at once; a later call replaces the earlier pair.
void StoreRewardInfoCreator::Init(GetBonusInfo getBonusInfo, GetEventDataInfo getEventDataInfo) {
    _getBonusInfoFunc = std::move(getBonusInfo);
    _getEventDataInfoFunc = std::move(getEventDataInfo);
}

// Points do not exclude the category: an entry with a pointType gets them in addition to what its
// category grants, and a category without a case here grants the points alone. The amount reaches
// points, items and drawn rewards; the other branches do not receive it. An overflow thrown in a
// branch leaves nothing behind, since the reward is still owned here.
std::unique_ptr<RewardInfo> StoreRewardInfoCreator::Create(const TeamInfo& teamInfo,
                                                           const StoreData& storeData, int32_t amount,
                                                           Platform platform) {
    auto reward = std::make_unique<RewardInfo>();
    if (storeData.pointType != RewardType::None) doBuyPoint(teamInfo, storeData, *reward, platform, amount);
    switch (storeData.category) {
        case StoreCategory::Item:
            doBuyItem(teamInfo, storeData, *reward, amount);
            break;
        case StoreCategory::Reward:
        case StoreCategory::Vehicle:
        case StoreCategory::Pet:
            doBuyReward(teamInfo, storeData, *reward, platform, amount);
            break;
        case StoreCategory::ContentOpen:
            doBuyContentOpen(teamInfo, storeData, *reward);
            break;
        case StoreCategory::CraftRecipe:
            doBuyCraftRecipe(storeData, *reward);
            break;
        case StoreCategory::ChangeTeamName:
            insertEmptyReward(storeData, *reward);
            break;
        case StoreCategory::SystemSupport:
            doBuySystemSupport(storeData, *reward);
            break;
        default:
            break;
    }
    RewardInfoHelper::renewExp(*reward, teamInfo); // each part alone began at what the character has
    return reward;
}

void StoreRewardInfoCreator::doBuyPoint(const TeamInfo& teamInfo, const StoreData& storeData,
                                        RewardInfo& target, Platform platform, int32_t amount) {
    // Crystals take a way of their own, bound to the platform and the id of the entry, and skip
    // the bonus. Other points are multiplied in 64 bits, so a large amount cannot overflow before
    // createPointReward gets it.
    if (storeData.pointType == RewardType::Crystal) {
        target.SetCrystalReward(platform, storeData.pointCount, storeData.id);
        return;
    }
    const auto bonus = _getBonusInfoFunc ? _getBonusInfoFunc() : RewardInfoCreator::BonusInfo::Null;
    const auto points = RewardInfoCreator::createPointReward(teamInfo, -1, bonus, storeData.pointType,
                                                             int64_t{amount} * storeData.pointCount);
    target.Merge(points.get());
}

void StoreRewardInfoCreator::doBuyItem(const TeamInfo& teamInfo, const StoreData& storeData,
                                       RewardInfo& target, int32_t amount) {
    // A purchase is written as a reward row with equal min and max, so that it can share the code
    // for random rewards and still have a fixed count: 2 units of 10 pieces set both to 20.
    RewardItem item;
    item.type = RewardItem::Type::Item;
    item.itemType = storeData.itemType;
    item.prob = 1;
    item.min = item.max = piecesOf(amount, storeData.count1);
    RewardInfoCreator::createRewardItem(teamInfo, MersenneTwister::instance, item, target);
}

// Draws up to two presets, each with its own count times the amount. A preset that is not found is
// skipped before its pieces are counted, so it can neither throw nor change checkProbMaterials:
// with the second one missing, the flag of the first stays. The flag is set after Merge so that
// the preset has the last word, and TeamInfo::checkApplyReward later passes it on when it works
// out the room needed.
void StoreRewardInfoCreator::doBuyReward(const TeamInfo& teamInfo, const StoreData& storeData,
                                         RewardInfo& target, Platform platform, int32_t amount) {
    const RewardTable* const presets = Data::RewardTable();
    target.checkProbMaterials = false;
    const auto draw = [&](const Text& rewardId, int32_t count) {
        const RewardData* const preset = presets ? presets->Get(rewardId) : nullptr;
        if (!preset) return;
        const auto drawn = RewardInfoCreator::gotchaItemInStore(RewardInfoHelper::randomStatic, teamInfo,
                                                                preset, piecesOf(amount, count), platform);
        target.Merge(drawn.get());
        target.checkProbMaterials = preset->isHaveProb(); // that of the last row counts
    };
    draw(storeData.rewardId1, storeData.count1);
    draw(storeData.rewardId2, storeData.count2);
}

void StoreRewardInfoCreator::doBuyCraftRecipe(const StoreData& storeData, RewardInfo& target) {
    target.craftRecipes = {storeData.itemType};
}

// The itemType stands in the recipe list merely so that the reward has an entry; the assignment
// replaces what the list held.
void StoreRewardInfoCreator::insertEmptyReward(const StoreData& storeData, RewardInfo& target) {
    target.craftRecipes = {storeData.itemType};
}

void StoreRewardInfoCreator::doBuySystemSupport(const StoreData& storeData, RewardInfo& target) {
    RewardInfoHelper::doAddSystemSupport(target, storeData.rewardId1, storeData.count1,
                                         SystemSupport::SrcType::ItemBuy);
}

// The kind is searched for anywhere in the text and without regard to case, and the first match
// wins, so a text that contains two kinds follows the order below. A text with none of them adds
// nothing and raises no error.
void StoreRewardInfoCreator::doBuyContentOpen(const TeamInfo& teamInfo, const StoreData& storeData,
                                              RewardInfo& target) {
    const auto names = [&](std::string_view kind) { return containsIgnoreCase(storeData.rewardId1, kind); };
    if (names(EventDataTypeString::StarterPack)) {
        doBuyContentOpenSub_StarterPack(teamInfo, storeData, target);
    } else if (names(EventDataTypeString::LevelCheckAchievement)) {
        doBuyContentOpenSub_LevelCheckAchievement(teamInfo, storeData, target);
    } else if (names(EventDataTypeString::PremiumPass)) {
        doBuyContentOpenSub_PremiumPass(teamInfo, storeData, target);
    }
}

void StoreRewardInfoCreator::doBuyContentOpenSub_StarterPack(const TeamInfo& teamInfo,
                                                             const StoreData& storeData, RewardInfo& target) {
    const EventDataInfo* const event = findEvent(storeData, EventDataType::StarterPack, __func__);
    if (event) target.contentOpen.edit().insertEventSchemas(join(teamInfo, *event));
}

// The event is looked up as an Achievement, though the text of the entry names another kind. The
// progress made before the purchase is written to the row by the position of its unit, before the
// row goes into the reward, so that joining late costs the character nothing.
void StoreRewardInfoCreator::doBuyContentOpenSub_LevelCheckAchievement(const TeamInfo& teamInfo,
                                                                       const StoreData& storeData,
                                                                       RewardInfo& target) {
    const EventDataInfo* const event = findEvent(storeData, EventDataType::Achievement, __func__);
    const std::shared_ptr<EventDataSchema> row = event ? join(teamInfo, *event) : nullptr;
    if (!row) return;
    for (const auto& unit : event->rewards) {
        row->setProgressByPos(unit->pos, doneBefore(teamInfo, unit->achievementTaskType), true);
    }
    target.contentOpen.edit().insertEventSchemas(row);
}

void StoreRewardInfoCreator::doBuyContentOpenSub_PremiumPass(const TeamInfo& teamInfo,
                                                             const StoreData& storeData, RewardInfo& target) {
    const EventDataInfo* const event = findEvent(storeData, EventDataType::PremiumPass);
    // The restriction is tested before join, which therefore takes its User case and returns a
    // row. No name is given to findEvent, so a pass without a live event is passed over silently.
    if (!event || event->restrictType != EventRestrictType::User) return;
    target.contentOpen.edit().insertEventSchemas(join(teamInfo, *event));
}

} // namespace game
