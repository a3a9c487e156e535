#pragma once

#include "engine/ui/Rect.h"

namespace game {

// The size that a list had at first. Along an axis on which it is stretched that follows its parent.
class InitialSize {
public:
    void take(const Rect& list) { delta_ = list.sizeDelta; }
    void set(const Rect& list, Vector2 size) { delta_ = size - room(list); }
    Vector2 of(const Rect& list) const { return room(list) + delta_; }

private:
    static Vector2 room(const Rect& list) { return list.size() - list.sizeDelta; }
    Vector2 delta_;
};

} // namespace game
