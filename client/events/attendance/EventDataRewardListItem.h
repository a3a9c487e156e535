#pragma once

#include <functional>
#include <vector>

#include "client/ui/windows/Parts.h"

namespace game {

class EventDataInfo;
class EventRewardItemUnit;
class ItemIconWidget;
class MailRewardItem;

GAME_ENUM(EventDataRewardState, Received, CanReceive, NotAvail)

// A day of an event, with what it brings.
class EventDataRewardListItem : public WidgetBase {
public:
    static constexpr Color NORMAL_COLOR{153 / 255.f, 204 / 255.f, 204 / 255.f, 199 / 255.f};
    static constexpr Color SPECIAL_COLOR{204 / 255.f, 153 / 255.f, 0, 199 / 255.f};

    struct Data {
        int32_t day = 0; // from 1
        bool isToday = false;
        EventDataRewardState state = EventDataRewardState::NotAvail;
        std::shared_ptr<EventRewardItemUnit> reward;
    };

    Ref<ItemIconWidget> icon;
    Ref<Label> tmp_day, tmpItemName; // the name stands where the button comes
    Ref<Button> Btn_Reward;
    Ref<SceneObject> selected, disabled;           // it is today; it was taken
    Ref<SceneObject> fxReceive;                    // it can be taken
    std::vector<Ref<Graphic>> imgSpecialChangeBgs; // their colour tells the great days of a month

    void initListItem(const Data& data, std::function<void(int32_t day)> callback);
    // Shows a day of a month, some days of which are great ones.
    void initListItemByTable(const Data& data, std::function<void(int32_t day)> callback,
                             const EventDataInfo& event);

    static std::string nameOf(const MailRewardItem& thing);

    COMPONENT
};

} // namespace game
