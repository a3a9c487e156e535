#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// Hears when a trigger of the field goes off, and when it may do so again.
class IFieldTriggerHandler {
public:
    virtual void onTriggerEnable() = 0;
    virtual void onTriggerDisable() = 0;

protected:
    ~IFieldTriggerHandler() = default;
};

// What a trigger changes stands below its FieldSettingTrigger, on the stage.
class FieldTriggerableObject : public Component, public IFieldTriggerHandler {
public:
    void onTriggerEnable() override {}
    void onTriggerDisable() override {}
};

// An object that is there while its trigger is on.
class TriggerableOnOff : public FieldTriggerableObject {
public:
    void onTriggerEnable() override { object()->setActive(true); }
    void onTriggerDisable() override { object()->setActive(false); }
    COMPONENT
};

} // namespace game
