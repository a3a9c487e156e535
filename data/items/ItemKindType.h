#pragma once

#include "core/generic/Enum.h"

namespace game {

// What an item is for. Tables of its kinds and the rules of use go by it.
GAME_ENUM(ItemKindType, None, Equip, Accessory, Rune, Costume, ExpPotion, BrekStone, Material, Treasure, Box,
          Reel, OptionStone, StrengthenStone, RuneStone, HPPotion, MPPotion, Quest, GuildRaidStone,
          Consumption, RecoverDurable, GaurdDurable, Praysuccess, Blueprint, SummonPet, StrengthenPet, ExpPet,
          PresentPet, PromoteStonePet, GuildGive, Rename, UseItem, TempObject, TicketStore,
          TicketChaosDungeon, SummonVehicle, MoreTimeDeongeon, FatiguePotion, WeddingRing, SlotExpand,
          ReidentifyStone, IdentifyStone, CombineScroll, BrekStoneStatKeeper, CrestJewel, RegradeStone,
          SendMailBox, MaxCount)

} // namespace game
