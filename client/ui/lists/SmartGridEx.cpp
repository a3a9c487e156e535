/*
 * Shows a list whose rows differ in height, with rows only for the part in sight. measure adds the
 * heights up in starts_, and the rows in sight, their places and the length of the content are all
 * read from there. Refresh measures and resizes when forced or when the count has changed, then
 * fills the rows if others are in sight. After it, onLateFrame checks whether the list is pulled
 * far enough past its upper end to ask for more data. Such a request stops scrolling until
 * setSource brings the answer.
 */
#include "client/ui/lists/SmartGridEx.h"

#include <algorithm>

#include "client/ui/lists/CellFilling.h"
#include "client/ui/lists/SmartGridExFreeSize.h"
#include "engine/device/Input.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(SmartGridEx, Layout, optional(itemTemplate), localScale, optional(nothing), keepInitialSize,
         fromBottom, spacing)
AUTHORED(SmartGridExFreeSize, SmartGridEx)

void SmartGridEx::bare() {
    fromBottom = true;
    spacing = 4;
    ListCells::putIntoView(*object());
}

void SmartGridEx::Init() {
    if (std::exchange(inited_, true)) return;
    scroll_ = object()->getInParents<ScrollView>();
    initSize_.take(Rect::of(*object()));
    if (SceneObject* row = findTemplate()) row->setActive(false);
}

SceneObject* SmartGridEx::findTemplate() {
    for (SceneObject* child : object()->children()) {
        // An authored template wins; otherwise it is the first child other than nothing.
        if (!itemTemplate && child != nothing) itemTemplate = child;
    }
    return itemTemplate;
}

// --- Data ---

void SmartGridEx::setSource(ProviderSlot<IDataGetter> provider, MoreData moreData, int32_t remainCount) {
    provider_ = std::move(provider);
    onLoadMoreData_ = std::move(moreData);
    remainCount_ = remainCount;
    // Any data set while a request is open counts as its answer. resize uses this to tell rows
    // added above from rows added below.
    olderCame_ = std::exchange(isLoadingMoreData_, false);
    if (olderCame_ && scroll_) scroll_->setEnabled(true);
}

void SmartGridEx::SetData(ProviderSlot<IDataGetter> provider, bool refresh) {
    setSource(std::move(provider), {}, 0);
    // Without refresh the rows are measured again only if the count differs, so new data of the
    // same count needs it.
    Refresh(refresh);
}

void SmartGridEx::askForMore() {
    const float pull = Input::wheel() == 0 ? 60 : 1; // so far past its end: the wheel hardly moves it there
    if (isLoadingMoreData_ || remainCount_ <= 0 || !onLoadMoreData_ || !keepInitialSize) return;
    // aboveView is negative while the list is pulled down: -75 is far enough for a pull of 60, -40
    // is not.
    if (aboveView() > -pull) return;
    // Set before asking, because an answer that comes at once clears it in setSource. Set
    // afterwards, it would stay on and block later requests.
    isLoadingMoreData_ = true;
    scroll_->setEnabled(false);
    const MoreData ask = onLoadMoreData_; // the answer may come at once, with another one
    ask(provider_.count());
}

// --- Heights ---

void SmartGridEx::measure() {
    const IDataGetter* source = provider_.get();
    const int32_t count = provider_.count();
    // The single 0 means that no row is measured, and it stays so when there is no template.
    starts_.assign(1, 0);
    width_ = 0;
    if (!itemTemplate) return;
    auto* probe = itemTemplate->get<ILayoutItem>();
    const Vector2 same = probe ? Vector2() : Rect::of(*itemTemplate).size();
    starts_.reserve(count + 1);
    for (int32_t i = 0; i < count; ++i) {
        const Vector2 size = probe ? probe->getLayoutSize(source->Get(i)) : same;
        // Heights of 20 and 30 with a spacing of 4 give starts_ of 0, 24 and 58. The last one is
        // the end, with a gap that total() takes off again.
        starts_.push_back(starts_.back() + size.y + spacing);
        width_ = std::max(width_, size.x);
    }
}

float SmartGridEx::getLength(int32_t dataIdx) const {
    // An index of -1 gives 0 and one beyond the list gives the whole length. With the heights 20
    // and 30, index 1 gives 58 - 2 * 4 = 50.
    const int32_t rows = std::clamp(dataIdx + 1, 0, measured());
    return starts_[rows] - static_cast<float>(rows) * spacing;
}

Vector2 SmartGridEx::contentSize() const {
    const Vector2 size{width_ + static_cast<float>(padding.left + padding.right),
                       total() + static_cast<float>(padding.top + padding.bottom)};
    const Vector2 least = initSize_.of(Rect::of(*object()));
    return {std::max(size.x, least.x), std::max(size.y, least.y)};
}

void SmartGridEx::setInitSize(Vector2 size) {
    // Init would otherwise measure later and replace this size.
    Init();
    initSize_.set(Rect::of(*object()), size);
}
LayoutSize SmartGridEx::layoutWidth() {
    return {-1, contentSize().x, -1};
}
LayoutSize SmartGridEx::layoutHeight() {
    return {-1, contentSize().y, -1};
}

// --- Where it is scrolled to ---

// What is hidden above and below the view; negative while the list is pulled past that end.
float SmartGridEx::aboveView() const {
    const Rect& view = scroll_->view();
    return view.toLocal(Rect::of(*object()).max()).y - view.high().y;
}
float SmartGridEx::belowView() const {
    const Rect& view = scroll_->view();
    return view.low().y - view.toLocal(Rect::of(*object()).min()).y;
}

