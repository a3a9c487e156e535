#pragma once

#include "client/widgets/popups/PopUpBase.h"

namespace game {

// A chapter of the story has ended.
class QuestChapterCompletePopUp : public PopUpBase {
public:
    float closeDelay = 5; // seconds

    void Show(int32_t /*chapter*/) {
        DoShow();
        Close(closeDelay);
    }
    COMPONENT
};

} // namespace game
