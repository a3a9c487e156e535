#pragma once

#include <string>

#include "client/widgets/popups/TimedPopUp.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

// Gives the player a moment before his hero leaves the field. The stick holds him back, too, as death does.
class WarpFieldPopUp : public TimedPopUp {
public:
    Ref<Slider> slider;
    Ref<Label> fieldName;
    Ref<Button> Btn_Cancel;

    // Asks before the hero leaves for a portal, with isLocalWarp for one that the character's own server
    // knows. While it is shown only a move for a warp takes its place.
    void Show(const std::string& fieldId, const std::string& portalId, bool isLocalWarp, bool immediately,
              bool useWarpPoint, const std::function<void()>& postloadCallback);
    void cancel(); // and who was on his way there gives up

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void forget();

    bool warping_ = false;
    bool isOnHisWay_ = false; // the hero has come to a portal, and does not only warp from where he is
};

} // namespace game
