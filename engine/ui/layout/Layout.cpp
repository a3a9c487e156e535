/*
 * Finds out how large objects want to be and moves children to the places that a layout's arrange
 * gives them. widthOf and heightOf join the wishes of the enabled components of an object; place
 * fits the own size, arranges, and goes on into child layouts whose size it changed. Touched
 * objects are gathered between calls, and placeChanged then places the layouts they concern. Width
 * is settled before height, because a height can depend on it.
 */
#include "engine/ui/layout/Layout.h"

#include <algorithm>
#include <unordered_set>

#include "core/generic/Exception.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "engine/device/Screen.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"

namespace game {

AUTHORED(Layout, Component, padding, fitWidth, fitHeight)

Padding Padding::Parse(std::string_view text) {
    std::vector<int32_t> numbers;
    // Several spaces in a row are taken as one. One number holds for all sides, four for one side
    // each; any other count, none included, throws.
    for (const std::string_view each : split(text, ' ')) {
        if (!each.empty()) numbers.push_back(parse<int32_t>(each));
    }
    if (numbers.size() == 1) return all(numbers[0]);
    if (numbers.size() != 4) throw FormatException("no padding: " + std::string(text));
    return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

// --- Sizes ---

static LayoutSize sizeOf(SceneObject& object, LayoutSize (ILayoutElement::*ask)(), float present) {
    constexpr float LayoutSize::*numbers[] = {&LayoutSize::minimum, &LayoutSize::preferred,
                                              &LayoutSize::flexible};
    LayoutSize all;
    int32_t priorities[3] = {};
    for (ILayoutElement* element : object.all<ILayoutElement>()) {
        const auto* component = dynamic_cast<const Component*>(element);
        if (component && !component->enabled()) continue;
        const LayoutSize own = (element->*ask)();
        const int32_t priority = element->layoutPriority();
        // Each of the three numbers is settled by itself. A negative one is no wish; a higher
        // priority replaces a lower one, and among equals the largest counts. If a background
        // prefers 100 at priority 0 and a flow 80 at priority 1, the result is 80.
        for (int i = 0; i < 3; ++i) {
            float& known = all.*numbers[i];
            const float wanted = own.*numbers[i];
            if (wanted < 0 || (known >= 0 && priority < priorities[i])) continue;
            known = known >= 0 && priority == priorities[i] ? std::max(known, wanted) : wanted;
            priorities[i] = priority;
        }
    }
    // Where nobody has a wish, the object keeps its present size.
    if (all.minimum < 0 && all.preferred < 0 && all.flexible < 0) return {present, present, 0};
    all.minimum = std::max(all.minimum, 0.0f);
    // Done after the minimum is known, so that the preferred size is never below it.
    all.preferred = std::max(all.preferred, all.minimum);
    all.flexible = std::max(all.flexible, 0.0f);
    return all;
}

LayoutSize Layout::widthOf(SceneObject& object) {
    return sizeOf(object, &ILayoutElement::layoutWidth, Rect::of(object).size().x);
}
LayoutSize Layout::heightOf(SceneObject& object) {
    return sizeOf(object, &ILayoutElement::layoutHeight, Rect::of(object).size().y);
}

Vector2 Layout::preferredSize(SceneObject& object) {
    // An object that has nothing to draw in its tree takes no room.
    if (!object.getInTree<Graphic>()) return {};
    Rect& rect = Rect::of(object);
    const Vector2 size = rect.size();
    const float width = widthOf(object).preferred;
    // This question changes the object: the width has to be really set before the height is asked,
    // as wrapped content is measured by it.
    if (size.x != width) rect.setSize({width, size.y});
    return {width, heightOf(object).preferred};
}

Vector2 Layout::inner() const {
    const Vector2 size = Rect::of(*object()).size();
    return {size.x - static_cast<float>(padding.left + padding.right),
            size.y - static_cast<float>(padding.top + padding.bottom)};
}

std::vector<SceneObject*> Layout::elements() const {
    std::vector<SceneObject*> elements = object()->children();
    // Leaves out inactive children and those that ask to be ignored, so the result can be shorter
    // than the list of children.
    std::erase_if(elements, [](const SceneObject* child) {
        const auto* element = child->activeSelf() ? child->get<LayoutElement>() : nullptr;
        return !child->activeSelf() || (element && element->ignoreLayout);
    });
    return elements;
}

// --- Placing ---

bool Layout::Placed::operator==(const Placed& other) const {
    return child == other.child && corner.Equals(other.corner) && size.Equals(other.size);
}

void Layout::place(bool always) {
    Rect& own = Rect::of(*object());
    // The width goes first, since the height below is asked with it in place.
    if (fitWidth) own.setSize({widthOf(*object()).preferred, own.size().y});
    if (fitHeight) own.setSize({own.size().x, heightOf(*object()).preferred});
    const std::vector<Place> places = arrange();
    std::vector<Placed> placed;
    placed.reserve(places.size());
    for (const Place& each : places) placed.push_back({each.child->id, each.corner, each.size});
    // The same result as last time ends the work here, which lets repeated passes come to rest. A
    // child that something else has moved is therefore put back only with always.
    if (placed == placed_ && !always) return;
    placed_ = std::move(placed);
    for (const Place& each : places) {
        Rect& rect = Rect::of(*each.child);
        // Compared before the size is set below; afterwards the two would always be equal.
        const bool resized = !rect.size().Equals(each.size);
        rect.setAnchors({0, 1}, {0, 1});
        rect.setSizeDelta(each.size);
        const Vector2 pivot = each.size * rect.pivot;
        // Corners count downwards from the top left, anchored positions upwards and to the pivot.
        // Corner (10, 20), size (100, 40) and a pivot in the middle give x = 10 + 50 = 60 and y =
        // 20 - 40 - 20 = -40.
        rect.anchoredPosition = {each.corner.x + pivot.x, pivot.y - each.size.y - each.corner.y};
        auto* inner = resized ? each.child->get<Layout>() : nullptr;
        if (inner && inner->enabled()) inner->place(false);
    }
}

// What has changed counts for all groups around it, and for those below it that follow its size. The changes
// that this makes itself are looked at again, so that nobody sees half of them.
void Layout::placeChanged() {
    constexpr int most = 4; // what goes on changing waits for the next frame
    for (int i = 0; i < most && placeTouched(); ++i) {
    }
}

// All layouts that a change since the last call may concern.
static std::vector<Ref<Layout>> takeTouchedLayouts() {
    std::unordered_set<SceneObject*> seen;
    std::vector<Ref<Layout>> changed;
    const auto look = [&](SceneObject* object) {
        // Keeps a layout from being listed twice and ends the walk upwards where an earlier one
        // has already been.
        if (!seen.insert(object).second) return false;
        auto* layout = object->get<Layout>();
        if (layout && layout->running()) changed.push_back(layout);
        if (auto* scroll = object->get<ScrollView>()) scroll->wake();
        return true;
    };
    for (const auto& [object, below] : SceneObject::takeTouched()) {
        // Every object above counts, because its layout may depend on the size of what was
        // touched.
        for (SceneObject* up = object; up && look(up);) up = up->parent();
        if (!below) continue;
        for (const Layout* each : object->allInTree<Layout>()) look(each->object());
        for (const ScrollView* each : object->allInTree<ScrollView>()) look(each->object());
    }
    return changed;
}

static std::ptrdiff_t depthOf(const Ref<Layout>& layout) {
    std::ptrdiff_t depth = 0;
    for (const SceneObject* up = layout->object(); up; up = up->parent()) ++depth;
    return depth;
}

bool Layout::placeTouched() {
    std::vector<Ref<Layout>> changed = takeTouchedLayouts();
    // An outer layout asks for the sizes of those inside it, so these have to be settled before.
    // Layouts of equal depth keep their order.
    std::ranges::stable_sort(changed, std::greater(), depthOf); // the innermost first
    for (const auto& each : changed) {
        // Placing one layout may destroy another in the list, so each reference is checked when
        // its turn comes.
        if (each) FrameLoop::guarded("a layout", [&] { each->place(false); });
    }
    return !changed.empty();
}

// These two exist for their initializers, which sign up the functions when the program starts.
static const int placing = FrameLoop::placing.add(Layout::placeChanged);
static const int resizing = Screen::resized.add([] {
    // A new screen size concerns everything, so each root is touched together with all that is
    // below it.
    for (SceneObject* root : Scenes::roots()) root->touch(true);
});

void Layout::rebuildTree(SceneObject& object) {
    if (!object.activeSelf()) return;
    // Children come first, so that a layout is rebuilt after those inside it. An inactive object
    // ends the walk for its whole branch.
    for (SceneObject* child : object.children()) rebuildTree(*child);
    auto* layout = object.get<Layout>();
    if (layout && layout->enabled()) layout->rebuild();
}

} // namespace game
