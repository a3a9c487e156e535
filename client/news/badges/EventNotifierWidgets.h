#pragma once

#include "client/news/badges/NotifierWidget.h"

namespace game {

// On a running event: so many days of it can be taken.
class EventDataNotifierWidget : public NotifierWidget {
public:
    uint64_t eventId = 0;

    int32_t Check() override;
    void DoRegister(NotifierWidget& other) override;
    COMPONENT
};

// On an event with achievements: so many steps can be taken.
class EventAchievementNotifierWidget : public NotifierWidget {
public:
    uint64_t eventId = 0;

    int32_t Check() override;
    void DoRegister(NotifierWidget& other) override;
    COMPONENT
};

// On the way to the starter packs: a day of one can be taken.
class StarterPackNotifierWidget : public NotifierWidget {
public:
    int32_t Check() override;
    COMPONENT
};

// On a day of the premium pass: the same of both tracks.
class EventPremiumPassNotifierWidget : public NotifierWidget {
public:
    uint32_t passDay = 0;

    int32_t Check() override;
    void DoRegister(NotifierWidget& other) override;
    COMPONENT
};

} // namespace game
