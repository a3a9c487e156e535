#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "battle/abilities/MonsterFinalAbility.h"
#include "core/containers/Maybe.h"
#include "core/generic/ArrayByEnum.h"
#include "data/abilities/AttributeType.h"
#include "data/abilities/BaseAbilityValues.h"

namespace game {

class ChrData;
class IMutableBuffDebuff;
class ItemSchema;
class MonsterInfo;
class MonsterState;
class SkillBuffUnit;

// The abilities of one unit, worked out from its description and from the buffs that states and operations
// lay on it meanwhile. Each unit has one; windows take theirs from MonsterAbilityContextFactory.
//
// A change works out only the abilities that it touches, with the very values that recalcAbilities gives.
class MonsterAbilityContext : public std::enable_shared_from_this<MonsterAbilityContext> {
public:
    MonsterAbilityContext() = default;
    // Without a description: for formulas alone, with abilities that setAbility gives.
    explicit MonsterAbilityContext(int32_t level) : level_(level) {}

    // --- What the unit can do ---

    // With the limit that some abilities have; 0 for None.
    float getAbility(MonsterAbilityType type) const;
    // What the buffs of an ability add: as they are, and as a part of its base.
    void getAbility(MonsterAbilityType type, float& point, float& rate) const;
    // As players see it.
    float getAbilityDisp(MonsterAbilityType type) const;
    // And what it would be without its limit.
    float GetAbilityWithOriginValue(MonsterAbilityType type, float& originValue) const;
    // Before equipment and buffs.
    float getInitialAbility(MonsterAbilityType type) const;

    // The attack with an attribute; 0 for those that cannot attack.
    float getAttackPower(AttributeType attr) const;
    float getInitialAttackPower(AttributeType attr) const;
    float getAdaptedAttackPower() const; // the better one of physical and magical attack
    float getMaxHp() const;              // never 0
    int32_t getMaxMp() const;
    float getTenacitySum() const;
    int32_t getLevel() const;
    const ChrData* data() const; // the row of its race, or null
    int32_t getBattlePower() const;

    // --- What they come from ---

    // Begins anew with a description, without any mutable buff. Items that the tables lack leave it.
    void Init(std::shared_ptr<MonsterInfo> info);
    // Reads the description once more. Mutable buffs stay.
    void applyAndCalcAll();

    // Does not work out the values.
    bool addStaticBuffDebuff(MonsterAbilityType type, float val, Amount::Type valType);

    // Each source is taken back by itself, once for each time that it was added, and all values follow. One
    // that is unknown is logged as `debugStr` and left.
    void addMutableBuffDebuff(const IMutableBuffDebuff& buf);
    void addMutableBuffDebuff(std::span<const std::shared_ptr<MonsterState>> states);
    void removeMutableBuffDebuff(std::string_view debugStr, int32_t skillType, const IMutableBuffDebuff& buf);
    void removeMutableBuffDebuffs(std::string_view debugStr, int32_t skillType,
                                  std::span<const std::shared_ptr<MonsterState>> states);
    bool hasMutableBuffDebuff(const IMutableBuffDebuff& buf) const;

    void recalcAbilities();
    void calcAllAbilities() { recalcAbilities(); }

    // Sets what the ability is without mutable buffs, until it is worked out from the description again.
    void setAbility(MonsterAbilityType type, float value);

    // Back to MonsterAbilityContextFactory, if it is from there. A context that waits there keeps nothing.
    void Dispose();
    bool IsDisposed() const { return disposed_; }
    void SetDisposed(bool disposed);

private:
    struct Ability : MonsterFinalAbility {
        float limit = std::numeric_limits<float>::infinity();

        float limited(float amount) const { return std::min(amount, limit); }
    };
    // A buff that is at work, with that many of the changes.
    struct Buff {
        const IMutableBuffDebuff* source;
        int32_t changes;
    };
    struct Change {
        MonsterAbilityType ability;
        Amount amount;
    };

    void applyRaceBonusAbilities();
    void applyEquipItems();
    void applyItemBuffOp(const ItemSchema& item);
    void applyItemOptions(const ItemSchema& item);
    void applyItemSetBuff();
    void applyStatic(const List<SkillBuffUnit>& units);

    void apply(const IMutableBuffDebuff& buf);
    void takeBack(std::vector<Buff>::iterator buff);
    void calcAbility(MonsterAbilityType type);
    void calcBuffs(MonsterAbilityType type);
    void follow(std::span<const Change> changed);

    std::shared_ptr<MonsterInfo> info_;
    int32_t level_ = 0; // without a description
    bool disposed_ = false;
    BaseAbilityValues baseAbilities_;      // by class, level and race
    BaseAbilityValues baseAbilitiesFinal_; // with equipment and buffs
    ArrayByEnum<MonsterAbilityType, Ability> abilities_;
    // The mutable buffs in the order in which they came, and what they change in the same order.
    std::vector<Buff> buffs_;
    std::vector<Change> changes_;
    std::vector<Change> removed_; // kept for its memory
};

} // namespace game
