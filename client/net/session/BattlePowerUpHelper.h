#pragma once

#include <memory>

namespace game {

class MonsterAbilityContext;

// Stands around a change of what makes the character strong. At its end the player sees what that did.
// Of those within another one only the outer one tells, once for all.
class BattlePowerUpHelper {
public:
    // A cosmetic change makes nobody stronger.
    explicit BattlePowerUpHelper(bool isCosmetic = false);
    ~BattlePowerUpHelper();
    BattlePowerUpHelper(const BattlePowerUpHelper&) = delete;
    BattlePowerUpHelper& operator=(const BattlePowerUpHelper&) = delete;

private:
    std::shared_ptr<MonsterAbilityContext> before_;
};

} // namespace game
