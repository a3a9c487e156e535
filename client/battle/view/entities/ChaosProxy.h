#pragma once

#include "battle/entities/Chaos.h"
#include "client/battle/view/entities/EntityView.h"

namespace game {

// The gate to a chaos dungeon.
class ChaosProxy : public ViewOfEntity<Chaos> {
public:
    static const ResourcePath resrcPath, hudPath;
    static Event<uint64_t> tapped; // the gate

    static ChaosProxy* create(Chaos& chaos, WorldProxy& worldProxy);

    std::string getName() const override { return "CHAOS"; }
    void onClick() override;
};

} // namespace game
