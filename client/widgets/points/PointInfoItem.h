#pragma once

#include "client/widgets/points/InfoBarItem.h"
#include "core/assets/AssetPath.h"
#include "engine/ui/Graphic.h"

namespace game {

// A kind of points with its picture and its name, and how many the player's character has.
class PointInfoItem : public Component {
public:
    using ValueType = InfoBarItem::ValueType;

    ValueType valueType = ValueType::Gold;
    Ref<Image> icon;
    Ref<Label> tmp_name, amount; // the name may be absent

    static TexturePath iconOf(ValueType type); // none for some
    static int64_t getValue(ValueType type);   // 0 without a character

    void DoInvalidate();
    void onEnable() override;
    COMPONENT

private:
    int64_t lastVal_ = -1; // that it shows
};

} // namespace game
