/*
 * Keeps a list of all layouts and turns the places that arrange() returns into anchored
 * rectangles. At the placing step of a frame, placeChanged goes through the running ones from the
 * deepest up, and place skips a group whose result equals the last one. Rebuilding skips that
 * comparison.
 */
#include "engine/ui/Layout.h"

#include <algorithm>

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(Layout, Component)

// Never destroyed: some objects live until the program has ended.
static std::vector<Layout*>& layouts() {
    static auto* layouts = new std::vector<Layout*>;
    return *layouts;
}

Layout::Layout() : index_(layouts().size()) {
    layouts().push_back(this);
}
Layout::~Layout() {
    // The last layout takes over the freed slot, so removal needs no search; its index must
    // follow. This also holds when the last one is being removed.
    layouts().back()->index_ = index_;
    layouts()[index_] = layouts().back();
    layouts().pop_back();
}

// --- Placing ---

bool Layout::Placed::operator==(const Placed& other) const {
    return child == other.child && corner.Equals(other.corner) && size.Equals(other.size);
}

void Layout::place(bool always) {
    const std::vector<Place> places = arrange();
    std::vector<Placed> placed;
    placed.reserve(places.size());
    for (const Place& each : places) placed.push_back({each.child->id, each.corner, each.size});
    // Compares with the last result, not with where the children are now: one moved by others
    // stays there until the result changes or a rebuild.
    if (placed == placed_ && !always) return;
    placed_ = std::move(placed);
    for (const Place& each : places) {
        Rect& rect = Rect::of(*each.child);
        rect.anchorMin = rect.anchorMax = {0, 1};
        rect.sizeDelta = each.size;
        const Vector2 pivot = each.size * rect.pivot;
        // Corners count downwards, anchored positions upwards, and the pivot lies within the
        // child: corner (10, 20), size (100, 40) and a middle pivot give (60, -40).
        rect.anchoredPosition = {each.corner.x + pivot.x, pivot.y - each.size.y - each.corner.y};
    }
}

void Layout::placeChanged() {
    struct Entry {
        std::ptrdiff_t depth;
        Ref<Layout> layout;
    };
    std::vector<Entry> running;
    for (Layout* each : layouts()) {
        if (!each->running()) continue;
        std::ptrdiff_t depth = 0;
        for (const SceneObject* up = each->object(); up; up = up->parent()) ++depth;
        running.push_back({depth, each});
    }
    // Deepest first, because an outer group reads the size that an inner one may just have given
    // itself.
    std::ranges::sort(running, std::greater(), &Entry::depth);
    for (const Entry& each : running) {
        FrameLoop::guarded("a layout", [&] { each.layout->place(false); });
    }
}

static const int placing = FrameLoop::placing.add(Layout::placeChanged);

void Layout::rebuildTree(SceneObject& object) {
    if (!object.activeSelf()) return;
    for (SceneObject* child : object.children()) rebuildTree(*child);
    if (auto* layout = object.get<Layout>()) layout->rebuild();
}

Vector2 Layout::preferredSize(SceneObject& object) {
    if (!object.getInTree<Graphic>()) return {};
    const auto* graphic = object.get<Graphic>();
    // An object with a layout answers with its present size, so its own layout has to run before
    // that of its parent.
    return graphic && !object.get<Layout>() ? graphic->preferredSize() : Rect::of(object).size();
}

} // namespace game
