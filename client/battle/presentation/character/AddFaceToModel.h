#pragma once

#include <string>

#include "client/battle/presentation/character/SkinnedMeshHolder.h"

namespace game {

// Gives a model that stands somewhere by itself the usual face of its race.
class AddFaceToModel : public Component {
public:
    std::string raceType; // empty: the object has the race's name
    std::string rootBone; // of the face's mesh; empty for its own
    Ref<SkinnedMeshHolder> holder;

    void onStart() override { start(init()); }
    COMPONENT

private:
    Routine init(); // once the tables are there
    void addFace();
};

} // namespace game
