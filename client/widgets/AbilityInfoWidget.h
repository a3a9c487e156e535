#pragma once

#include <memory>
#include <vector>

#include "client/ui/windows/WidgetBase.h"
#include "client/widgets/AbilityElementWidget.h"

namespace game {

class MonsterInfo;

// Some abilities of a unit. The template says which: a line for each, with its abilType.
class AbilityInfoWidget : public WidgetBase {
public:
    std::vector<Ref<AbilityElementWidget>> elems;

    void Set(const std::shared_ptr<MonsterInfo>& info); // of one that is in no battle
    void Set(const MonsterAbilityContext& context);
    void Clear(); // of nobody
    COMPONENT
};

} // namespace game
