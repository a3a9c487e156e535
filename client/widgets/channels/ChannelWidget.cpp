/*
 * Shows the number of the current channel and opens a list from which the player can change to
 * another. Opening sends a request; its answer fills m_channelInfos and shows the panel, where
 * Invalidate turns the entries into rows of ChannelItem. A click there sends a second request,
 * whose answer closes the list and gives the new number to IMainUI. setChannelNumber takes in a
 * new number and shares it with the rows through ChannelItem::CurrentChannelNumber.
 */
#include "client/widgets/channels/ChannelWidget.h"

#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/widgets/channels/ChannelItem.h"
#include "core/text/Format.h"
#include "data/field/FieldData.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"
#include "messages/travel/FieldChannels.h"

namespace game {

using namespace NetMsg;

AUTHORED(ChannelWidget, Component, channelChange, channelOpen, channelClose, channelNumber,
         rows<ChannelItem>(smartGrid))

std::string ChannelWidget::GetChannelText(int32_t num) {
    return format("CH.{0}", GetChannelNumber(num));
}

void ChannelWidget::onCreate() {
    GUIHelper::AddButtonHandler(channelOpen, [this] { OnOpenChannelChange(); });
    GUIHelper::AddButtonHandler(channelClose, [this] { OnCloseChannelChange(); });
    InnerPanel::on(*channelChange, [this] { OnCloseChannelChange(); });
    channelChange->setActive(false);
}
void ChannelWidget::onStart() {
    // Its width is what OpenTween grows to and CloseTween starts from.
    m_initSize = Rect::of(*object()).size();
}

void ChannelWidget::setChannelNumber(int32_t number) {
    m_currentChannelNumber = ChannelItem::CurrentChannelNumber = number;
    channelNumber->object()->setActive(number != -1);
    channelNumber->setText(GetChannelText(number));
    // Show(false) turns the open button on, so the line after it must come last: with -1, no
    // channel, the button has to end up off.
    if (IsOpened()) Show(false);
    EnableChannelOpenButton(number != -1);
}

// --- The list ---

void ChannelWidget::Show(bool on) {
    channelChange->setActive(on);
    EnableChannelOpenButton(!on);
    if (on) Invalidate();
}
void ChannelWidget::EnableChannelOpenButton(bool on) {
    channelOpen->interactable = on;
}
void ChannelWidget::ClearChannelInfo() {
    m_channelInfos = {};
    m_maxChannelNumber = -1;
}

void ChannelWidget::Invalidate() {
    const FieldData* const field = CurrentBattle::getFieldData();
    // Without a list or a field the rows stay as they are.
    if (m_channelInfos.absent() || !field) return;
    const auto show = [this, maxUser = field->maxUserPerInstance()](const ChannelInfo& info,
                                                                    ChannelItem& item) {
        item.Set(maxUser, info.Number, info.UserCount,
                 [this](int32_t number) { OnClickChannelItem(number); });
    };
    smartGrid->SetData<ChannelItem>(m_channelInfos.get(), show);
    smartGrid->setPos(0);
}

ChannelWidget::ChannelInfos ChannelWidget::ConvertChannelUserCountsToChannelInfos(
    const List<int32_t>& counts) {
    ChannelInfos infos;
    // The place in the list is the channel number: counts of 5, 0 and 12 become channels 0, 1 and
    // 2.
    for (const int32_t count : counts) infos.push_back({static_cast<int32_t>(infos.size()), count});
    return infos;
}

void ChannelWidget::OnOpenChannelChange() {
    // Old counts go first, so a refresh before the answer cannot draw them.
    ClearChannelInfo();
    FieldChannelInfo request;
    request.fieldId = CurrentBattle::getFieldId();
    request.currentChannelNumber = m_currentChannelNumber;
    // Remembers field and channel as they were when asked; if he moves from channel 2 to 3 before
    // the answer, that answer is dropped.
    const auto isThere = [self = Ref(this), place = request.fieldId, channel = m_currentChannelNumber] {
        return self && CurrentBattle::getFieldId() == place.get() && self->m_currentChannelNumber == channel;
    };
    const auto answered = [self = Ref(this), isThere](const FieldChannelInfo::Result& result) {
        if (!isThere()) return; // he has gone on, and would choose among the channels of another field
        self->m_maxChannelNumber = result.maxChannelNumber;
        self->m_channelInfos = ConvertChannelUserCountsToChannelInfos(result.channelUserCounts);
        self->Show(true);
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<FieldChannelInfo>(answered));
}
void ChannelWidget::OnCloseChannelChange() {
    ClearChannelInfo();
    Show(false);
}

void ChannelWidget::OnClickChannelItem(int32_t channelNumber) {
    // A change to the channel where he already is would be a request for nothing.
    if (channelNumber == -1 || channelNumber == m_currentChannelNumber) return;
    ChangeFieldChannel request;
    request.fieldId = CurrentBattle::getFieldId();
    request.currentChannelNumber = m_currentChannelNumber;
    request.newChannelNumber = channelNumber;
    const auto answered = [self = Ref(this)](const ChangeFieldChannel::Result& result) {
        if (self) self->OnCloseChannelChange();
        // The number in the answer counts, not the one clicked; it is passed on even if this
        // widget is gone by then.
        if (IMainUI::instance) IMainUI::instance->setChannelNumber(result.channelNumber);
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<ChangeFieldChannel>(answered));
}

// --- Its size ---

void ChannelWidget::OpenTween(std::function<void()> callback) {
    resize(0, m_initSize.x, 0.3f, std::move(callback));
}
void ChannelWidget::CloseTween(std::function<void()> callback) {
    resize(m_initSize.x, 0, 0.2f, std::move(callback));
}
void ChannelWidget::resize(float from, float to, float seconds, std::function<void()> callback) {
    const auto set = [this](float width) {
        Rect& rect = Rect::of(*object());
        // Only the width moves; the height is read anew at each step, so a change to it meanwhile
        // is kept.
        rect.setSize({width, rect.size().y});
    };
    Tween::number(this, from, to, seconds, set, {.ease = Ease::OutSine, .onEnd = std::move(callback)});
}

} // namespace game
