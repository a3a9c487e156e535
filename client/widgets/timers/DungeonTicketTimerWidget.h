#pragma once

#include "client/ui/windows/WidgetBase.h"
#include "client/widgets/timers/MoreTime.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// For dungeons that are paid with time: how much the character has left today. The player can buy more.
class DungeonTicketTimerWidget : public WidgetBase {
public:
    bool secOnly = false;
    Ref<Label> tmp_labelTimer, tmp_remain_moreTimeItem;
    Ref<Button> Btn_BuyTicket;
    Ref<SceneObject> objMoreTime; // the part about buying; or none
    bool isExiting = false;       // the character leaves: the time stands still

    void Init(ContentType contentType);
    // Shows what is left of a stay that began at the first moment and lasts until the second one.
    void UpdateElapsedSec(uint32_t startUsec, uint32_t endUsec);
    void UpdateMoreTimeItemCount() { MoreTime::showLeft(tmp_remain_moreTimeItem, contentType_); }
    void OnBuy() {
        MoreTime::offer(*this, contentType_, [this] { UpdateMoreTimeItemCount(); });
    }
    void DoSetRemainSec(float seconds);

    void onCreate() override;
    COMPONENT

private:
    ContentType contentType_ = ContentType::None;
};

} // namespace game
