#pragma once

#include "core/generic/Enum.h"

namespace game {

// The editions of the game. Their names stand in file paths.
GAME_ENUM(BuildStage,
          WORKSHOP,         // internal development edition
          BREK,             // the maker's own test edition
          ASPEN,            // Thai region, main edition
          BIRCH,            // Korean region, main edition (all ages)
          BIRCHNEW,         // Korean region, 12+ edition
          BIRCH19,          // Korean region, adult edition
          BIRCHONESTORE,    // Korean region, 12+ edition for the ONE store
          BIRCHONESTORE19,  // Korean region, adult edition for the ONE store
          BIRCHGALAXYSTORE, // Korean region, edition for the Galaxy Store
          CEDAR,            // Philippine region edition
          CEDARPC,          // Philippine region desktop edition
          ELDER,            // Singapore region edition
          FIR,              // Malaysian region edition
          HOLLY,            // Taiwanese region, main edition
          JUNIPER,          // Indonesian region edition
          ASPENHUAWEI,      // Thai region, edition for the Huawei AppGallery
          HOLLYONESTORE,    // Taiwanese region, edition for the ONE store
          HOLLYGALAXYSTORE, // Taiwanese region, edition for the Galaxy Store
          HOLLYHUAWEI,      // Taiwanese region, edition for the Huawei AppGallery
          LARCH,            // Indian region edition
          MAPLE,            // Japanese region edition
          POPLAR            // Chinese mainland edition
)

} // namespace game
