/*
 * Holds the common view of battles as a data asset: its members start with the values below, and
 * authored data can replace them.
 */
#pragma once

#include "client/app/helpers/DataAssetBase.h"
#include "client/battle/presentation/camera/ViewConfig.h"

namespace game {

// How battles are seen where their stage says nothing else.
struct BattleCameraData : DataAssetBase<BattleCameraData> {
    // Members that are not named here keep the defaults of ViewConfig.
    ViewConfig defaultViewConfig{.targetheight = 1.1f,
                                 .heightZoomed = 2.66f,
                                 .height = 30.57f,
                                 .angleBefore = 90,
                                 .distZoomed = 10,
                                 .dist2 = 35,
                                 .interpolationSpeed = 3};

    void authored(Authored& fields);
};

} // namespace game
