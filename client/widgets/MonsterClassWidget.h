#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class RaceType;
enum class BaseAbilityClassType : int32_t;

// The badge of a class: its sign and its name.
class MonsterClassWidget : public Component {
public:
    Ref<Image> img;
    Ref<Label> tmp_label; // may be absent
    bool largeIcon = true;

    void Set(BaseAbilityClassType type);
    void Set(const RaceType& race); // one without a row changes nothing
    COMPONENT
};

} // namespace game
