/*
 * Ties an authored button to the first running event that matches its type and subtype, and hides
 * the button when there is none. UpdateActivated takes the list of events and keeps the matching
 * handler, and the title, the picture, the badge and a tap then all go through that handler. The
 * template's own picture and sign are stored at creation, so that they can come back after an
 * event's picture.
 */
#include "client/events/buttons/MainUIEventButton.h"

#include <algorithm>

#include "client/net/session/Session.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(MainUIEventButton, Component, eventType, subType, optional(urlImg), optional(text))
AUTHORED(EventButtonNotifierWidget, NotifierWidget)

void MainUIEventButton::onCreate() {
    GUIHelper::AddButtonHandler(object()->get<Button>(), [this] { OnClick(); });
    if (!urlImg) return;
    ownPicture_ = urlImg->picture.get();
    ownSign_ = urlImg->sign;
}

MainUIEventButton::IOnClick* MainUIEventButton::CheckActivated(const Events& events) const {
    const auto found = std::ranges::find_if(events, [this](IOnClick* event) {
        // A listed event may be null. The subtype is widened to 64 bits, so an unsigned 4294967295
        // does not match an authored -1.
        return event && event->GetEventType() == eventType && int64_t{event->GetSubType()} == subType;
    });
    return found == events.end() ? nullptr : found->get();
}

void MainUIEventButton::UpdateActivated(const Events& events) {
    IOnClick* const handler = CheckActivated(events);
    object()->setActive(handler != nullptr);
    if (handler) Set(*handler);
}

void MainUIEventButton::Set(IOnClick& handler) {
    handler_ = &handler;
    LoadBtnImage(handler);
    if (text) text->setText(handler.GetTitle());
    // The badges count through handler_, so they are renewed only after it has been set.
    for (auto* const badge : object()->allInTree<EventButtonNotifierWidget>(true)) badge->Invalidate();
}

// The button may still show or load the picture of the event before this one.
void MainUIEventButton::LoadBtnImage(const IOnClick& handler) const {
    TextureUpDownLoader* const pictures = TextureUpDownLoader::Instance;
    if (!urlImg || !pictures) return;
    const std::string url = handler.GetButtonImgUrl();
    if (url.empty()) {
        pictures->Forget(urlImg);
        return showOwn();
    }
    // The answer may come after the button is gone, so the Ref is tested before the own picture is
    // put back.
    pictures->LoadEventData(urlImg, handler.GetEventId(), url, [self = Ref(this)](bool isShown) {
        if (self && !isShown) self->showOwn();
    });
}
void MainUIEventButton::showOwn() const {
    urlImg->picture = ownPicture_;
    urlImg->sign = ownSign_;
    urlImg->object()->setActive(true);
}

void MainUIEventButton::OnClick() {
    if (handler_) handler_->OpenUI();
}

int32_t EventButtonNotifierWidget::Check() {
    if (!Session::getTeamInfo()) return 0; // a scene that ends after the log-out shows its buttons once more
    const auto* const button = object()->getInParents<MainUIEventButton>();
    return button ? button->waiting() : 0;
}

} // namespace game
