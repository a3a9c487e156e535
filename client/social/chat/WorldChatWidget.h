#pragma once

#include "client/ui/windows/Parts.h"
#include "core/values/Color.h"

namespace game {

class EmotionWidget;

// What shows that the player speaks to the whole world, or to all of them.
class WorldChatWidget : public Component {
public:
    Ref<SceneObject> ChatWorldIcon; // while he does
    Ref<Image> iconWorldSpeaker, iconGlobalSpeaker;
    Ref<Image> BgImage;               // behind what he writes
    Ref<EmotionWidget> emotionWidget; // he cannot show emotions meanwhile
    Color bgColor, bgGlobalColor, bgOriginalColor;
    int32_t levelLimit = 30; // heroes below it are not heard

    void SetActiveItem(bool on, bool isGlobal);
    COMPONENT
};

} // namespace game
