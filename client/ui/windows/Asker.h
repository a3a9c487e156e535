#pragma once

#include <memory>
#include <vector>

#include "client/ui/windows/WidgetBase.h"

namespace game {

// Who has asked the server, and whether he still shows what he asked about. Players go on after some seconds
// without an answer, and may be somewhere else when it comes.
class Asker {
public:
    explicit Asker(Component* who);
    bool isThere() const { return who_; }
    bool hasTurnedAway() const; // he shows something else by now; not while he is closed
    bool isSeen() const;        // the player has what he asked about before his eyes

    // The widget shows another thing from now on, and so does what stands in it. Closing it and opening a
    // window anew say so by themselves.
    static void turnAway(const WidgetBase& widget);

private:
    struct Shown {
        std::vector<Ref<const WidgetBase>> widgets; // he, and what he stands in
        bool isOver = false;
    };
    static std::vector<std::weak_ptr<Shown>> all_;

    Ref<Component> who_;
    std::shared_ptr<Shown> shown_;
};

} // namespace game
