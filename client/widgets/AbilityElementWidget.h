#pragma once

#include "core/values/Color.h"
#include "data/abilities/MonsterAbilityType.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class Amount;
class MonsterAbilityContext;
class RaceType;

// An ability: how much of it there is, what something adds to it, or how much it has changed.
class AbilityElementWidget : public Component {
public:
    static constexpr Color upColor{0.2f, 0.8f, 1, 1}, downColor{1, 0.2f, 0.4f, 1};

    MonsterAbilityType abilType = MonsterAbilityType::None;
    Ref<Image> icon;
    Ref<Label> tmp_type, tmp_val;
    // Only for changes: which way, and the new value.
    Ref<Image> arrowImg;
    Ref<Label> tmp_before;
    Ref<SceneObject> selected; // for who owns the line; may be absent

    virtual void Set(const MonsterAbilityContext& context); // what its unit has of abilType
    void Set(const RaceType& race, MonsterAbilityType type, float value);
    void Set(const RaceType& race, MonsterAbilityType type, const Amount& amount);
    void Set(const RaceType& race, MonsterAbilityType type, float before, float after);
    virtual void Clear(); // there is none
    void SetColor(const Color& color);
    COMPONENT

private:
    void setType(MonsterAbilityType type);
};

} // namespace game
