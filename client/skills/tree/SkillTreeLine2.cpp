/*
 * Draws the connection between two skill icons as two polylines with the same corners, one for
 * each state. Create places both under a pivot shared by the whole tree, and DoInvalidate shows
 * one and hides the other by asking the child icon whether it is unlocked. Both icons must have
 * been given their skill before Create, and the child has to be up to date before DoInvalidate.
 */
#include "client/skills/tree/SkillTreeLine2.h"

#include "client/skills/tree/SkillTreeIcon.h"
#include "data/skills/SkillData.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(SkillTreeLine2, WidgetBase)

// The corners of a line from one skill to another, measured from the first.
static std::vector<Vector2> pointsOf(Vector2 way, SkillTreeData::LineType lineType, float midRate) {
    // Only the two shapes with a middle piece use midRate. For a way of (100, -200) and a rate of
    // 0.5, DownSideDown gives (0, 0), (0, -100), (100, -100), (100, -200).
    const Vector2 start(0, 0), mid = way * midRate;
    switch (lineType) {
        case SkillTreeData::LineType::Direct:
            return {start, way};
        case SkillTreeData::LineType::DownSide:
            return {start, {0, way.y}, way};
        case SkillTreeData::LineType::SideDown:
            return {start, {way.x, 0}, way};
        case SkillTreeData::LineType::DownSideDown:
            return {start, {0, mid.y}, {way.x, mid.y}, way};
        case SkillTreeData::LineType::SideDownSide:
            return {start, {mid.x, 0}, {mid.x, way.y}, way};
        case SkillTreeData::LineType::None:
            break;
    }
    return {};
}

static SceneObject* makeAt(const char* name, SceneObject& parent, const Vector3& position) {
    SceneObject* const made = SceneObject::create(name, &parent);
    Rect::of(*made).setSizeDelta({0, 0});
    made->setPosition(position);
    return made;
}

// The middle of the icon's picture, in the world.
static Vector3 middleOf(const SkillTreeIcon& icon) {
    const Vector2 middle = Rect::of(*icon.icon->object()).center();
    return {middle.x, middle.y, icon.object()->position().z};
}

// The object that holds all lines of a tree. It is made when it is first asked for.
static SceneObject& pivotOf(SceneObject& tree) {
    constexpr const char* name = "linesPivot";
    // Found by its name, so later lines of the same tree share the one made for the first.
    if (SceneObject* const pivot = tree.find(name)) return *pivot;
    SceneObject* const pivot = makeAt(name, tree, tree.position());
    Rect::of(*pivot).setAnchors({0, 1}, {0, 1}); // as the icons: a wider screen moves neither
    // First among its siblings, so that the icons are drawn over the lines.
    pivot->toFirst();
    return *pivot;
}

SkillTreeLine2* SkillTreeLine2::Create(SkillTreeIcon& from, SkillTreeIcon& to,
                                       SkillTreeData::LineType lineType, float midRate) {
    // Both skills are checked up front, before any object is made; the colour below reads the data
    // of the second.
    if (lineType == SkillTreeData::LineType::None || !from.skillData() || !to.skillData()) return nullptr;
    constexpr Vector2 up(0, 10);
    const Vector3 place = middleOf(from);
    SceneObject& pivot = pivotOf(*from.object()->parent());
    SceneObject* const line = makeAt("line", pivot, place);
    auto* const made = line->add<SkillTreeLine2>();
    made->childIcon = &to;
    // The middles are in world units but the corners are local, so both ends are converted before
    // they are subtracted. Depth is dropped.
    const Vector3 way = pivot.toLocal(middleOf(to)) - pivot.toLocal(place);
    std::vector<Vector2> points = pointsOf({way.x, way.y}, lineType, midRate);
    // Moves the whole line, both ends included, so its shape stays the same.
    for (Vector2& each : points) each = each + up;
    const auto draw = [&](const char* name, const Color& color) {
        auto* const drawn = makeAt(name, *line, place)->add<Polyline>();
        drawn->points = points;
        drawn->width = 6;
        drawn->color = color;
        drawn->catchesPointer = false;
        return drawn;
    };
    constexpr Color grey{0x88 / 255.0f, 0x88 / 255.0f, 0x88 / 255.0f, 1}, green{0.6f, 0.8f, 0, 1};
    made->offLines.push_back(draw("off", grey));
    // The same colours as the border of an unlocked icon: green for a passive skill, white for an
    // active one.
    made->onLines.push_back(draw("on", to.skillData()->isPassive() ? green : Color{1, 1, 1, 1}));
    return made;
}

SkillTreeLine2::State SkillTreeLine2::getState() const {
    return childIcon && childIcon->isUnlocked() ? State::Enable : State::Disable;
}

void SkillTreeLine2::DoInvalidate() {
    const bool isLit = getState() == State::Enable;
    for (const auto& each : offLines) each->object()->setActive(!isLit);
    for (const auto& each : onLines) each->object()->setActive(isLit);
}

} // namespace game
