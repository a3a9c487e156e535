#pragma once

#include <functional>

#include "client/ui/windows/WidgetBase.h"
#include "core/text/Nationality.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class AvatarGuildSchema;
class NationData;

// The flag of a nation. It hides itself for one that the tables lack.
class NationWidget : public WidgetBase {
public:
    Ref<Image> img;
    Ref<SceneObject> selected; // a mark; may be absent, as may be the next
    Ref<Label> tmp_name;
    Nationality nation = Nationality::None;

    void Set(Nationality nation);
    void Set(const AvatarGuildSchema& card);
    void SetRoundIcon(Nationality nation);

    void SetSelected(bool isSelected);
    void SetCallback(std::function<void(Nationality)> clicked); // from now on it can be clicked
    COMPONENT

private:
    void show(Nationality nation, TexturePath NationData::*icon);
};

} // namespace game
