/*
 * Draws one row of the channel list: name, crowding, a highlight on the current channel, and a
 * button that works only for another channel with room. Set stores the numbers and asks for a
 * redraw, DoInvalidate derives the looks from them, and a click passes the channel number to the
 * callback from Set.
 */
#include "client/widgets/channels/ChannelItem.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/toasts/Toast.h"
#include "client/widgets/channels/ChannelWidget.h"
#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ChannelItem, WidgetBase, m_name, m_state, m_highlight, m_clickButton)

std::string ChannelItem::ChannelText::of(int32_t userCount, int32_t maxUser) {
    // Each state covers a third, rounded down. With a maximum of 100 the step is 33: up to 33 is
    // Good, up to 66 Normal, up to 99 Bad, and 100 falls through to the empty text.
    const int32_t step = maxUser / 3;
    for (const State state : {State::Good, State::Normal, State::Bad}) {
        if (userCount > step * (static_cast<int32_t>(state) + 1)) continue;
        return format("<color=#{0}>{1}</color>",
                      LocalStringMgr::getString("channel_state_color", toText(state)),
                      LocalStringMgr::getString("channel_state_text", toText(state)));
    }
    return "";
}

void ChannelItem::onCreate() {
    GUIHelper::AddButtonHandler(m_clickButton, [this] { OnClickItem(); });
}

void ChannelItem::Set(int32_t maxUser, int32_t channelNumber, int32_t channelUserCount,
                      std::function<void(int32_t)> onClickItem) {
    m_maxUser = maxUser;
    m_channelNumber = channelNumber;
    m_channelUserCount = channelUserCount;
    m_onClickItem = std::move(onClickItem);
    InvalidateNow();
}

void ChannelItem::DoInvalidate() {
    GUIHelper::setFormat(m_name, ChannelWidget::GetChannelNumber(m_channelNumber));
    m_state->setText(ChannelText::of(m_channelUserCount, m_maxUser));
    const bool isHere = m_channelNumber == CurrentChannelNumber;
    m_highlight->setActive(isHere);
    // The current channel is tested first, so it gets the null key even when it is full.
    GUIHelper::SetInteractable(m_clickButton, !isHere && !FilterPolicy(),
                               isHere ? ToastKey::Null : Toast::Key("channel.not_enough_space"));
}

void ChannelItem::OnClickItem() {
    if (!FilterPolicy() && m_onClickItem) m_onClickItem(m_channelNumber);
}

} // namespace game
