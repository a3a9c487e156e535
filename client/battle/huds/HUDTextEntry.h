#pragma once

#include <array>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "client/battle/huds/UIFollowTarget.h"
#include "engine/ui/Label.h"

namespace game {

enum class AttributeType : int32_t;

// A number or a few lines that rise from a unit. HudTextEntryPool has them, HUDText moves them.
class HUDTextEntry : public UIFollowTargetHandlerBase {
public:
    using Line = std::pair<std::string, Color>;

    bool isMyText = false; // about the player's side
    double time = 0;       // game time at which it was taken
    float stay = 0;        // seconds until it begins to move
    double movementStart() const { return time + stay; }

    // Its offset from the unit now. Each entry begins at a start of its own, and moves by its own rate of the
    // common way; both are random.
    float xOffset = 0, yOffset = 0, xOffsetStart = 0, yOffsetStart = 0, xOffsetRate = 1, yOffsetRate = 1;
    float scaleOffset = 1;

    // Pictures for all of them: the signs of attributes, and ten digits each. Without digits numbers are
    // texts.
    inline static std::map<AttributeType, Ref<Texture>> attrSprites;
    inline static std::array<Ref<Texture>, 10> digitSprites, digitSpritesCritical;

    std::vector<Ref<Label>> texts; // lines, the first one lowest
    Ref<Image> attr;
    std::vector<Ref<Image>> numbers; // the last one shows the ones
    Ref<SceneObject> numRoot, root;

    void setText(AttributeType attrType, int32_t val, const Color& color, bool isCritical);
    void setText(const std::string& text, const Color& color) { setTexts({{text, color}}); }
    void setTexts(const std::vector<Line>& lines);

    const Color& color() const { return color_; }
    void setColor(const Color& color);
    void setAlpha(float alpha);
    void updateLocalPosition(float offsetY);

    void SetVisible(bool val) { visible_ = val; }
    bool checkVisible() override { return visible_; }
    COMPONENT

private:
    void hideAll();
    void setDigit(std::size_t pos, std::size_t digit, bool isCritical); // pos counts from the ones
    void showDigits(int32_t val, bool isCritical);

    bool visible_ = true;
    Color color_;
};

} // namespace game
