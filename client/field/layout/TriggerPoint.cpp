/*
 * Puts triggers on a stage and makes the field's rows of them. Both create functions end in
 * place(), which names the object after its conditions, copies the point into the setting and
 * moves the object. ToData passes on position and index alone; conditions, range and timing stay
 * with the setting.
 */
#include "client/field/layout/TriggerPoint.h"

#include "client/field/layout/Vec3s.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(TriggerPoint, condition, pos, nodeIndex, range, oneTime, startDelay)
AUTHORED(FieldSettingTrigger, Component, triggerPoint)

std::string TriggerPointUtil::getName(const std::vector<TriggerType>& conditions) {
    std::string name = "Trigger";
    // With three or more conditions the name is plain "Trigger", as it is with none; two give both
    // in brackets, in their order.
    if (conditions.size() > 2) return name;
    for (const TriggerType each : conditions) name += "[" + EnumUtil<TriggerType>::ToString(each) + "]";
    return name;
}

std::shared_ptr<TriggerPointData> TriggerPointUtil::ToData(const TriggerPoint& point) {
    auto data = std::make_shared<TriggerPointData>();
    data->pos = toVec3(point.pos);
    data->nodeIndex = point.nodeIndex;
    data->activeSelf = true;
    return data;
}

static FieldSettingTrigger* place(SceneObject* parent, const TriggerPoint& point, const Vector3& pos) {
    auto* const made =
        SceneObject::create(TriggerPointUtil::getName(point), parent)->add<FieldSettingTrigger>();
    // The point is copied, so later changes to the caller's point do not reach the setting. The
    // place comes separately, because a trigger made from conditions has not set it in its point.
    made->triggerPoint = point;
    made->object()->setPosition(pos);
    return made;
}
FieldSettingTrigger* FieldSettingTrigger::create(SceneObject* parent,
                                                 const std::vector<TriggerType>& conditions,
                                                 const Vector3& pos, float range) {
    TriggerPoint point;
    point.condition = conditions;
    point.range = range;
    point.oneTime = true;
    point.startDelay = 5;
    return place(parent, point, pos);
}
FieldSettingTrigger* FieldSettingTrigger::create(SceneObject* parent, const TriggerPoint& point) {
    return place(parent, point, point.pos);
}

} // namespace game
