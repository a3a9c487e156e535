#pragma once

#include <cstdint>

#include "engine/objects/SceneObject.h"

namespace game {

// A piece of the interface that shows data of the game. However often the data changes in a frame, it is
// drawn anew once, in the next one:
//
//     class GoldLabel : public WidgetBase {
//     public:
//         Ref<Label> amount;
//         void DoInvalidate() override { amount->setText(toText(Session::getTeamInfo()->team.gold)); }
//         COMPONENT
//     };
class WidgetBase : public Component {
public:
    // It is shown, unless something above it is hidden.
    virtual bool isActive() const { return object()->alive() && object()->activeSelf(); }

    // Shows the present state: the whole refresh of a derived widget.
    virtual void DoInvalidate() {}
    // Asks for that in the next frame. Within DoInvalidate it does nothing.
    virtual void Invalidate() { invalidated = true; }
    void InvalidateNow();
    // At that time, or at an earlier one that was asked for before.
    void InvalidateAt(uint32_t usec);
    void InvalidateAtTick(int64_t tick);

    // Showing it refreshes it at once.
    virtual void Show(bool show);
    // False when it refuses and stays open.
    virtual bool Close();
    virtual void OnCloseClicked() { Close(); } // the player has had enough of it

    // The nearest component of a class at or above it, or none.
    template <class T>
    T* getParent() const {
        return object()->getInParents<T>();
    }

    // The refresh waits until a character is selected. Whoever overrides this calls it.
    void onFrame() override;
    COMPONENT

protected:
    bool invalidated = false;
    int64_t invalidateTick = 0; // 0: at no certain time
};

} // namespace game
