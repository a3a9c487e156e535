#pragma once

#include <string>

#include "client/hud/tutorials/TutorialInfoCover.h"

namespace game {

// Marks a control of the interface that tutorials point at by the tag. On their own pages it is what moves
// there.
class TutorialInfoMagnet : public Component {
public:
    std::string nameTag;
    bool fluidTransform = false; // the window tells what it points at: TutorialMgr::registerDynamicTransform
    int32_t magneticIdx = -1;    // under that number
    Ref<TutorialInfoCover> cover;

    void ReserveMagenticIdx(); // takes the next number, once
    COMPONENT
};

} // namespace game
