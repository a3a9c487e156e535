#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace game {

class ItemAbilityWidget;
class ItemDestroyedSchema;
class ItemIconWidget;
class Label;
class PetDestroyedSchema;
class VehicleDestroyedSchema;
namespace NetMsg {
class BringBackList;
class BringBackListKey;
} // namespace NetMsg

// Something that an event gives back: one of the three.
class BringBackElem {
public:
    std::shared_ptr<NetMsg::BringBackListKey> listKey; // of the page that it stands on
    std::shared_ptr<ItemDestroyedSchema> item;
    std::shared_ptr<PetDestroyedSchema> pet;
    std::shared_ptr<VehicleDestroyedSchema> vehicle;

    static std::vector<BringBackElem> allOf(const NetMsg::BringBackList& list);

    uint64_t GetUid() const; // 0 for none
    // Shows it. The last two may be absent: when it was destroyed, and what it does for the character.
    void Set(ItemIconWidget& icon, Label* label, Label* destroyedTime, ItemAbilityWidget* itemAbility) const;
};

} // namespace game
