#pragma once

#include "client/ui/windows/WidgetBase.h"
#include "data/items/ItemType.h"
#include "data/quests/ContentType.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

class ContentsUnlockData;

// For dungeons that are paid with time: how much the character has left today. The player can buy more.
class DungeonTicketTimerWidget : public WidgetBase {
public:
    bool secOnly = false;
    Ref<Label> tmp_labelTimer, tmp_remain_moreTimeItem;
    Ref<Button> Btn_BuyTicket;
    Ref<SceneObject> objMoreTime; // the part about buying; or none
    bool isExiting = false;       // the character leaves: the time stands still

    void Init(ContentType contentType);
    // For a stay that began at the first moment and lasts until the second one.
    void UpdateElapsedSec(uint32_t startUsec, uint32_t endUsec);
    void UpdateMoreTimeItemCount();
    void OnBuy();
    bool CheckMoreTimeItem(ItemType& item, int32_t& price) const; // the character has what more time costs
    void DoSetRemainSec(float seconds);

    void onCreate() override;
    COMPONENT

private:
    const ContentsUnlockData* row() const; // null for none
    int32_t recharged() const;
    void buy();
    static void offerStore(ItemType item, const std::string& name);

    ContentType contentType_ = ContentType::None;
};

} // namespace game
