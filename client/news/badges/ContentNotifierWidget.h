#pragma once

#include "client/news/badges/NotifierWidget.h"

namespace game {

// On the way into a battle, its content: the character has a ticket of the day left for it, or it is open at
// this hour.
class ContentNotifierWidget : public NotifierWidget {
public:
    int32_t Check() override;
    COMPONENT
};

} // namespace game
