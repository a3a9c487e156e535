#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

enum class ContentType : int32_t;

// A content that has just become open, with its picture and name. A tap leads there.
class UnlockPresentItem : public Component {
public:
    Ref<Image> icon;
    Ref<Label> tmp_txt;

    void Set(ContentType contentType);
    static void OnClickIcon(ContentType contentType); // nothing for what has no window
    COMPONENT
};

} // namespace game
