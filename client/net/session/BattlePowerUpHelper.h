#pragma once

#include <memory>

namespace game {

class MonsterAbilityContext;

// Shows the player how a change affects the strength of his character. Make one before the change: it
// compares when it is destroyed. If they are nested, only the outermost one shows the sum of all changes.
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
