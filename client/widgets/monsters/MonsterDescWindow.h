#pragma once

#include "client/ui/windows/SidePanel.h"
#include "engine/ui/Label.h"

namespace game {

class MonsterInfo;
class RaceType;

// Name and description of a monster, beside the pointer: see SidePanel.
//
//     if (MonsterDescWindow* const panel = MonsterDescWindow::Show()) panel->Set(race);
class MonsterDescWindow : public Component {
public:
    inline static Ref<MonsterDescWindow> instance;

    Ref<Label> tmp_name, tmp_desc;

    static MonsterDescWindow* Show() { return SidePanel::show(instance, "Ui/MonsterDescWindow"); }
    static void Hide();

    void Set(const RaceType& type);
    void Set(const MonsterInfo& monster);
    COMPONENT
};

} // namespace game
