#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/field/points/TriggerPointData.h"
#include "data/field/points/TriggerType.h"
#include "engine/objects/SceneObject.h"

namespace game {

// A place of a stage that goes off when the hero comes there. The field's row only knows that it is there.
struct TriggerPoint {
    std::vector<TriggerType> condition; // all of them
    Vector3 pos;
    int32_t nodeIndex = 0; // its place among those of the field, by which the server knows it
    float range = 0;       // metres
    bool oneTime = false;  // once it has gone off it is done
    float startDelay = 0;  // seconds before it looks for anybody

    void authored(Authored& fields);
};

namespace TriggerPointUtil {

std::string getName(const std::vector<TriggerType>& conditions); // "Trigger[HeroInRange]"
inline std::string getName(const TriggerPoint& point) {
    return getName(point.condition);
}
std::shared_ptr<TriggerPointData> ToData(const TriggerPoint& point);

} // namespace TriggerPointUtil

class FieldSettingTrigger : public Component {
public:
    TriggerPoint triggerPoint;

    // Makes a setting at that place, which works once and from five seconds on. The point itself does not
    // have the place yet.
    static FieldSettingTrigger* create(SceneObject* parent, const std::vector<TriggerType>& conditions,
                                       const Vector3& pos, float range);
    static FieldSettingTrigger* create(SceneObject* parent, const TriggerPoint& point);
    COMPONENT
};

} // namespace game
