#pragma once

#include "core/values/Amount.h"

namespace game {

class Monster;
class SkillData;
class SkillOperation;

class ISkillModifier {
public:
    virtual ~ISkillModifier() = default;
    // The row must be the unit's own copy.
    virtual void applySkill(SkillData& row) const = 0;
};

// Adjusts the skills of one unit by a strength, which is that of the moment at which the modifier is made.
class SkillModifier : public ISkillModifier {
public:
    const Amount ability;

    // Leaves all skills as they are: the kinds below adjust some.
    explicit SkillModifier(const Monster& self) : SkillModifier(self, Amount::Rate(1)) {}

    const Amount& getAbility() const { return ability; }
    // Whether it has nothing to adjust.
    virtual bool isNotAvail() const { return true; }
    void applySkill(SkillData& row) const override;

protected:
    SkillModifier(const Monster& self, const Amount& ability) : ability(ability), self_(self) {}
    const Monster& self() const { return self_; }
    // What the damage of an operation is multiplied with: the attack of the unit's owner, by the strength.
    virtual float damageFactor(const SkillOperation& operation) const;

private:
    const Monster& self_;
};

// Adjusts the skills of players' characters.
class HeroSkillModify : public SkillModifier {
public:
    explicit HeroSkillModify(const Monster& self);
    bool isNotAvail() const override;

protected:
    float damageFactor(const SkillOperation& operation) const override;
};

// Lets a pet strike with the attack of its owner, as far as its level allows.
class PetSkillModify : public SkillModifier {
public:
    explicit PetSkillModify(const Monster& self);
    bool isNotAvail() const override;
};

} // namespace game
