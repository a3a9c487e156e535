#pragma once

#include <cstdint>

#include "client/widgets/popups/TimedPopUp.h"
#include "engine/ui/Label.h"

namespace game {

class QuestInfo;

// A chapter of the story has ended.
class QuestChapterCompletePopUp : public TimedPopUp {
public:
    Ref<Label> tmp_title;

    void Show(int32_t chapter);
    COMPONENT
};

// What a quest wants next.
class QuestTaskStartPopUp : public TimedPopUp {
public:
    Ref<Label> tmp_title;

    void Show(const QuestInfo& quest);
    COMPONENT
};

} // namespace game
