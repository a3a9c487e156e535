#pragma once

#include "client/events/cards/RandomPickPlayWidget.h"
#include "client/events/cards/RandomPickStartWidget.h"

namespace game {

// A game of cards. Its param is the event's id.
class RandomPickWindow : public WidgetWindow {
public:
    GAME_NESTED_ENUM(SelectedWidget, None, PlayWidget, StartWidget = 3)

    Ref<RandomPickStartWidget> startWidget;
    Ref<RandomPickPlayWidget> playWidget;

    SelectedWidget selectedWidget() const { return selected_; }

    void Show(bool show) override;
    bool Close() override; // asks who has something to lose
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void select(SelectedWidget page);
    void RefreshWidgets();
    void leave();

    SelectedWidget selected_ = SelectedWidget::None;
    uint64_t eventId_ = 0; // whose cards lie there
};

} // namespace game
