/*
 * Collects helpers for object trees, layout, timed effects, experience bars and pictures; they
 * keep no state between calls. Timed work is done by routines: AddExp and showDropdownOnLayer
 * start theirs on the slider or dropdown itself, while delayed and HideAfter leave the start to
 * the caller. For an experience bar, AddExp starts runExp, which works out the amount for each
 * frame and passes it to SetExpRate, where the level table turns it into the slider's value.
 */
#include "client/ui/helpers/EngineHelper.h"

#include <algorithm>
#include <utility>

#include "client/ui/helpers/GUIHelper.h"
#include "core/text/TextUtil.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Collider.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"

namespace game {

// --- Shown and hidden ---

void EngineHelper::SetEnable(SceneObject* object, bool val) {
    if (!object) return;
    // Overwrites the colour of the images, tint and alpha included, so a colour of their own does
    // not come back on enabling.
    const Color color = val ? Color{1, 1, 1, 1} : Color{0.5f, 0.5f, 0.5f, 1};
    for (Image* image : object->allInTree<Image>()) image->color = color;
    if (auto* collider = object->get<Collider>()) collider->setEnabled(val);
}

void EngineHelper::InvalidateBtn(SceneObject* object, bool show, bool enable) {
    if (setActive(object, show)) SetEnable(object, enable);
}

// --- The tree ---

SceneObject* EngineHelper::createChild(SceneObject* parent, std::string name, const Vector3& pos) {
    SceneObject* const made = SceneObject::create(std::move(name), parent);
    made->setLocalPosition(pos);
    return made;
}
// Drops whatever offset and scale the child had before. Rotation and layer are left to the caller,
// and only the addChild for plain objects sets them.
static void place(SceneObject* parent, SceneObject* child) {
    child->setParent(parent, false);
    child->setLocalPosition({});
    child->setLocalScale(Vector3::one);
}

void EngineHelper::addChild(SceneObject* parent, SceneObject* child) {
    if (!parent || !child) return;
    place(parent, child);
    child->setLocalRotation({});
    // Reaches only the child itself; setLayer is the one that goes through a whole tree.
    child->layer = parent->layer;
}

void EngineHelper::addChild(Layout* grid, SceneObject* child) {
    if (grid && child) place(grid->object(), child);
}

void EngineHelper::destroyAllChilds(SceneObject* parent) {
    if (!parent) return;
    const auto children = parent->children();
    // Goes from the last to the first and hides each child before destroy, so that it no longer
    // shows even if its removal comes later.
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        (*child)->setActive(false);
        (*child)->destroy();
    }
}

void EngineHelper::destroyAllChilds(Component* grid) {
    if (grid) destroyAllChilds(grid->object());
}

// Searches depth first and ignores case, and the object itself counts. Of two matches, one deep
// below the first child wins over the second child itself.
SceneObject* EngineHelper::findChild(SceneObject* object, std::string_view name) {
    if (!object || equalsIgnoreCase(object->name, name)) return object;
    for (SceneObject* child : object->children()) {
        if (SceneObject* found = findChild(child, name)) return found;
    }
    return nullptr;
}

// Climbs to the root and joins the names on the way back, so an icon in a panel below a root gives
// "root/panel/icon" with the token "/".
std::string EngineHelper::getPath(const SceneObject* object, std::string_view token) {
    if (!object) return "";
    const SceneObject* const parent = object->parent();
    return parent ? getPath(parent, token) + std::string(token) + object->name : object->name;
}
int32_t EngineHelper::GetActiveChildCount(const SceneObject* object) {
    if (!object) return 0;
    // Asks for each child's own switch, so children count even while a parent is hidden.
    return static_cast<int32_t>(std::ranges::count_if(object->children(), &SceneObject::activeSelf));
}

void EngineHelper::setLayer(int32_t newLayer, SceneObject* object) {
    if (!object) return;
    object->layer = newLayer;
    for (SceneObject* child : object->children()) setLayer(newLayer, child);
}

// --- Layout ---

void EngineHelper::rebuildLayoutSafe(Component* component) {
    if (component) Layout::rebuildTree(*component->object());
}

// Sets the pair side by side around 0, for pivots in the middle. With widths of 100 and 60 and no
// space, from is -80, a goes to -30 and b to 50.
static void layout(Rect& a, Rect& b, float aw, float bw, float space, float shownWidth) {
    const float from = -(aw + bw + space) / 2;
    a.anchoredPosition.x = from + aw / 2 - space / 2;
    b.anchoredPosition.x = from + aw + shownWidth / 2 + space;
}

