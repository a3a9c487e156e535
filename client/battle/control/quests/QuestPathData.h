#pragma once

#include <memory>

#include "client/battle/view/indicators/IPathData.h"

namespace game {

class Combatant;

// Leads to the place where the player's character works on his quest. While there is none, it leads where the
// field wants him to go.
class QuestPathData final : public IPathData {
public:
    static void showTo(Combatant& hero);

    explicit QuestPathData(std::shared_ptr<const IPathData> ofField) : ofField_(std::move(ofField)) {}
    std::optional<Vector3> GetNextPosition(const Vector3& playerPos) const override;

private:
    const std::shared_ptr<const IPathData> ofField_; // or null
};

} // namespace game
