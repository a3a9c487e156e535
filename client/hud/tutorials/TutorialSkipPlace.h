#pragma once

#include "engine/ui/Rect.h"

namespace game {

// Keeps its object, the way past a tutorial, at the text of the page on the screen: below it where there is
// room, and off what the page points at unless the text lies there too. If it can, it also hides no control
// of the windows below. Without a text it stays where it is.
class TutorialSkipPlace : public Component {
public:
    void onLateFrame() override; // once the text has its place
    COMPONENT
};

} // namespace game
