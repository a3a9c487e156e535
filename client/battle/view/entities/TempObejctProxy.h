#pragma once

#include "battle/entities/TempObject.h"
#include "client/battle/view/entities/EntityView.h"

namespace game {

// What an item has put into the field, with the model of that item.
class TempObejctProxy : public ViewOfEntity<TempObject> {
public:
    static TempObejctProxy* create(TempObject& tempObject, SceneObject* parent, WorldProxy& worldProxy);
};

} // namespace game
