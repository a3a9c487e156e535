#pragma once

#include "client/collections/parts/StatFilterWidget.h"

namespace game {

// Filters stones by what they give. Without a choice all of them are listed.
class BrekStoneListFilterWidget : public StatFilterWidget {
public:
    COMPONENT

protected:
    const std::vector<MonsterAbilityType>& abilities() const override;
    bool isSaved(MonsterAbilityType type) const override;
    void save(MonsterAbilityType type, bool selected) override;
};

} // namespace game