float SmartGridEx::edge() const {
    if (!fromBottom) return static_cast<float>(padding.bottom);
    // Rows that do not fill the grid stand at its bottom: a room of 300 with 120 of rows leaves
    // 180 above them, besides the padding.
    const float free = inner().y - total();
    return static_cast<float>(padding.top) + std::max(0.0f, free);
}
float SmartGridEx::viewHeight() const {
    return (scroll_ ? scroll_->view() : Rect::of(*object())).size().y;
}

int32_t SmartGridEx::calcStartViewLine() const {
    if (!scroll_ || measured() == 0) return 0;
    const float hidden = (fromBottom ? aboveView() : belowView()) - edge();
    // Kept within the rows, so that a list pulled past an end still shows its first or last ones.
    const float from = std::clamp(hidden, 0.0f, std::max(0.0f, total() - viewHeight()));
    // Finds the first row that begins after this point; the one before it is the first in sight.
    // With starts of 0 and 24, a point of 30 gives row 1. The end is left out of the search, so
    // the result is a row that exists.
    const auto next = std::upper_bound(starts_.begin(), starts_.end() - 1, from);
    return static_cast<int32_t>(next - starts_.begin()) - 1;
}

// The number of lines that come into sight before the first one is gone.
int32_t SmartGridEx::calcViewLineCount() const {
    if (measured() == 0) return 0;
    const int32_t start = calcStartViewLine();
    // The far edge of the view at the moment the first row has gone. With rows of 20, a spacing of
    // 4 and a view of 40 this is 24 + 40 = 64, so from row 0 on three rows are needed, the next
    // beginning at 72.
    const float end = starts_[start + 1] + viewHeight();
    const auto last = std::lower_bound(starts_.begin() + start + 1, starts_.end() - 1, end);
    return static_cast<int32_t>(last - starts_.begin()) - start;
}

void SmartGridEx::setPos(int32_t idx) {
    if (!scroll_ || provider_.count() == 0) return;
    // The rows before it with the gaps between them: for idx 2 and heights of 20 and 30 this is 50
    // + 4 = 54.
    const float way = idx > 0 ? getLength(idx - 1) + spacing * static_cast<float>(idx - 1) : 0;
    const float height = Rect::of(*object()).size().y;
    scroll_->stop();
    scroll_->setNormalizedPosition(
        {scroll_->normalizedPosition().x, height > 0 ? std::min(1.0f, way / height) : 0});
    Refresh(false);
}

// Rows that come at the far end move nothing that is in sight.
void SmartGridEx::resize() {
    if (!keepInitialSize) return;
    Rect& rect = Rect::of(*object());
    Vector2 size = contentSize();
    if (rect.anchorMin.x != rect.anchorMax.x) size.x = rect.size().x;
    if (!scroll_) return rect.setSize(size);
    // Both are taken before the size changes, and the content is then moved by the difference. If
    // 100 were hidden above and it is 130 afterwards, it moves by -30.
    const float above = aboveView(), below = belowView();
    rect.setSize(size);
    // New rows are added above when the first data is the lowest, or when older data was asked
    // for. What is hidden below then has to stay the same, otherwise what is hidden above.
    const bool keepsLower = !fromBottom || std::exchange(olderCame_, false);
    scroll_->moveContent({0, keepsLower ? belowView() - below : above - aboveView()});
}

// --- Rows ---

void SmartGridEx::Refresh(bool force) {
    Init();
    const int32_t count = provider_.count();
    if (nothing) nothing->setActive(count == 0);
    if (count == 0) {
        starts_.assign(1, 0);
        lastStartLine_ = -1;
        return rows_.hide();
    }
    if (force || measured() != count) {
        measure();
        resize();
        // No row has this number, so the comparison below fails and the rows are filled.
        lastStartLine_ = -1;
    }
    const int32_t start = calcStartViewLine(), inSight = calcViewLineCount();
    if (start == lastStartLine_ && inSight == shownRows_) return;
    rows_.reserve(inSight, itemTemplate, *object(), localScale);
    lastStartLine_ = start;
    shownRows_ = inSight;
    for (int32_t i = 0; i < static_cast<int32_t>(rows_.all.size()); ++i) { // a row may change the list
        SceneObject* row = rows_.all[i];
        // Rows are not rotated as in SmartGrid: row i shows start + i, and each change of the
        // start fills them all. The count is read again in case a row has shortened the list.
        if (!row || !row->activeSelf() || start + i >= provider_.count()) continue;
        fillLine(*row, [&] { provider_.get()->Set(start + i, *row); });
    }
    rebuild();
}

std::vector<Layout::Place> SmartGridEx::arrange() {
    std::vector<Place> places;
    const float before = edge(), height = Rect::of(*object()).size().y;
    for (std::size_t i = 0; i < rows_.all.size(); ++i) {
        const std::size_t idx = std::max(0, lastStartLine_) + i;
        SceneObject* row = rows_.all[i];
        // A row without a measured height gets no place.
        if (!row || !row->activeSelf() || idx + 1 >= starts_.size()) continue;
        const Vector2 size{inner().x, starts_[idx + 1] - starts_[idx] - spacing};
        const float way = before + starts_[idx];
        places.push_back(
            {row, {static_cast<float>(padding.left), fromBottom ? way : height - way - size.y}, size});
    }
    return places;
}

int32_t SmartGridEx::FindIndex(const SceneObject* obj) const {
    const auto at = std::ranges::find_if(rows_.all, [=](SceneObject* each) { return obj && each == obj; });
    return at == rows_.all.end() ? -1
                                 : std::max(0, lastStartLine_) + static_cast<int32_t>(at - rows_.all.begin());
}

void SmartGridEx::onLateFrame() {
    if (!scroll_) return;
    // Comes first, so that the pull is judged by a list of its present size.
    Refresh(false);
    askForMore();
}

} // namespace game
