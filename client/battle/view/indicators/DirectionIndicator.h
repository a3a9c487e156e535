#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

namespace game {

// A row of marks on the ground that shows players where to go. They appear one after another whenever its
// object is switched on, as the triggers of a field do it, and go with it.
class DirectionIndicator : public Component {
public:
    Ref<SceneObject> markerTemplate; // is copied
    float distance = 2;              // metres from mark to mark along the path
    std::vector<Vector3> pathPoints; // its corners, from the place of the object on

    void drawPaths();               // lays the marks when there are none, and shows them from the first on
    void buildPath();               // lays them anew, hidden
    void clearPaths();              // takes them away
    void showParticles(float time); // as they are so many seconds after they began

    void onEnable() override { drawPaths(); }
    void onDisable() override;
    COMPONENT

private:
    void addMarker(const Vector3& place, const Vector3& direction);
    Routine showOneByOne();

    std::vector<Ref<SceneObject>> indicators_; // in the order of the path
    Running drawroutine_;
};

} // namespace game
