#pragma once

#include <cstdint>
#include <vector>

#include "data/abilities/AttributeType.h"
#include "data/abilities/BaseAbilityClassType.h"
#include "data/abilities/BonusAbility.h"
#include "data/characters/MonsterRaceGroupType.h"
#include "data/characters/looks/ChrModelData.h"
#include "data/framework/CachedData.h"

namespace game {

// A race: a class of characters, or a kind of monster, pet or other being. A row of ChrTable.
class ChrData : public CSVTableData, public IData<RaceType> {
public:
    RaceType id;
    int32_t heroIdx = 0; // numbers the classes that players can be, from 1 on; 0 for all others
    BaseAbilityClassType classType = BaseAbilityClassType::None;
    // The races whose animation sequences, skills and model it has. None for its own.
    RaceType seqId;
    RaceType skillId;
    RaceType modelId;
    List<std::string> tags; // "DEV" hides a class from ordinary accounts
    MonsterRaceGroupType raceGroupType = MonsterRaceGroupType::None;
    float sight = 5;
    float helpRange = 0; // within which its allies come to help
    bool isPushable = true;
    float moveSpeed2 = 0; // 0 or less when it cannot move. The speeds of heroes come from their abilities
    int32_t attackSpeed = 0;
    float globalSkillDelay = 1; // seconds between two skills
    AttributeType attrType = AttributeType::None;
    std::vector<BonusAbility> bonusAbilities; // at most 3
    int32_t fixedMaxHp = 0;
    int32_t mainSkill = 1;

    RaceType GetId() const override { return id; }
    void SetId(RaceType value) override { id = std::move(value); }
    const RaceType& raceType() const { return id; }
    bool hero() const { return heroIdx > 0; }

    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;

    // Set numbers the heroes in the order in which it reads them. The next one will be the first.
    static void ClearHeroIdxSeed() { heroIdxSeed = 0; }

    // None for a race without sequences, whose seqId is the text "None".
    const RaceType& GetSeqId() const;
    const RaceType& GetSkillId() const { return skillId == RaceType::None ? id : skillId; }
    const RaceType& GetModelId() const { return modelId == RaceType::None ? id : modelId; }

    // ChrModelData::None for a race without one.
    const ChrModelData& model() const;
    // The assets with its animations and, when that is another one, with its body.
    void GetBaseModelPaths(ResourcePath& animationpath, ResourcePath& meshpath) const;

    // What its model says.
    const Text& facialAni() const { return model().facialAni; }
    const ResourcePath& defaultbody() const { return model().defaultbody; }
    const ResourcePath& animationres() const { return model().animationres; }
    const Text& deferredanimationbundle() const { return model().deferredanimationbundle; }
    const Text& deferredanimationfolder() const { return model().deferredanimationfolder; }
    bool partable() const { return model().partable; }
    const Maybe<DefaultMeshes>& defaultmeshes() const { return model().defaultmeshes; }
    const Maybe<EquipInfo>& defaultWeapon() const { return model().defaultWeapon; }
    float radius2() const { return model().radius2; }
    float shadowSize() const { return model().shadowSize; }
    const Text& centerBone() const { return model().centerBone; }
    float effectSize() const { return model().effectSize; }
    WeaponType2 weaponType2() const { return model().weaponType2; }
    bool needShield() const { return model().needShield; }
    const TexturePath& chricon() const { return model().chricon; }
    const TexturePath& chriconInGame() const { return model().chriconInGame; }
    const TexturePath& chriconFull() const { return model().chriconFull; }
    Tuple2 iconpivot() const { return model().iconpivot; }
    float hudHeight() const { return model().hudHeight; }
    const Text& promoEffAttachTo() const { return model().promoEffAttachTo; }
    const Maybe<Vec3>& topEffPos() const { return model().topEffPos; }
    const Maybe<Vec3>& scale() const { return model().scale; }
    const Maybe<Vec3>& movePivot() const { return model().movePivot; }
    const Maybe<Vec3>& bottomEffPos() const { return model().bottomEffPos; }

private:
    static inline int32_t heroIdxSeed = 0;

    CachedData<RaceType, ChrModelData> model_;
};

} // namespace game
