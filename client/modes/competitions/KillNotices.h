#pragma once

#include <cstdint>
#include <optional>

#include "client/widgets/popups/PooledNoticeManager.h"
#include "client/widgets/popups/PopUpBase.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

// Shows who somebody of the battle is: by his unit or, once that has left, by the character's card, which may
// come later. Both labels and images may be none; 0 is nobody.
void showFighter(uint64_t uid, Label* name, Image* portrait);

// Who has killed whom.
class ShowDownSingleKillPopUp : public PopUpBase {
public:
    Ref<SceneObject> storm; // in place of the killer
    Ref<Label> killer, target;
    Ref<Image> killerIcon, targetIcon;

    void Set(uint64_t killerUid, uint64_t targetUid); // 0: the storm has
    COMPONENT
};

// One line for each, the last below all others. They go by themselves.
class KillNotices : public Component {
public:
    float duration = 4; // seconds

    void Show(uint64_t killerUid, uint64_t targetUid);
    COMPONENT

private:
    std::optional<PooledNoticeManager<ShowDownSingleKillPopUp>> notices_; // made with the first one
};

} // namespace game
