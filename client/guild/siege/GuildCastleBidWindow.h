#pragma once

#include <cstdint>
#include <string>

#include "client/net/stores/DataStore.h"
#include "client/ui/windows/Parts.h"

namespace game {

// How much the player's guild bids for a castle. It gets the castle's id. What it has bid there already
// counts.
class GuildCastleBidWindow : public ModalWindow {
public:
    Ref<Label> own; // what the guild can pay
    Ref<OptionSlider> countSlider;
    Ref<Button> Btn_Confirm, Btn_Close;

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    std::shared_ptr<DataStore::Castle> castle() const;
    int32_t funds() const;
    int32_t least() const;
    void followFunds(); // others of the guild may spend them while he thinks
    void OnConfirm();
};

} // namespace game
