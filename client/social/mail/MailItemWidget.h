#pragma once

#include <functional>
#include <memory>

#include "client/ui/windows/Parts.h"
#include "engine/ui/RectMask.h"

namespace game {

class MailSchema;
class RewardInfo;

// A mail in the mailbox, with what it gives.
class MailItemWidget : public WidgetBase {
public:
    Ref<SceneObject> senderSystem, senderGm; // one of them is shown
    Ref<SceneObject> newMark;
    Ref<Label> tmp_labelTitle, tmp_labelMsg, tmp_labelRemainTime;
    Ref<Button> Btn_Receive, Btn_Delete; // one of them is shown
    Ref<GridLayout> rewardDetailGrid;    // what it gives
    Ref<RectMask> rewardGridMask;        // hides what is beyond the first ones
    Ref<ScrollView> showItemScroll;      // moves them, when all are shown and there are too many
    Ref<Label> showMore;                 // "x2": how many are hidden. A tap shows them
    Ref<Button> showLess;
    int32_t maxRewardCountOnDefault = 3;

    std::shared_ptr<MailSchema> mail;
    std::shared_ptr<RewardInfo> reward; // or null
    std::function<void(const MailItemWidget&row)> onReceive, onDelete;

    // Shows a mail. It bears the mark of a new one when it came after `readTime`, in USec.
    void Set(std::shared_ptr<MailSchema> newMail, uint32_t readTime);
    // Whether the mail gives something, also when this client cannot read what.
    static bool hasReward(MailSchema& mail);
    void DoShowMore(bool expand);

    void onCreate() override;
    COMPONENT

private:
    int32_t SetRewardGrid(); // gives how many there are
    void rest();
    bool CheckScroll();

    Vector2 viewportOriginSize_;
};

} // namespace game
