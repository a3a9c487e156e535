#pragma once

#include <cstdint>
#include <optional>

#include "client/widgets/popups/PooledNoticeManager.h"
#include "client/widgets/popups/PopUpBase.h"

namespace game {

class AvatarWidget;

// Who has killed whom.
class ShowDownSingleKillPopUp : public PopUpBase {
public:
    Ref<SceneObject> storm; // in place of the killer
    Ref<AvatarWidget> killer, target;

    void Set(uint64_t killerUid, uint64_t targetUid); // killerUid is 0 for the storm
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
