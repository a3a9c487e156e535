#pragma once

#include "core/json/JsonMembers.h"
#include "data/framework/CachedData.h"
#include "data/items/ItemFlag.h"
#include "records/base/TeamUniqueElementSchemaBase.h"
#include "records/team/IPeriodItem.h"
#include "records/team/items/IBelongItem.h"

namespace game {

class ItemData;
enum class ItemType : int32_t;

// An item that does not stack, such as a piece of equipment, a costume or a rune.
class ItemSchemaBase : public TeamUniqueElementSchemaBase, public IBelongItem, public IPeriodItem {
public:
    static constexpr int32_t MaxTotalSlotCount = 4; // of options

    int32_t type = 0; // an ItemType
    int32_t flag = 0; // ItemFlag bits of this one item
    uint8_t strengthen = 0;
    uint8_t tier = 0;
    int32_t option0 = 0; // ids of the item option list, 0 for an empty slot
    int32_t option1 = 0;
    int32_t option2 = 0;
    int32_t option3 = 0;
    uint8_t optionSlotGrade = 0;
    int32_t equipedSlot = 0; // the ItemSlotType where it is worn, 0 when it is not
    int32_t durabilityDamaged = 0;
    JSON_MEMBERS(Id, teamId, type, flag, strengthen, tier, option0, option1, option2, option3,
                 optionSlotGrade, equipedSlot, expiredTick, periodEndTime, durabilityDamaged)

    using TeamUniqueElementSchemaBase::TeamUniqueElementSchemaBase;

    int32_t itemType() const override { return type; }
    bool isStackable() const override { return false; }
    uint64_t ID() const override { return Id; }

    // The row of its type, or null. It is looked up once: only CopyFrom changes the type after that.
    const ItemData* data() const;

    void SetFlag(ItemFlag f) { flag |= static_cast<int32_t>(f); }
    void UnsetFlag(ItemFlag f) { flag &= ~static_cast<int32_t>(f); }
    // Unless itemOnly is set, a flag of its type counts as well.
    bool GetFlag(ItemFlag f, bool itemOnly) const;
    bool broken() const { return GetFlag(ItemFlag::Broken, false); }
    bool belong() const { return GetFlag(ItemFlag::Belong, false); }
    bool initialCostume() const { return GetFlag(ItemFlag::InitialCostume, false); }
    bool noSell() const { return GetFlag(ItemFlag::NoSell, false); }
    bool noTrade() const; // some types can be traded all the same
    bool noImprint() const { return GetFlag(ItemFlag::NoImprint, false); }
    bool unidentified() const { return GetFlag(ItemFlag::Unidentified, false); }
    bool noStrengthen() const { return GetFlag(ItemFlag::NoStrengthen, false); }
    bool noInherit() const; // also accessories that are sold for cash
    bool noStorage() const { return GetFlag(ItemFlag::NoStorage, false); }
    bool noWrapping() const { return GetFlag(ItemFlag::NoWrapping, false); }
    bool gotcha() const { return GetFlag(ItemFlag::Gotcha, false); }

    bool equiped() const { return equipedSlot != 0; }
    bool isDamaged() const { return durabilityDamaged > 0; }

    // Options, by slot from 0 to 3. Other slots are always empty.
    int32_t getOptionSlotCount() const { return optionSlotGrade + 1; }
    int32_t GetOption(int32_t slot) const;
    void setOption(int32_t slot, int32_t optionId); // leaves the cached rating
    int32_t getCurOptionCount() const;
    bool hasOption() const { return getCurOptionCount() > 0; }
    // Fills the first empty slot, whether the item has so many or not, and gives its number; -1 when all are
    // full.
    int32_t addOption(int32_t optionId);
    void removeOption(int32_t slot, int32_t optionId); // only when that is the option there
    void clearAllOptions();

    // Takes over everything but the ids of the item and its owner.
    void CopyFrom(const ItemSchemaBase& src);
    void CopyExceptTypeFrom(const ItemSchemaBase& src);
    // Whether it is a plain item of that type to which nothing was done.
    bool IsSimpleTypeOf(int32_t itemType) const;

    // Its rating for characters of one level, kept for ItemTable. False when it has to be computed.
    bool GetCachedRating(int32_t chrLevel, float& rating) const;
    void SetCachedRating(int32_t chrLevel, float rating);
    void ClearCachedRating() { _cachedChrLevel = -1; }

    // All that a character wears.
    static RowCondition BuildEquiped(uint64_t teamId);

protected:
    void doSync(ISynchronizer& s) override;

private:
    template <class Item>
    static auto values(Item& item);
    template <class Item>
    static auto options(Item& item);

    CachedData<ItemType, ItemData> data_;
    int32_t _cachedChrLevel = -1; // -1 for none
    float _cachedRating = 0;
};

} // namespace game
