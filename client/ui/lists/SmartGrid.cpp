/*
 * Shows a long list through a few cells that are moved along and filled anew as the player
 * scrolls. A provider gives the data; Refresh finds the lines in sight, sizes the grid for the
 * whole list, gets enough cells and fills them, and arrange then tells the layout where they
 * stand. shown_ holds the lines that were last provided for, so that a Refresh without force can
 * stop early. Init settles the axis and the template and has to come before any of this. Sizes are
 * read through along(), the way lines follow one another, and across(), the way cells do within a
 * line.
 */
#include "client/ui/lists/SmartGrid.h"

#include <algorithm>
#include <cmath>

#include "client/ui/lists/CellFilling.h"
#include "client/ui/lists/ListEmblem.h"
#include "core/log/Logger.h"
#include "core/log/StepTime.h"
#include "core/text/Format.h"
#include "engine/look/AutoLayout.h"
#include "engine/templates/Authored.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"
#include "engine/ui/layout/LayoutElement.h"

namespace game {

AUTHORED(SmartGrid, GridLayout, optional(scroll), optional(title), optional(itemTemplate), localScale,
         optional(nothing), keepInitialSize, reverse, fromBottom, controlScrollSize, scrollMaxSize,
         rebuildLayoutOnRefresh)

const std::shared_ptr<SmartGrid::NullProvider> SmartGrid::NullProvider::instance =
    std::make_shared<SmartGrid::NullProvider>();

static void noteTime(const char* step) {
    StepTime::check("CharacterWindow", step);
}

// --- Set-up ---

void SmartGrid::bare() {
    fixedColumns = 1; // as wide as the grid
    spacing = {8, 6};
    padding = Padding::all(8);
    ListCells::putIntoView(*object());
}

void SmartGrid::onCreate() {
    // An object that already has a Graphic keeps it; otherwise the image added here is wholly
    // transparent.
    if (!AddImageToSmartGrid || object()->get<Graphic>()) return;
    object()->add<Image>()->color = {0, 0, 0, 0};
}

void SmartGrid::Init() {
    // The flag is set before the work, so a call from within returns at once.
    if (std::exchange(inited_, true)) return;
    // A fixed number of columns wins and makes the lines rows. A fixed number of rows alone makes
    // them columns, and the authored axis counts only when neither is set.
    startAxis = fixedColumns > 0 || (fixedRows <= 0 && startAxis == Axis::Horizontal) ? Axis::Horizontal
                                                                                      : Axis::Vertical;
    if (!scroll && object()->parent()) scroll = object()->parent()->get<ScrollView>();
    // Taken before resize can change the rect, since this is the least size that contentSize keeps
    // to.
    initSize_.take(Rect::of(*object()));
    if (SceneObject* row = findTemplate(nullptr)) {
        row->setActive(false);
        return;
    }
    // Without a single template the children themselves are the first cells, hidden until Refresh
    // needs them.
    for (SceneObject* child : object()->children()) {
        if (child == title || child == nothing) continue;
        cells_.all.push_back(child);
        child->setActive(false);
    }
}

// The only child is what the others are made from; several are the first cells.
SceneObject* SmartGrid::findTemplate(SceneObject* (*make)(SceneObject& list)) {
    // Once there are cells without a template the answer stays null, so a grid that began with
    // several children does not get a template afterwards.
    if (itemTemplate || !cells_.all.empty()) return itemTemplate;
    auto children = object()->children();
    std::erase_if(children, [this](SceneObject* child) { return child == title || child == nothing; });
    if (children.size() == 1) {
        itemTemplate = children[0];
    } else if (children.empty() && make) {
        itemTemplate = make(*object());
    }
    return itemTemplate;
}

// The size, with that of the cell where it has none.
static Vector2 completed(const Vector2& size, SceneObject& cell) {
    const Vector2 own = Rect::of(cell).size(), preferred = Layout::preferredSize(cell);
    // Each axis is settled by itself: a size of {0, 40} and a preferred size of {120, 30} give
    // {120, 40}.
    return {size.x > 0        ? size.x
            : preferred.x > 0 ? preferred.x
                              : own.x,
            size.y > 0        ? size.y
            : preferred.y > 0 ? preferred.y
                              : own.y};
}

// What the template says nothing about follows from the first cell and, in columns, from the room.
void SmartGrid::measureCells() {
    SceneObject* cell = itemTemplate ? itemTemplate.get() : getFirst();
    // Init has already chosen startAxis, so the lines stay rows although fixedColumns is cleared
    // here.
    if (cell && cellSize.x <= 0 && AutoLayout::cellWidth(*cell) > 0)
        fixedColumns = 0; // as many as there is room for
    // This has to be remembered: the width worked out below makes cellSize.x positive, and the
    // next call could no longer tell it from an authored one.
    fillsWidth_ = fillsWidth_ || (cellSize.x <= 0 && fixedColumns > 0);
    const bool isMeasured = cellSize.y > 0 && (cellSize.x > 0 || fillsWidth_);
    if (cell && !isMeasured) cellSize = completed(cellSize, *cell);
    if (fillsWidth_) {
        const auto columns = static_cast<float>(fixedColumns);
        // One spacing is added because the last column has none after it. A room of 308 with 2
        // columns and a spacing of 8 gives 316 / 2 - 8 = 150, and 150 + 8 + 150 is 308 again.
        cellSize.x = std::max(1.0f, (inner().x + spacing.x) / columns - spacing.x);
    }
    // New cells then have their size before they are filled.
    if (itemTemplate) Rect::of(*itemTemplate).setSize(cellSize);
}

// --- Data ---

void SmartGrid::SetData(ProviderSlot<IDataProvider> provider, bool refresh) {
    provider_ = std::move(provider);
    // Even without force an empty list hides its cells here, but while the same lines are in sight
    // the cells keep what they show.
    Refresh(refresh);
}

void SmartGrid::SetData3(std::function<int32_t()> getCount,
                         std::function<void(int32_t, SceneObject&, bool)> setter) {
    SetData(std::make_shared<DataProvider3>(std::move(getCount), std::move(setter)), true);
}

void SmartGrid::Clear() {
    SetData(NullProvider::instance, true);
}

// --- Where it is scrolled to ---

float SmartGrid::lineStep() const {
    // At least 1, because the line calculations divide by it.
    return std::max(1.0f, cellSize.*along() + spacing.*along());
}
float SmartGrid::viewLength() const {
    return (scroll ? scroll->view().size() : getSize()).*along();
}

// The way from the beginning of the first line to that of the view.
float SmartGrid::scrolledBy() const {
    // Needs a scroll view, which the callers check. With the top of the grid at the top of the
    // view and a padding of 8 the result is -8, as the first line still begins 8 further down.
    const Rect& own = Rect::of(*object());
    const Rect& view = scroll->view();
    if (!grid_vertical()) {
        return view.low().x - view.toLocal(own.min()).x - static_cast<float>(padding.left);
    }
    return fromBottom ? view.low().y - view.toLocal(own.min()).y - static_cast<float>(padding.bottom)
                      : view.toLocal(own.max()).y - view.high().y - static_cast<float>(padding.top);
}

int32_t SmartGrid::calcLineCount() const {
    // Rounds up, so that a line begun counts as a whole one: 10 data at 3 per line make 12 / 3 = 4
    // lines.
    const int32_t per = calcCountPerLine();
    return (provider_.count() + per - 1) / per;
}
int32_t SmartGrid::calcViewLineCount() const {
    // The spare line covers a view that cuts through a line at both ends. A view of 200 with a
    // step of 46 gives 5 + 1 = 6.
    return static_cast<int32_t>(std::ceil(viewLength() / lineStep())) + 1;
}
int32_t SmartGrid::lastStart() const {
    // With 20 lines and 6 in the view the last start is 16. The cells then reach beyond the data,
    // and fillCells deals with those places.
    return std::max(0, calcLineCount() - calcViewLineCount() + 2);
}

int32_t SmartGrid::calcStartViewLine() const {
    constexpr float unseen = 0.1f; // so little of a line does not count
    // A grid that fits into its view begins at its first line.
    if (!scroll || viewLength() >= getSize().*along()) return 0;
    // The allowance also absorbs rounding: scrolled by 45.95 with a step of 46, the second line is
    // the first one in sight.
    const float lines = (scrolledBy() + unseen) / lineStep();
    // Limited while it is still a float, so that a huge quotient cannot overflow the conversion.
    return lines > 0 ? static_cast<int32_t>(std::min(lines, static_cast<float>(lastStart()))) : 0;
}

void SmartGrid::setPos(int32_t idx) {
    if (!scroll || !scroll->content || provider_.count() == 0 || idx >= provider_.count()) return;
    // A negative idx ends up at the first line, while one beyond the data has already returned.
    const int32_t line = std::clamp(idx / calcCountPerLine(), 0, lastStart());
    const float padded = grid_vertical() ? static_cast<float>(fromBottom ? padding.bottom : padding.top)
                                         : static_cast<float>(padding.left);
    const float way = (line > 0 ? static_cast<float>(line) * lineStep() : -padded) - scrolledBy();
    Vector2 move;
    // Rows counted from the top come into sight as the content moves up, which is positive y. Rows
    // from the bottom and columns need the content to move down or left.
    move.*along() = grid_vertical() && !fromBottom ? way : -way;
    scroll->moveContent(move);
    Refresh(false);
}

// Unlike setPos this does not refresh; the cells follow in onLateFrame.
void SmartGrid::setPos2(Vector2 pos) {
    if (!scroll || provider_.count() == 0) return;
    scroll->stop();
    scroll->setNormalizedPosition(pos);
}
Vector2 SmartGrid::GetScrollPos() const {
    return scroll ? scroll->normalizedPosition() : Vector2();
}

// --- How large ---

Vector2 SmartGrid::getSize() const {
    return Rect::of(*object()).size();
}

Vector2 SmartGrid::contentSize() const {
    const int32_t lines = calcLineCount() + (hasTitle() ? 1 : 0);
    Vector2 cells;
    cells.*across() = static_cast<float>(calcCountPerLine());
    cells.*along() = static_cast<float>(lines);
    // There is one gap fewer than there are cells: 3 lines of 40 with a spacing of 6 take 3 * 46 -
    // 6 = 132. Without lines this would be negative, hence the limit of 0 below.
    Vector2 size = cells * (cellSize + spacing) - spacing;
    size = {std::max(0.0f, size.x) + static_cast<float>(padding.left + padding.right),
            std::max(0.0f, size.y) + static_cast<float>(padding.top + padding.bottom)};
    if (!keepInitialSize) return size;
    const Vector2 least = initSize_.of(Rect::of(*object()));
    return {std::max(size.x, least.x), std::max(size.y, least.y)};
}

void SmartGrid::setInitSize(Vector2 size) {
    // Init comes first, as its own measuring would otherwise replace the given size later.
    Init();
    initSize_.set(Rect::of(*object()), size);
}

LayoutSize SmartGrid::layoutWidth() {
    return {-1, contentSize().x, -1};
}
LayoutSize SmartGrid::layoutHeight() {
    return {-1, contentSize().y, -1};
}

void SmartGrid::fitScroll(Vector2 size) {
    Rect& view = Rect::of(*scroll->object());
    const Vector2 present = view.size();
    // With a scrollMaxSize of {0, 300} a grid of {200, 450} leaves the view its width and makes it
    // 300 high.
    const Vector2 wanted{scrollMaxSize.x > 0 ? std::min(size.x, scrollMaxSize.x) : present.x,
                         scrollMaxSize.y > 0 ? std::min(size.y, scrollMaxSize.y) : present.y};
    view.setSize(wanted);
    if (auto* element = scroll->object()->get<LayoutElement>()) {
        element->minWidth = wanted.x;
        element->minHeight = wanted.y;
    }
}

// True when it has another size now.
bool SmartGrid::resize() {
    Rect& rect = Rect::of(*object());
    const Vector2 before = rect.size(), least = initSize_.of(rect);
    // The size taken by Init may still have been 0 along an axis. The first resize then takes it
    // again, before the rect gets its new size.
    if (!std::exchange(sized_, true) && (least.x == 0 || least.y == 0)) initSize_.take(rect);
    Vector2 size = contentSize();
    if (scroll && controlScrollSize) fitScroll(size);
    // A rect stretched between its anchors keeps its size across the lines. It is read again
    // because fitScroll may just have changed the view around it.
    if (rect.anchorMin.*across() != rect.anchorMax.*across()) size.*across() = rect.size().*across();
    rect.setSize(size);
    return !size.Equals(before);
}

// --- Cells ---

void SmartGrid::Refresh(bool force) {
    Init();
    if (scroll) ListEmblem::show(*this);
    noteTime("invalidate1");
    if (force) measureCells();
    const int32_t all = provider_.count();
    IEmptyChecker* checker = emptyChecker_.get();
    if (nothing) nothing->setActive(checker ? checker->isEmpty() : all == 0);
    if (all == 0 && !emptySetter_.get()) {
        // calcViewLineCount gives at least 1, so the next data differs from this and is shown even
        // without force.
        shown_.lines = 0;
        if (sized_) resize(); // there is nothing left to scroll
        return cells_.hide();
    }
    const Shown inSight{calcStartViewLine(), calcViewLineCount(), calcCountPerLine()};
    // This is where the call of each frame usually ends. A different count alone does not get past
    // it, so changed data needs force.
    if (inSight == shown_ && !force) return;

    const bool resized = resize();
    // Counted again, since resize may have changed the view and the room for columns.
    shown_ = {inSight.start, calcViewLineCount(), calcCountPerLine()};
    const int32_t viewObjs = shown_.lines * shown_.perLine;
    noteTime("invalidate2");
    // With 6 lines of 3 and 10 data there are 10 cells, but 18 when an empty setter wants the
    // places without data too.
    reserveObj(emptySetter_.get() ? viewObjs : std::min(viewObjs, all), shown_.perLine * shown_.start);
    noteTime("invalidate3");
    fillCells(force);
    noteTime("invalidate4");
    if (scroll) resized || rebuildLayoutOnRefresh ? rebuild() : object()->touch();
    noteTime("invalidate5");
    // Goes back to the line that was first in sight. The Refresh within it is not forced and
    // returns once the same lines are in sight.
    if (resized) setPos(objStartIdx_);
}

// Provides enough cells. They are rotated as the list scrolls, so that a cell keeps its data as long as it is
// in sight.
void SmartGrid::reserveObj(int32_t needObjNum, int32_t objStartIdx) {
    const int32_t way = objStartIdx - std::exchange(objStartIdx_, objStartIdx);
    auto& all = cells_.all;
    if (std::abs(way) < static_cast<int32_t>(all.size())) {
        // From index 6 to 9 with 12 cells, the first three go to the end and get 18 to 20, while
        // the cell that showed 9 is now the first. After a jump of as many places as there are
        // cells, none could keep its data.
        std::rotate(all.begin(), way >= 0 ? all.begin() + way : all.end() + way, all.end());
    }
    cells_.reserve(needObjNum, itemTemplate, *object(), localScale);
}

// Whatever fills a cell may change the grid and its data.
void SmartGrid::fillCells(bool force) {
    const bool glides = scroll && scroll->velocity.magnitude() > 0; // the player knows that others come
    const auto fillOne = glides ? fillLine : fillCell;
    // Kept for the whole loop because a Refresh from within a cell would change objStartIdx_. The
    // number of cells and the count are read anew each time, so that neither index goes beyond
    // what is left.
    const int32_t start = objStartIdx_;
    for (int32_t i = 0; i < static_cast<int32_t>(cells_.all.size()); ++i) {
        SceneObject* cell = cells_.all[i];
        if (!cell || !cell->activeSelf()) continue;
        const int32_t all = provider_.count(), idx = start + i;
        if (idx < all) {
            // With reverse and 10 data, place 3 shows number 6.
            fillOne(*cell, [&] { provider_.get()->Set(reverse ? all - 1 - idx : idx, *cell, force); });
        } else if (IEmptySetter* setter = emptySetter_.get()) {
            setter->SetEmpty(*cell);
        } else {
            cell->setActive(false);
        }
    }
}

std::vector<Layout::Place> SmartGrid::arrange() {
    std::vector<Place> places;
    if (!inited_) return places;
    // The grid may have become wider or narrower since the last Refresh.
    if (fillsWidth_) measureCells();
    const int32_t per = calcCountPerLine();
    const Vector2 step = cellSize + spacing, size = getSize();
    Vector2 free;
    // What the cells leave over: a room of 320 with 2 cells of 150 and a spacing of 8 has 320 -
    // 316 + 8 = 12 free, and an alignment of 0.5 moves them by 6. Along the lines it stays 0.
    free.*across() = inner().*across() - step.*across() * static_cast<float>(per) + spacing.*across();
    const Vector2 from = Vector2(padding.left, padding.top) + free * Vector2(alignment.x, 1 - alignment.y);
    const auto put = [&](SceneObject* child, int32_t line, int32_t place, Vector2 cell) {
        Vector2 at;
        at.*along() = static_cast<float>(line);
        at.*across() = static_cast<float>(place);
        Vector2 corner = from + at * step;
        if (fromBottom && grid_vertical()) {
            // Corners are measured from the top. In a height of 200 with a padding of 8, a step of
            // 46 and cells of 40, the second row begins at 200 - 8 - 46 - 40 = 106.
            corner.y = size.y - static_cast<float>(padding.bottom) - at.y * step.y - cellSize.y;
        }
        places.push_back({child, corner, cell});
    };
    if (hasTitle()) {
        Vector2 whole = cellSize;
        whole.*across() = step.*across() * static_cast<float>(per) - spacing.*across();
        // The title takes the first line in sight, so it moves along with the cells, which begin
        // one line later.
        put(title, shown_.start, 0, whole);
    }
    const int32_t first = shown_.start + (hasTitle() ? 1 : 0);
    places.reserve(cells_.all.size() + 1);
    for (int32_t i = 0; i < static_cast<int32_t>(cells_.all.size()); ++i) {
        SceneObject* cell = cells_.all[i];
        // The place follows from the position in cells_, so a hidden cell leaves a gap and the
        // others do not move up.
        if (cell && cell->activeSelf()) put(cell, first + i / per, i % per, cellSize);
    }
    return places;
}

SceneObject* SmartGrid::getFirstActivated() const {
    const auto at =
        std::ranges::find_if(cells_.all, [](SceneObject* each) { return each && each->activeSelf(); });
    return at == cells_.all.end() ? nullptr : at->get();
}
bool SmartGrid::IsDataShowing(const std::function<bool(SceneObject&)>& test) const {
    return std::ranges::any_of(cells_.all,
                               [&](SceneObject* each) { return each && each->activeSelf() && test(*each); });
}

// --- Each frame ---

void SmartGrid::onStart() {
    Refresh(true);
}
void SmartGrid::onLateFrame() {
    // Without a scroll view nothing is looked up each frame, and changes show only through a call
    // of Refresh.
    if (scroll) Refresh(false);
}

} // namespace game
