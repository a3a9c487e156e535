#pragma once

#include "client/ui/lists/SmartGridEx.h"
#include "client/ui/windows/Parts.h"

namespace game {

// Lines of which the newest is the lowest. It follows them unless the player reads older ones: then a button
// leads him back.
//
//     lines->fill([&](SmartGridEx& grid) { grid.SetData<ChatLogWidget>(log, showLine); });
class LinesView : public Component {
public:
    Ref<ScrollView> scroll;
    Ref<SmartGridEx> grid;
    Ref<Button> Btn_Newest;

    template <class Fill>
    void fill(Fill setData) {
        const bool follows = !isAway() || (follows_ && hidden_ != hidden());
        setData(*grid);
        if (follows) toNewest();
    }
    void toNewest();
    bool isAway() const; // from the newest line

    void onCreate() override;
    void onLateFrame() override;
    COMPONENT

private:
    float hidden() const; // how much more lines there are than the view shows

    bool follows_ = true; // as of the last frame, with so much hidden
    float hidden_ = 0;
};

} // namespace game
