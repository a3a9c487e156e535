#pragma once

#include <utility>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace game {

// Lifts elements of its object to another parent, such as a layer above, and keeps them over the places that
// they had: there they leave empty ones of the same size. They go with it.
class SeperatableComponent : public Component {
public:
    Ref<SceneObject> parent; // none: nothing is lifted
    std::vector<Ref<SceneObject>> seperatables;
    bool syncPos = false;       // they follow their places all the time, else only when this is shown
    bool traceHierachy = false; // they are shown and hidden with this, else they stay as and where they are

    bool hasParent() const { return parent; }
    // Lifts them at once, or when this is next shown.
    void SetParent(SceneObject* newParent);
    void release();                                          // puts them back
    SceneObject* getPivot(const SceneObject& element) const; // its place; none for one that is not lifted

    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    void onLateFrame() override;
    void onDestroy() override;
    COMPONENT

private:
    struct Lifted {
        Ref<SceneObject> element, place;
    };

    void init();
    static SceneObject* leavePlace(SceneObject& element);
    static void fit(const Lifted& lifted);
    void showAll(bool show);

    std::vector<Lifted> pivots_; // none while nothing is lifted
    bool shouldSyncPos_ = false;
    Ref<Component> hud_;
};

} // namespace game
