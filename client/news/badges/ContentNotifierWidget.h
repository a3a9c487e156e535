#pragma once

#include "client/news/badges/NotifierWidget.h"

namespace game {

// On the way into a battle, its content: the character has a ticket of the day left for it, or it is open at
// this hour. He needs to be told once a day.
class ContentNotifierWidget : public NotifierWidget {
public:
    int32_t Check() override;
    void SetOff() override;
    void joinedBy(NotifierWidget& other) override;
    COMPONENT

private:
    int32_t seenDay_ = -1; // the last one on which he went there
    std::vector<Ref<NotifierWidget>> joined_;
};

} // namespace game
