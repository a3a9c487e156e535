/*
 * Holds the behaviour of a single item: its synchronized fields, flags, options, copying and
 * comparing. Two things are cached, the ItemTable row of its type and a rating for one character
 * level, and changes must drop what they make stale: reading drops both, a new type drops the row,
 * and copying or the option methods other than setOption drop the rating. The helpers values and
 * options list the fields once for all methods that walk over them.
 */
#include "records/team/items/ItemSchemaBase.h"

#include <algorithm>
#include <array>
#include <limits>
#include <tuple>

#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/store/ExchangeForcedTradableTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

// A rating counts for the tables that it comes from, so their stamp is kept with the level. Never -1.
static int32_t ratingKey(int32_t chrLevel) {
    // The level takes the low 10 bits and the stamp those above: stamp 3 and level 50 give 3072 ^
    // 50 = 3122. After a reload with another stamp the old key no longer matches.
    constexpr int32_t levelBits = 10;
    const uint64_t key = LoadStamp::dataloadedUid << levelBits ^ static_cast<uint32_t>(chrLevel);
    // Clearing the sign bit keeps the key apart from the -1 that marks an empty cache.
    return static_cast<int32_t>(key & std::numeric_limits<int32_t>::max());
}

// What tells an item from another of its type.
template <class Item>
auto ItemSchemaBase::values(Item& item) {
    // The tie holds references, so it serves for assigning as well as comparing. A field missing
    // here is neither copied nor compared; type is left to the callers.
    return std::tie(item.strengthen, item.tier, item.option0, item.option1, item.option2, item.option3,
                    item.flag, item.optionSlotGrade, item.equipedSlot, item.expiredTick, item.periodEndTime,
                    item.durabilityDamaged);
}

template <class Item>
auto ItemSchemaBase::options(Item& item) {
    return std::array{&item.option0, &item.option1, &item.option2, &item.option3};
}

void ItemSchemaBase::doSync(ISynchronizer& s) {
    s.sync("type", type);
    s.sync("flag", flag);
    s.sync("strengthen", strengthen);
    s.sync("tier", tier);
    s.sync("option0", option0);
    s.sync("option1", option1);
    s.sync("option2", option2);
    s.sync("option3", option3);
    s.sync("grade", optionSlotGrade);
    s.sync("equipedSlot", equipedSlot);
    s.sync("expiredTick", expiredTick);
    s.sync("termEndTime", periodEndTime);
    s.sync("durability", durabilityDamaged);
    // Only reading can change the type or the options behind the caches.
    if (!s.reading()) return;
    ClearCachedRating();
    data_ = {};
}

const ItemData* ItemSchemaBase::data() const {
    return data_.Get(ItemType{type}, Data::GetTable<ItemTable>());
}

bool ItemSchemaBase::GetFlag(ItemFlag f, bool itemOnly) const {
    if ((flag & static_cast<int32_t>(f)) > 0) return true;
    // The row is null for an unknown type, and then only the item's own bits count.
    const ItemData* const row = itemOnly ? nullptr : data();
    return row && row->GetFlag(f);
}

bool ItemSchemaBase::noTrade() const {
    if (!GetFlag(ItemFlag::NoTrade, false)) return false;
    // Without this table the NoTrade flag stands.
    const auto* const tradable = Data::GetTable<ExchangeForcedTradableTable>();
    return !tradable || !tradable->IsForcedTradable(ItemType{type});
}

bool ItemSchemaBase::noInherit() const {
    const ItemData* const row = data();
    return GetFlag(ItemFlag::NoInherit, false) || (row && row->isCashAccessory());
}

int32_t ItemSchemaBase::GetOption(int32_t slot) const {
    return slot >= 0 && slot < MaxTotalSlotCount ? *options(*this)[slot] : 0;
}

void ItemSchemaBase::setOption(int32_t slot, int32_t optionId) {
    if (slot >= 0 && slot < MaxTotalSlotCount) *options(*this)[slot] = optionId;
}

int32_t ItemSchemaBase::getCurOptionCount() const {
    return static_cast<int32_t>(
        std::ranges::count_if(options(*this), [](auto* option) { return *option != 0; }));
}

int32_t ItemSchemaBase::addOption(int32_t optionId) {
    ClearCachedRating();
    // Gaps are filled first: with options 7, 0, 9, 0 a new one goes to slot 1.
    for (int32_t slot = 0; slot < MaxTotalSlotCount; ++slot) {
        if (GetOption(slot) != 0) continue;
        setOption(slot, optionId);
        return slot;
    }
    return -1;
}

void ItemSchemaBase::removeOption(int32_t slot, int32_t optionId) {
    ClearCachedRating();
    if (GetOption(slot) == optionId) setOption(slot, 0);
}

void ItemSchemaBase::clearAllOptions() {
    ClearCachedRating();
    for (int32_t* const option : options(*this)) *option = 0;
}

void ItemSchemaBase::CopyFrom(const ItemSchemaBase& src) {
    type = src.type;
    // The cached row belongs to the old type.
    data_ = {};
    CopyExceptTypeFrom(src);
}

void ItemSchemaBase::CopyExceptTypeFrom(const ItemSchemaBase& src) {
    values(*this) = values(src);
    ClearCachedRating();
}

bool ItemSchemaBase::IsSimpleTypeOf(int32_t itemType) const {
    // The default item is the yardstick, so one that is worn, damaged or has a time set is not
    // simple.
    static const ItemSchemaBase plain;
    return type == itemType && values(*this) == values(plain);
}

bool ItemSchemaBase::GetCachedRating(int32_t chrLevel, float& rating) const {
    // Written even when the result is false, so go by the result before using it.
    rating = _cachedRating;
    return ratingKey(chrLevel) == _cachedChrLevel;
}

void ItemSchemaBase::SetCachedRating(int32_t chrLevel, float rating) {
    // There is room for one level only: storing another replaces it.
    _cachedChrLevel = ratingKey(chrLevel);
    _cachedRating = rating;
}

RowCondition ItemSchemaBase::BuildEquiped(uint64_t teamId) {
    return BuildAllWhere(teamId) && Column("equipedSlot") > 0;
}

} // namespace game