void EngineHelper::layoutAandB(Rect& a, Rect& b, float aw, float bw, float space) {
    layout(a, b, aw, bw, space, bw);
}
// For a b whose rectangle is wider than its content. With 100, 60 and no space, and b really 200
// wide, b goes to 120, so its left edge is at 20, just where layoutAandB has it for a width of 60.
void EngineHelper::layoutAandBleft(Rect& a, Rect& b, float aw, float bw, float space) {
    layout(a, b, aw, bw, space, b.size().x);
}

// --- Over time ---

Routine EngineHelper::delayed(float delay, std::function<void()> call) {
    co_await seconds(delay);
    call();
}

Routine EngineHelper::HideAfter(Ref<SceneObject> object, float delay) {
    co_await seconds(delay);
    setActive(object, false);
}

static Routine keepOnLayer(const Dropdown& dropdown, int32_t layer) {
    // Has no end of its own. It looks anew in each frame, because the list's canvas may appear
    // only later, when the dropdown opens.
    for (;; co_await nextFrame()) {
        if (auto* const list = dropdown.object()->getInTree<Canvas>()) list->sortingOrder = layer;
    }
}
void EngineHelper::showDropdownOnLayer(Dropdown* dropdown, int32_t layer) {
    if (dropdown && dropdown->object()->active()) dropdown->start(keepOnLayer(*dropdown, layer));
}

// --- Experience ---

void EngineHelper::SetExpRate(Slider* slider, int64_t cur, std::string_view expType, GradeType grade) {
    GUIHelper::setValue(slider, Data::LoadedTable<LevelTable>().GetExpRate(expType, cur, grade));
}

// The text and the callback are taken by value, since the routine goes on after AddExp has
// returned.
static Routine runExp(Ref<Slider> slider, int64_t cur, int64_t gain, std::string expType, GradeType grade,
                      std::function<void(int32_t)> onLevelUp, float duration) {
    const auto& levels = Data::LoadedTable<LevelTable>();
    int32_t level = levels.GetLevel(expType, cur, grade);
    // The slider may be destroyed on the way, which ends the loop.
    for (float elapsed = 0; slider;) {
        elapsed += FrameLoop::deltaTime();
        const bool over = elapsed >= duration;
        // From 100 with a gain of 50 over 2 seconds, the bar stands at 125 after 1 second. The
        // last step uses the exact sum, so rounding and a late frame leave no trace. A duration of
        // 0 is over at once and never gets to the division.
        const int64_t now = over ? cur + gain : cur + static_cast<int64_t>(double(gain) * elapsed / duration);
        const int32_t before = std::exchange(level, levels.GetLevel(expType, now, grade));
        // Called once a frame with the level reached: a gain that passes two levels within one
        // frame gives a single call with the higher one.
        if (level != before && onLevelUp) onLevelUp(level);
        EngineHelper::SetExpRate(slider, now, expType, grade);
        if (over) co_return;
        co_await nextFrame();
    }
}

void EngineHelper::AddExp(Slider* slider, int64_t cur, int64_t gain, std::string expType, GradeType grade,
                          std::function<void(int32_t)> onLevelUp, float duration) {
    if (!slider) return;
    GUIHelper::setText(slider->object()->getInTree<Label>(), "+" + toText(gain));
    slider->start(runExp(slider, cur, gain, std::move(expType), grade, std::move(onLevelUp), duration));
}

// --- Pictures ---

Picture EngineHelper::ScaleTexture(const Picture& source, int32_t targetWidth, int32_t targetHeight) {
    Picture scaled(targetWidth, targetHeight);
    for (int32_t y = 0; y < targetHeight; ++y) {
        for (int32_t x = 0; x < targetWidth; ++x) {
            // The positions run from 0 to just below 1: a target width of 4 samples at 0, 0.25,
            // 0.5 and 0.75. With a width or height of 0 the loops do not reach the division.
            const float right = static_cast<float>(x) / static_cast<float>(targetWidth);
            const float up = static_cast<float>(y) / static_cast<float>(targetHeight);
            scaled.setPixel(x, y, source.sample(right, up));
        }
    }
    return scaled;
}

} // namespace game
