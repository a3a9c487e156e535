#pragma once

#include <cstdint>
#include <string_view>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/items/ItemType.h"
#include "data/rewards/RewardType.h"
#include "sync/ISyncObject.h"

namespace game {

// What MailRewardItem::type can say. Letter case counts.
namespace MailRewardItemTypeText {

inline constexpr std::string_view Mail = "mail"; // gives nothing, nor does a message
inline constexpr std::string_view Message = "message";
inline constexpr std::string_view Costume = "costume"; // these three are all items
inline constexpr std::string_view Equip = "equip";
inline constexpr std::string_view Item = "item";
inline constexpr std::string_view Material = "material";
inline constexpr std::string_view Pet = "pet";
inline constexpr std::string_view Vehicle = "vehicle";
inline constexpr std::string_view Point = "point";
inline constexpr std::string_view Reward = "reward"; // drawn from a RewardTable row

} // namespace MailRewardItemTypeText

// One thing that a mail or an event gives, as the operators' tools write it: most numbers are texts. Those
// that cannot be read count as 0, except where a FormatException is announced.
class MailRewardItem : public ISyncObjectNullable {
public:
    Text type; // a MailRewardItemTypeText
    Text sender;
    Text title; // for crystals also the store entry that gave them
    Text message;
    Text id; // an item type, a kind of points, or the key of a pet, vehicle or reward row
    Text level;
    Text strengthen;
    Text tier;
    int32_t period = 0;   // days that an item, pet or vehicle lasts; below 1 for good
    bool isevent = false; // an item is bound to its owner
    Text option0;
    Text option1;
    Text option2;
    Text option3;
    Text optionSlotNum;
    Text count; // of materials, points or draws
    Text product_code;
    JSON_MEMBERS(type, sender, title, message, id, level, strengthen, tier, period, isevent, option0, option1,
                 option2, option3, optionSlotNum, count, product_code)

    // The item type that stands for it, None when there is none. Throws FormatException for an id that should
    // be a number and is not.
    ItemType getItemType() const;
    // None for all but points. Throws FormatException as well.
    RewardType getRewardType() const;
    // Whether it can give a character such points. Experience is only earned, and some kinds are no points.
    static bool canBring(RewardType points) { return points > RewardType::Exp && points < RewardType::Cash; }
    int32_t getRewardItemType() const { return type == MailRewardItemTypeText::Point ? 0 : 1; }
    int32_t getItemCount() const;
    int32_t getStrengthen() const;
    int32_t getTier() const;

    void sync(ISynchronizer& s) override;
};

} // namespace game
