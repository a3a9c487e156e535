#pragma once

#include <memory>

#include "client/ui/windows/SidePanel.h"
#include "engine/ui/Label.h"

namespace game {

class MonsterInfo;
class SkillData;

// What a skill does, beside the pointer: see SidePanel. The icon that was held hides it.
class SkillDescWindow : public Component {
public:
    inline static Ref<SkillDescWindow> instance;

    Ref<Label> tmp_name, tmp_desc;

    static SkillDescWindow* Show() { return SidePanel::show(instance, "Ui/SkillDescWindow"); }
    static void Hide();

    void Set(const std::shared_ptr<MonsterInfo>& monsterInfo, const SkillData& data);
    COMPONENT
};

} // namespace game
