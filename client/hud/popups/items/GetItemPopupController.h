#pragma once

#include <vector>

#include "client/battle/presentation/pools/Pooled.h"
#include "client/hud/popups/items/GetItemPopUp.h"
#include "engine/ui/Rect.h"

namespace game {

// The things that the character has just got. Each new one pushes the others up a ladder, from whose top they
// fade.
class GetItemPopupController : public Component {
public:
    std::vector<Ref<Rect>> savePos; // the ladder from below, at least two steps

    // Adds the item at the foot of the ladder. waiting: how many more are about to come.
    void AddItem(const std::shared_ptr<IGetItemInfo>& item, int32_t waiting);
    static float paceOf(int32_t waiting); // seconds from one to the next
    bool isShown() const { return !itemPopupDataList_.empty(); }

    void onFrame() override;
    COMPONENT

private:
    struct GetItemPopupData {
        PooledPart<GetItemPopUp> getItemPopup;
        std::size_t index = 0; // its step
        float left;            // seconds until it fades
        float fading = 0;      // seconds until it has faded, 0 before
    };
    void UpMovePopup(float duration);
    static void AlphaStart(GetItemPopupData& data);

    std::vector<GetItemPopupData> itemPopupDataList_; // the oldest first
};

} // namespace game
