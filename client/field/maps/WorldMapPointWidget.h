#pragma once

#include <string>

#include "core/generic/Enum.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class FieldData;

// A field on the map of the world. Its object is named after the field.
class WorldMapPointWidget : public Component {
public:
    GAME_NESTED_ENUM(StateType, Open, Closed)

    Ref<SceneObject> open, closed;
    Ref<SceneObject> quest;
    Ref<SceneObject> selected; // the hero is there
    Ref<Label> tmp_areaname;
    Ref<Image> pkMark;
    Color unselectedColor{1, 1, 1, 1}, selectedColor{1, 1, 0, 1}; // of the name

    const std::string& fieldId() const { return object()->name; }
    StateType GetCurrentState() const; // closed to those without a character
    void Invalidate();
    void SetState(bool hero, bool isSelected);
    void OnClick();

    void onCreate() override;
    void onEnable() override { Invalidate(); }
    COMPONENT

private:
    void InvalidatePkMark(const FieldData* field); // none for null
};

} // namespace game
