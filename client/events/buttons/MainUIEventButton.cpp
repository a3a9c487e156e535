#include "client/events/buttons/MainUIEventButton.h"

#include <algorithm>

#include "client/ui/helpers/GUIHelper.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(MainUIEventButton, Component, eventType, subType, optional(urlImg), optional(text))
AUTHORED(EventButtonNotifierWidget, NotifierWidget)

void MainUIEventButton::onCreate() {
    GUIHelper::AddButtonHandler(object()->get<Button>(), [this] { OnClick(); });
}

MainUIEventButton::IOnClick* MainUIEventButton::CheckActivated(const Events& events) const {
    const auto found = std::ranges::find_if(events, [this](IOnClick* event) {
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
    const std::string url = handler.GetButtonImgUrl();
    if (urlImg && !url.empty() && TextureUpDownLoader::Instance) {
        TextureUpDownLoader::Instance->LoadEventData(urlImg, handler.GetEventId(), url);
    }
    if (text) text->setText(handler.GetTitle());
    for (auto* const badge : object()->allInTree<EventButtonNotifierWidget>(true)) badge->Invalidate();
}

void MainUIEventButton::OnClick() {
    if (handler_) handler_->OpenUI();
}

int32_t EventButtonNotifierWidget::Check() {
    const auto* const button = object()->getInParents<MainUIEventButton>();
    return button ? button->waiting() : 0;
}

} // namespace game
