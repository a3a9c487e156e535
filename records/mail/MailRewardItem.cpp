/*
 * Interprets the texts of one mail reward: the type decides whether the id is read as an item type
 * or a kind of points. Counts and grades go through MailSchema::ParseInt, which turns unreadable
 * text into 0, while ids here go through parse, which can throw.
 */
#include "records/mail/MailRewardItem.h"

#include "core/text/NumberText.h"
#include "records/mail/MailSchema.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// Matches the kinds by name, so the two enums need not share numbers. Kinds without an item type
// give None.
ItemType itemTypeOf(RewardType points) {
    switch (points) {
        case RewardType::Gold:
            return ItemType::Gold;
        case RewardType::Crystal:
            return ItemType::Crystal;
        case RewardType::Mileage:
            return ItemType::Mileage;
        case RewardType::Topaz:
            return ItemType::Topaz;
        case RewardType::WarpPoint:
            return ItemType::Warppoint;
        case RewardType::SkyLight:
            return ItemType::SkyLight;
        default:
            return ItemType::None;
    }
}

} // namespace

ItemType MailRewardItem::getItemType() const {
    namespace Kind = MailRewardItemTypeText;
    // Has to come before any parsing, so that a missing id means None and not an exception.
    if (id.empty()) return ItemType::None;
    if (type == Kind::Point) return itemTypeOf(getRewardType());
    const bool isItem =
        type == Kind::Material || type == Kind::Costume || type == Kind::Equip || type == Kind::Item;
    // Pets, vehicles and draws end up as None, since their ids are row keys and not item types.
    return isItem ? ItemType{parse<int32_t>(id)} : ItemType::None;
}

RewardType MailRewardItem::getRewardType() const {
    return type == MailRewardItemTypeText::Point ? RewardType{parse<int32_t>(id)} : RewardType::None;
}

int32_t MailRewardItem::getItemCount() const {
    return MailSchema::ParseInt(count);
}

int32_t MailRewardItem::getStrengthen() const {
    return MailSchema::ParseInt(strengthen);
}

int32_t MailRewardItem::getTier() const {
    return MailSchema::ParseInt(tier);
}

void MailRewardItem::sync(ISynchronizer& s) {
    s.sync("type", type);
    s.sync("sender", sender);
    s.sync("title", title);
    s.sync("message", message);
    s.sync("id", id);
    s.sync("level", level);
    s.sync("strengthen", strengthen);
    s.sync("tier", tier);
    // The synced name differs from the field and from its JSON member, period.
    s.sync("periodDay", period);
    s.sync("isevent", isevent);
    s.sync("option0", option0);
    s.sync("option1", option1);
    s.sync("option2", option2);
    s.sync("option3", option3);
    s.sync("optionSlotNum", optionSlotNum);
    s.sync("count", count);
    s.sync("product_code", product_code);
}

} // namespace game
