#pragma once

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "core/math/Vector3.h"
#include "data/items/models/PartType.h"

namespace game {

class ISynchronizer;

// One part that an item adds to the model of the character that wears it.
class EquipInfo {
public:
    PartType partType = PartType::Head;
    ResourcePath resrcPath;
    Text facialAni;             // in place of a resource, for PartType::FacialAni
    List<std::string> attachto; // the model's attach points
    bool makeChildIdentity = false;
    Vector3 pos;
    Vector3 rot;
    Vector3 scale{1, 1, 1};

    void sync(ISynchronizer& s);
};

} // namespace game
