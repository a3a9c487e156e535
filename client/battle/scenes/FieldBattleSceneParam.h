#pragma once

#include "client/battle/scenes/BattleSceneParam.h"

namespace game {

// The open field.
class FieldBattleSceneParam : public BattleSceneParam {
public:
    bool pkMode = false; // players may fight each other

    // Lets the server bring the character back to its field. The callback comes once that is loaded.
    static void GoBackToField(std::function<void()> postload = {});

    BattleType battleType() const override { return BattleType::Field; }
    void onMonsterDie(Monster& monster, uint64_t killerId) override;
    void onMonsterRevive(Monster& monster) override;
    void save(FieldData& data) const override;
    COMPONENT

private:
    Routine showDiePopUp_Field(float delay);
};

} // namespace game
