#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/news/badges/NotifierWidget.h"
#include "data/events/EventDataType.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

// A button beside the battle that is there while an event of its kind runs, and opens that. Its kind is
// authored.
class MainUIEventButton : public Component {
public:
    // An event that has such a button: WithEventButton does most of it.
    class IOnClick : public Object {
    public:
        virtual void OpenUI() = 0;
        virtual uint64_t GetEventId() const = 0;
        virtual EventDataType GetEventType() const = 0;
        virtual uint32_t GetSubType() const = 0;
        virtual std::string GetTitle() const = 0;
        virtual std::string GetButtonImgUrl() const = 0; // empty: the button keeps its own picture
        virtual int32_t waiting() const { return 0; }    // for the player: the button's badge
    };
    using Events = std::vector<Ref<IOnClick>>;

    EventDataType eventType = EventDataType::None;
    int32_t subType = 0;
    Ref<Image> urlImg;
    Ref<Label> text;

    void UpdateActivated(const Events& events); // it belongs to the first one of its kind, or is hidden
    int32_t waiting() const { return handler_ ? handler_->waiting() : 0; }

    IOnClick* CheckActivated(const Events& events) const;
    void Set(IOnClick& handler);
    void OnClick();

    void onCreate() override;
    COMPONENT

private:
    void LoadBtnImage(const IOnClick& handler) const;
    void showOwn() const; // also in place of a picture that did not come

    Ref<IOnClick> handler_;
    // What the template shows: a picture or a sign.
    Ref<Texture> ownPicture_;
    Sign ownSign_;
};

// The badge of an event's button. Whoever changes what waits notifies NotifyType::EventData.
class EventButtonNotifierWidget : public NotifierWidget {
public:
    int32_t Check() override;
    COMPONENT
};

} // namespace game
