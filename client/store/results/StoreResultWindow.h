#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "client/store/results/StoreRecombineWidget.h"

namespace game {

class RewardInfo;

// Shows what a purchase or a draw has given. The character has it by then, unless it came by mail.
class StoreResultWindow : public ModalWindow {
public:
    Ref<SmartGrid> grid;
    Ref<SceneObject> mailSentToMe,
        mailSendToOthers;                     // that it lies in the player's own mailbox, or in another
    Ref<StoreRecombineWidget> recombinePanel; // may be absent
    Ref<Button> Btn_Close;

    // Whose mailbox has it: 0 for none. `closed` may be empty.
    static StoreResultWindow* showResultEff(std::shared_ptr<RewardInfo> reward, uint64_t mailSentTarget,
                                            std::function<void()> closed);
    void SetRecombine(ProviderSlot<StoreRecombineWidget::IRecombineWidget> widget);

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT
};

} // namespace game
