#pragma once

#include <functional>
#include <string>

#include "client/ui/windows/WidgetBase.h"
#include "core/generic/Enum.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// A channel of the field, in the list of ChannelWidget.
class ChannelItem : public WidgetBase {
public:
    // How crowded it is.
    struct ChannelText {
        GAME_NESTED_ENUM(State, Good, Normal, Bad, COUNT)
        // The number of players in its colour. Empty for a full channel, unless the maximum is a multiple of
        // 3.
        static std::string of(int32_t userCount, int32_t maxUser);
    };

    inline static int32_t CurrentChannelNumber = -1; // where the character is

    Ref<Label> m_name, m_state;
    Ref<SceneObject> m_highlight; // on the one where he is
    Ref<Button> m_clickButton;

    // The callback hears of a click on one that has room.
    void Set(int32_t maxUser, int32_t channelNumber, int32_t channelUserCount,
             std::function<void(int32_t channelNumber)> onClickItem);
    bool FilterPolicy() const { return m_channelUserCount >= m_maxUser; } // it is full

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void OnClickItem();

    std::function<void(int32_t)> m_onClickItem;
    int32_t m_maxUser = 0, m_channelNumber = -1, m_channelUserCount = 0;
};

} // namespace game
