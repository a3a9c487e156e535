/*
 * Searches for a player by typed name. Ending an edit stores the name and searches at once, while
 * Btn_find repeats the stored search; leftAt_ keeps one press from doing both.
 */
#include "client/social/users/ChatFindUserWidget.h"

#include "client/ui/text/TextLinks.h"
#include "client/ui/windows/Window.h"
#include "core/definitions/TextLength.h"
#include "engine/loop/FrameLoop.h"

namespace game {

AUTHORED(ChatFindUserWidget, Component, input, Btn_find)
AUTHORED(ChatHotkeyItem, Component, tmp_index)

void ChatFindUserWidget::onCreate() {
    input->limit = TextLength::TeamName;
    listen(input->changed, [this](const std::string&) { GUIHelper::RemoveTagOfInput(input); });
    listen(input->editEnded, [this](const std::string& text, TextInput::End how) { onEndEdit(text, how); });
    onClick(Btn_find, [this] {
        if (!pressHasSearched()) onFind();
    });
}

bool ChatFindUserWidget::pressHasSearched() const {
    // If focus was lost at 10.0, presses up to 11.0 count as the one that searched.
    return FrameLoop::realTime() <= leftAt_ + 1;
}

void ChatFindUserWidget::write() {
    Clear();
    object()->setActive(true);
    // Editing starts in a posted step, by which time the widget may be gone or hidden again, hence
    // both tests.
    FrameLoop::post([self = Ref(this)] {
        if (self && self->object()->active()) self->input->edit();
    });
}

void ChatFindUserWidget::Clear() {
    input->setQuietly("");
    teamName_.clear();
}

void ChatFindUserWidget::onEndEdit(const std::string& text, TextInput::End how) {
    input->setQuietly("");
    if (how == TextInput::End::Cancelled || how == TextInput::End::SwitchedOff) return;
    // Only a lost focus sets the time, because only then can the same press also hit a button. An
    // empty text starts no search, so it does not count.
    if (how == TextInput::End::FocusLost && !text.empty()) leftAt_ = FrameLoop::realTime();
    teamName_ = text;
    onFind();
}

void ChatFindUserWidget::onFind() {
    if (teamName_.empty()) return;
    TextLinks::get().showOtherChrInfoByName(teamName_);
    if (callback_) callback_();
}

void ChatHotkeyItem::Set(int32_t idx, std::function<void(int32_t)> onSend) {
    tmp_index->setText(toText(idx));
    // The number is fixed in the handler when Set is called; an empty onSend makes the tap do
    // nothing.
    onClick(object(), [idx, send = std::move(onSend)] {
        if (send) send(idx);
    });
}

} // namespace game
