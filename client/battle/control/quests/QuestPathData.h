#pragma once

#include <memory>

#include "client/battle/view/indicators/IPathData.h"

namespace game {

class Combatant;

// Where the player's character goes for his quest. While he goes nowhere, it is what the field tells him.
class QuestPathData final : public IPathData {
public:
    static void showTo(Combatant& hero);

    explicit QuestPathData(std::shared_ptr<const IPathData> ofField) : ofField_(std::move(ofField)) {}
    std::optional<Vector3> GetNextPosition(const Vector3& playerPos) const override;

private:
    const std::shared_ptr<const IPathData> ofField_; // or null
};

} // namespace game
