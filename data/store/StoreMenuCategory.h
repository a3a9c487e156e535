#pragma once

#include "core/generic/Enum.h"

namespace game {

// The menus under which the store, the shops of NPCs and the shops of events list what they sell.
GAME_ENUM(StoreMenuCategory, None, Package, Costume, CostumeEncore, Crystal, Gold, Summon, Material,
          Consumption, Mileage, Arena, Topaz, Guild, NpcShopBegin, NpcShop1 = 13, NpcShop2, NpcShop3,
          NpcShop4, NpcShop5, NpcShop6, NpcShop7, NpcShop8, NpcShop9, NpcRecipe_Jewelcrafting_1,
          NpcRecipe_Jewelcrafting_2, NpcRecipe_Blacksmithing_1, NpcRecipe_Blacksmithing_2,
          NpcRecipe_Leatherworking_1, NpcRecipe_Leatherworking_2, NpcRecipe_Tailoring_1,
          NpcRecipe_Tailoring_2, NpcRecipe_Alchemy_1, NpcRecipe_Alchemy_2, NpcRecipe_Alchemy_3,
          NpcRecipe_Alchemy_4, NpcRecipe_Asist_Essense_1, NpcRecipe_Asist_Essense_2, NpcRecipe_Asist_Cook_1,
          NpcRecipe_Asist_Cook_2, NpcRecipe_Asist_Cook_3, NpcRecipe_Asist_Cook_4, NpcRecipe_Asist_Cook_5,
          CollectorShop_costumeset_exchange_th, CollectorShop_costumeacc_exchange_th,
          CollectorShop_th_event_starbox, CollectorShop_th_event_1year, CollectorShop_ko_event_1year,
          CollectorShop_gl_event_halloween, CollectorShop_th_shop_event_halloween,
          CollectorShop_th_shop_event_dec, CollectorShop_th_shop_event_newyear,
          CollectorShop_th_shop_event_valentine, CollectorShop_th_shop_event_Songkran, guardpercentup_event,
          CollectorShop_th_shop_event_pandora, CollectorShop_gl_event_2022halloween,
          CollectorShop_ko_event_chuseok, CollectorShop_Laborday, CollectorShop_Ozoneday,
          CollectorShop_Breadday, CollectorShop_Halloween2023, CollectorShop_th_krathong_2023,
          CollectorShop_Xmas2023, CollectorShop_Bravery2024, CollectorShop_th_festival,
          CollectorShop_th_purpleday_2024, CollectorShop_gl_newsemester, CollectorShop_tw_dragonboat_2024,
          CollectorShop_tw_valentine_2024, CollectorShop_tw_fullmoon_2024, CollectorShop_ko_event_2024chuseok,
          CollectorShop_tw_halloween_2024, CollectorShop_tw_christmas_2024, CollectorShop_ko_event_2024xmas,
          CollectorShop_jp_event_2024xmas, CollectorShop_jp_fieldboss_zeus,
          CollectorShop_jp_fieldboss_olympus, CollectorShop_tw_event_npc, CollectorShop_whiteday_2025,
          CollectorShop_whiteday_2025_01, CollectorShop_eventnpc_1, CollectorShop_eventnpc_2,
          CollectorShop_eventnpc_3, CollectorShop_eventnpc_4, CollectorShop_eventnpc_5, NpcShop99 = 111,
          CrystalShop = 1000, GoldShop, Additive, CollectorShopBegin = 2000, CollectorShop_TH_VEXAM,
          CollectorShop_Snow_Flake, CollectorShop_HPY_2021, CollectorShop_Valentine, CollectorShop_Whiteday,
          CollectorShop_Songkran, CollectorShop_Event1, CollectorShop_Event2, CollectorShop_Event3,
          CollectorShop_Event4, CollectorShop_Event5, CollectorShop_2ndrequest, CollectorShopEnd = 2999,
          Sale = 4000, Event, Recommendation, DayPackage, WeekPackage, Cosmetic, Equipment, OptionStone, Pet,
          Vehicle, LegendSummon, PetWindowSummon, VehicleWindowSummon, Gift, BestValue, Free,
          NotShowButSale = 999998, UnAbleStore)

} // namespace game
