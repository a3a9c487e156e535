#pragma once

#include <functional>

#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

class FieldGuideData;

// A target of an entry: what has to be defeated or found, and how many of it are done.
class FieldGuideThumbnailWidget : public Component {
public:
    Ref<Image> icon;
    Ref<Label> countText;
    Ref<SceneObject> completed, rewarded; // all are done; the entry's reward was taken
    Ref<Slider> progressBar;

    // A tap explains it where `explains` is true; else it belongs to what lies behind.
    void Set(const FieldGuideData& entry, int32_t target, bool explains);
    COMPONENT

private:
    void OnSelectedThumbnail(const FieldGuideData& entry, int32_t target);
};

} // namespace game
