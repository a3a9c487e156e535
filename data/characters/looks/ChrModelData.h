#pragma once

#include "core/assets/AssetPath.h"
#include "core/effects/DefaultMeshes.h"
#include "core/values/RaceType.h"
#include "core/values/Tuple2.h"
#include "core/values/Vec3.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/IData.h"
#include "data/items/ArmorType.h"
#include "data/items/HeroType.h"
#include "data/items/WeaponType2.h"
#include "data/items/models/EquipInfo.h"

namespace game {

// How a race looks: a row of ChrModelTable.
class ChrModelData : public CSVTableData, public IData<RaceType> {
public:
    // Stands for the row of a race that has none.
    static const ChrModelData None;

    RaceType id;
    Text facialAni; // the group of its facial animations
    ResourcePath defaultbody;
    ResourcePath animationres; // none when the body carries the animations
    Text deferredanimationbundle;
    Text deferredanimationfolder;
    bool partable = false; // built from parts
    Maybe<DefaultMeshes> defaultmeshes;
    Maybe<EquipInfo> defaultWeapon;
    float radius2 = 0.5f; // of the body
    float shadowSize = 1.8f;
    Text centerBone = "Bip01";
    float effectSize = 1;
    WeaponType2 weaponType2 = WeaponType2::None;
    ArmorType armorType = ArmorType::None;
    HeroType heroType = HeroType::None;
    bool needShield = false;
    TexturePath chricon;
    TexturePath chriconInGame;
    TexturePath chriconFull;
    Tuple2 iconpivot;
    float hudHeight = 1.5f;
    Text promoEffAttachTo; // a bone
    Maybe<Vec3> topEffPos;
    Maybe<Vec3> scale;
    Maybe<Vec3> movePivot; // from the moving point to the model
    Maybe<Vec3> bottomEffPos;

    RaceType GetId() const override { return id; }
    void SetId(RaceType value) override { id = std::move(value); }

    // Characters have a kind of armour and of body.
    bool isHero() const { return armorType != ArmorType::None && heroType != HeroType::None; }

    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

} // namespace game
