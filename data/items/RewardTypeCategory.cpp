/*
 * Sorts the many kinds of items into the fewer groups shown to players, by a plain switch without
 * any state. Several kinds may share a group, and a result is never None or MaxCount.
 */
#include "data/items/RewardTypeCategory.h"

#include "data/items/ItemKindType.h"

namespace game {

RewardTypeCategory GetWorldBossRewardKind(ItemKindType kind) {
    using Kind = ItemKindType;
    using Category = RewardTypeCategory;
    switch (kind) {
        case Kind::Equip:
            return Category::Equip;
        case Kind::Accessory:
            return Category::Accessory;
        case Kind::HPPotion:
        case Kind::MPPotion:
        case Kind::UseItem:
        case Kind::FatiguePotion:
            return Category::Potion;
        // Pets and vehicles have the group Summon to themselves and do not reach the default.
        case Kind::SummonPet:
        case Kind::SummonVehicle:
            return Category::Summon;
        case Kind::Material:
        case Kind::Blueprint:
            return Category::Material;
        case Kind::Treasure:
            return Category::Treasure;
        case Kind::Box:
        case Kind::SendMailBox:
            return Category::Box;
        case Kind::OptionStone:
            return Category::OptionStone;
        case Kind::StrengthenStone:
            return Category::StrengthenStone;
        case Kind::RuneStone:
            return Category::RuneStone;
        case Kind::BrekStone:
            return Category::BrekStone;
        case Kind::Consumption:
        case Kind::Praysuccess:
        case Kind::MoreTimeDeongeon:
            return Category::Consumption;
        case Kind::RecoverDurable:
        case Kind::GaurdDurable:
            return Category::Durable;
        case Kind::TicketStore:
        case Kind::TicketChaosDungeon:
            return Category::Ticket;
        // A kind without a case of its own lands in Etc. That includes one newly added to
        // ItemKindType, and because of this default compilers usually give no warning about it, so
        // decide on its group here.
        default:
            return Category::Etc;
    }
}

} // namespace game
