#pragma once

#include <memory>

#include "battle/states/IMonsterStateView.h"
#include "client/ui/lists/SmartGridEx.h"
#include "core/values/RaceType.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

using StateView = std::shared_ptr<const IMonsterStateView>;

// One state as an icon.
class CombatantStateHud : public Component {
public:
    Ref<Image> image;
    Ref<SceneObject> plusIcon;

    void Set(const IMonsterStateView& state);
    COMPONENT
};

// One state as a card, with all that it does.
class CombatantStateDetail : public Component, public SmartGridEx::ILayoutItem {
public:
    Ref<SceneObject> bufBg, debufBg;
    Ref<Image> image, smallImage; // the small one marks what food and elixirs do
    Ref<SceneObject> plusIcon;
    Ref<Label> tmp_name, tmp_text, tmp_time;
    Ref<Rect> msgHolder; // as high as the text needs
    Color bufColor{0.2f, 1, 0.8f, 1}, debufColor{1, 0.6f, 0.6f, 1};
    int32_t baseTextLine = 2; // lines for which the text has room

    void Set(const RaceType& race, const StateView& state);
    Vector2 getLayoutSize(const std::any& data) override;
    COMPONENT

private:
    void measure();
    float textHeight(int32_t lines) const;

    float textBoxWidth_ = 200, textBoxOrgHeight_ = 40, textBoxBaseHeight_ = 20, heightOffset_ = 16;
    bool initBaseSize_ = false;
};

} // namespace game
