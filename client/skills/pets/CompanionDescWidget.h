#pragma once

#include <cstdint>
#include <string>

#include "client/inventory/icons/ItemGradeWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

class CompanionAbilityData;
class IRebuyable;
class TexturePath;

// What players read of a pet or vehicle. Every part may be absent.
class CompanionDescWidget : public WidgetBase {
public:
    Ref<Image> icon;
    Ref<ItemGradeWidget> grade;
    Ref<Label> tmp_name, tmp_status, tmp_desc, tmp_history, tmp_maxLevel;
    // What it does for its owner. All are hidden when that is nothing.
    Ref<SceneObject> statusTitle, statusLine, statusItems;
    Ref<SmartGrid> stats;
    COMPONENT

protected:
    void show(const TexturePath& picture, GradeType itsGrade, const std::string& name,
              const std::string& status);
    // By its ability row, null for none, and its curve in LevelTable.
    void SetStats(const CompanionAbilityData* abilities, std::string_view curve, const IRebuyable& companion);
};

} // namespace game
