#pragma once

#include <cstdint>

#include "client/guild/window/GuildPage.h"

namespace game {

// At the home of another guild: asks it for a union with the player's own one, or ends that.
class GuildUnionControls : public GuildPage {
public:
    Ref<TabMenu> Tab_unionReqest; // on while it is asked
    Ref<Button> Btn_unionDestroy;
    Ref<SceneObject> unionIcon; // they are allied

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void OnUnionRequest();
    void OnUnionDestroy();

    uint32_t unionRequestCooltimeEndTime_ = 0; // USec; until then clicks do nothing
};

} // namespace game
