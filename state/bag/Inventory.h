#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "sync/ISyncObject.h"

namespace game {

class CollectionData;
class CollectionMaterial;
class IBelongItem;
class ItemSchema;
class MaterialSchema;
enum class ItemSlotType : int32_t;
enum class ItemType : int32_t;

// A character's bag: what it owns outside its storage and the temporary bag. An item is in one of three
// lists, as it is worn, a costume or something else; a material type has one stack. The rows are shared with
// whoever gave them. TeamInfo knows how much room there is: the bag itself takes everything.
class Inventory : public ISyncObjectNullable {
public:
    using Items = std::vector<std::shared_ptr<ItemSchema>>;
    using Materials = std::vector<std::shared_ptr<MaterialSchema>>;

    static constexpr int32_t MaxMaterialStackNum =
        10000; // meant to be the most in a stack; nothing checks it

    uint64_t teamId = 0; // the character, also the owner of all that is added
    // What it wears, in the order in which it was put on. The character's MonsterInfo has the same list.
    std::shared_ptr<Items> equips = std::make_shared<Items>();
    Items items;                                        // neither worn nor costumes
    Items costumes;                                     // not worn
    Materials stackables;                               // such as potions
    Materials craftMaterials;                           // what isCraftMaterial
    std::function<void(uint64_t itemId)> OnUnEquipItem; // may be empty

    Inventory() = default;
    explicit Inventory(uint64_t teamId) : teamId(teamId) {}

    // --- Items ---

    std::shared_ptr<ItemSchema> findItem(uint64_t id) const; // null for none, like all that find something
    // Leaves an item alone whose type has no row, and gives false. One that was worn is so again.
    bool addItem(const std::shared_ptr<ItemSchema>& newItem);
    bool removeItem(uint64_t id);
    // Updates the item with that id, which stays in its list. False when there is none.
    bool setItem(const ItemSchema& item);
    // An item or a stack; of a stack only the number counts.
    bool add(const std::shared_ptr<IBelongItem>& belongItem);
    void remove(const IBelongItem& belongItem);

    // Of an item wherever it is.
    static void lockItem(ItemSchema& item, bool isLocked);
    static void hideCostume(ItemSchema& item, bool isHide);

    using ItemAction = std::function<void(const std::shared_ptr<ItemSchema>&)>;
    using ItemFilter = std::function<bool(const ItemSchema&)>;
    void foreachEquipItems(const ItemAction& action) const;
    void foreachAllItems(const ItemAction& action) const;
    Items FindAllItems(const ItemFilter& filterItem, bool includeEquips) const;
    // Drops items and stacks whose type has no row. For a bag that has just been read.
    void removeInvalidItems();

    // --- Wearing ---

    bool isEquiped(uint64_t itemId) const;
    std::shared_ptr<ItemSchema> getEquipItem(ItemSlotType slotType) const;
    // Puts on an item of this bag, or moves a worn one to another slot. Whoever calls takes off what is
    // there.
    void equip(const std::shared_ptr<ItemSchema>& item, ItemSlotType slotType);
    // What a request to wear items does on both sides: each takes the place of what is in its slot. That is
    // the one of its type, but for costumes whose requested slot only shows them. Ids that the bag lacks are
    // passed over, and there may be fewer slots.
    void equip(const List<uint64_t>& ids, const List<int32_t>& slots);
    // Takes off what is in the slot and gives it.
    std::shared_ptr<ItemSchema> unequip(ItemSlotType slotType);
    // The same for an item. Nothing happens when it is not worn.
    void takeOff(const std::shared_ptr<ItemSchema>& item);
    // Whether a character of that level would do better to wear it.
    bool isBetterThanEquipped(ItemSchema& item, int32_t chrLevel) const;
    // For developers: puts on a new, strong item. The slot None stands for that of its type.
    void addTestEquip(ItemType itemType, ItemSlotType slot);

    // --- Materials ---

    static bool isCraftMaterial(int32_t type);
    std::shared_ptr<MaterialSchema> findMaterial(int32_t type) const;
    int32_t countMaterial(int32_t type) const;
    int32_t countMaterial(const std::vector<int32_t>& types) const;
    int32_t countAllNumMaterials() const;
    // Even for 0 there must be a stack of the type.
    bool hasMaterial(int32_t type, int32_t amt) const;
    // Gives the stack, which has left the bag when it is empty. Throws when there are fewer.
    std::shared_ptr<MaterialSchema> removeMaterial(int32_t type, int32_t amt);
    // For what a server has taken already: when there are fewer, it logs that and takes them all.
    void takeMaterial(int32_t type, int32_t amt);
    // Adds to the stack of the type, or makes one: of the given stack itself or a new one. Gives that stack.
    std::shared_ptr<MaterialSchema> addMaterial(const std::shared_ptr<MaterialSchema>& mat);
    std::shared_ptr<MaterialSchema> addMaterial(int32_t type, int32_t num);
    // Sets how many there are. Below 1 there is no stack, and null is the answer.
    std::shared_ptr<MaterialSchema> setMaterial(int32_t type, int32_t num);

    void foreachAllMaterials(const std::function<void(const std::shared_ptr<MaterialSchema>&)>& action) const;
    Materials FindAllMaterials(const std::function<bool(const MaterialSchema&)>& filter) const;

    // --- What can be given for a collection ---

    int32_t countCollectionMaterialItem(const CollectionData& data, const CollectionMaterial& mat) const;
    bool hasCollectionMaterialItem(const CollectionData& data, const CollectionMaterial& mat,
                                   int32_t count) const {
        return countCollectionMaterialItem(data, mat) >= count;
    }

    // --- Room ---

    // The places that additions would take: those for everything but craft materials and costumes, and those
    // for craft materials. Of materials drawn by chance, each takes a place of the first kind.
    struct NeededPlaces {
        int32_t general = 0;
        int32_t craft = 0;
        bool operator==(const NeededPlaces&) const = default;
    };
    NeededPlaces calcNeedEmptyInventory(const List<std::shared_ptr<ItemSchema>>& addedItems,
                                        const List<std::shared_ptr<MaterialSchema>>& addedMaterials,
                                        bool checkProbMaterials) const;

    void sync(ISynchronizer& s) override;

private:
    const Items* worn() const { return equips.get(); }
    Items& unwornListOf(const ItemSchema& item);
    Materials& listOf(int32_t type) { return isCraftMaterial(type) ? craftMaterials : stackables; }
};

} // namespace game
