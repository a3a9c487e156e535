#pragma once

#include "battle/params/BattleParam.h"

namespace game {

// An open field.
class FieldBattleParam : public BattleParam {
public:
    // Whether the field has channels. Where players fight each other all meet in one.
    bool UseChannel() const override;
    bool IsField() const override { return true; }

protected:
    void doSync(ISynchronizer&) override {}
};

class TestBattleParam : public BattleParam {
protected:
    void doSync(ISynchronizer&) override {}
};

} // namespace game
