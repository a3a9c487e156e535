#pragma once

#include <cstdint>

#include "client/ui/windows/Parts.h"

namespace game {

class AvatarWidget;

// Where another player is. It asks for that again and again while it is shown.
class PlayerLocationWidget : public WidgetBase {
public:
    Ref<AvatarWidget> avatar;
    Ref<Label> fieldName;        // with the channel, or "-"
    Ref<SceneObject> connecting; // he plays
    Ref<SceneObject> popUp;      // a tap anywhere shows or hides it
    Ref<Button> Btn_Close;
    float refreshInterval = 30; // seconds

    void Set(uint64_t teamId);
    void DoInvalidate() override;
    void onCreate() override;
    void onDisable() override { StopRefresh(); }
    COMPONENT

private:
    Routine RefreshLocation();
    void StopRefresh() { refreshing_.stop(); }
    void DoRefresh();

    uint64_t teamId_ = 0;
    bool connected_ = false;
    Text fieldId_;
    int32_t channel_ = -1;
    Running refreshing_;
};

} // namespace game
