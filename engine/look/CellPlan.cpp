/*
 * Works out the places in a list's cell for three shapes. A row is filled from both ends through
 * Row, which keeps track of the free stretch between them; its lines of text come last and take
 * what is left. Tiles lay texts over the picture, and cards stack parts from the top and from the
 * bottom. Planning also changes the parts, as it sets styles, alignment and scale on the way.
 */
#include "engine/look/CellPlan.h"

#include <algorithm>
#include <numeric>
#include <string_view>

#include "engine/look/AutoLayout.h"
#include "engine/look/PartLooks.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/layout/GridLayout.h"

namespace game {

namespace {

constexpr float gap = 10;

// Fills a row from both ends.
class Row {
public:
    // Both ends start one gap inside, so a row 400 wide has 380 free. A button of 84 at the right
    // then stands at 306 and leaves 286.
    explicit Row(Vector2 size) : size_(size), right_(size.x - gap) {}

    Block block;
    float left = gap;
    float free() const { return right_ - left; }

    void addLeft(SceneObject& part, Vector2 size) {
        block.add(part, {left, middle(size.y)}, size);
        left += size.x + gap;
    }
    void addRight(SceneObject& part, Vector2 size) {
        // When the room is used up, a part gets width 0 instead of a negative one.
        size.x = std::min(size.x, std::max(0.0f, free()));
        right_ -= size.x;
        block.add(part, {right_, middle(size.y)}, size);
        right_ -= gap;
    }
    float middle(float height) const { return (size_.y - height) / 2; }

private:
    Vector2 size_;
    float right_;
};

bool isNumber(const Label& label) {
    return !label.text.empty() &&
           std::string_view("+-0123456789").find(label.text[0]) != std::string_view::npos;
}

// A name, and what explains it.
std::vector<SceneObject*> takeLines(Parts& parts) {
    std::vector<SceneObject*> lines = parts[Role::Title];
    auto& facts = parts[Role::Fact];
    // Without a title the first fact becomes the name. It leaves `parts`, so that row() doesn't
    // add it again as a number.
    if (lines.empty() && !facts.empty()) {
        lines.push_back(facts[0]);
        facts.erase(facts.begin());
    }
    const auto& texts = parts[Role::Text];
    lines.insert(lines.end(), texts.begin(), texts.end());
    return lines;
}

void addNumber(Row& row, SceneObject& part) {
    Label& label = *part.get<Label>();
    PartLooks::dress(part, isNumber(label) ? "text" : "quiet");
    label.alignment.x = 1;
    label.fit = LabelFit::Smaller;
    // With 200 free, a number gets between 48 and 90. The inner max keeps the upper bound from
    // falling under the lower one, which std::clamp requires.
    row.addRight(part,
                 {std::clamp(label.preferredWidth() + 2, 48.0f, std::max(48.0f, row.free() * 0.45f)), 26});
}

// A line of small tiles, those that have room. Whoever pulls them moves the list around.
void addList(Row& row, SceneObject& list, float height) {
    auto* view = list.get<ScrollView>();
    auto* grid = view && view->content ? view->content->object()->get<GridLayout>() : nullptr;
    if (!grid || grid->object()->children().empty()) return;
    view->setEnabled(false);
    if (auto* ground = list.get<Image>()) ground->style = "none";
    grid->padding = {};
    const auto cells = grid->object()->children();
    if (AutoLayout::cellWidth(*cells[0]) == 0) return row.addRight(list, {row.free() * 0.5f, height});

    const Vector2 own = Parts::ownSize(*cells[0]), tile = own.x > 0 ? own : CellPlan::tileSize;
    const float scale = height / tile.y, between = grid->spacing.x, step = tile.x + between;
    // Tiles of 76 with gaps of 4 shrink to about 0.68 in a height of 52, and with 400 free, four
    // of them fit. One gap is added before dividing because the last tile needs none.
    const float most = std::floor((row.free() * 0.6f / scale + between) / step);
    const auto count = static_cast<float>(std::ranges::count_if(cells, &SceneObject::activeSelf));
    const Vector2 size(std::clamp(count, 1.0f, std::max(1.0f, most)) * step - between, tile.y);
    list.setLocalScale(Vector3(scale, scale, 1));
    // The row reckons with the shrunk size, about 216 x 52 for those four tiles. The place then
    // gets the full 316 x 76 around the same middle, because the scale comes on top.
    row.addRight(list, size * scale);
    Layout::Place& place = row.block.places.back();
    place = {&list, place.corner + (place.size - size) / 2, size}; // it shrinks towards its middle
}

// What the row says, in one or two lines one above the other, with bars below. Further lines are hidden.
void addLines(Row& row, const std::vector<SceneObject*>& lines, const std::vector<SceneObject*>& bars,
              std::size_t most, std::string_view firstStyle) {
    // There are two heights, so `most` may not be above 2. Two lines are 46 high and start at 9 in
    // a row of 64.
    constexpr float heights[] = {25, 21}, barHeight = 9, barStep = 13;
    const std::size_t shown = std::min(lines.size(), most);
    const float height = std::accumulate(heights, heights + shown, 0.0f);
    const float width = std::max(0.0f, row.free());
    float top = row.middle(height + barStep * static_cast<float>(bars.size()));
    for (std::size_t i = 0; i < lines.size(); ++i) {
        PartLooks::dress(*lines[i], i == 0 ? firstStyle : "quiet");
        const float own = i < shown ? heights[i] : 0;
        row.block.add(*lines[i], {row.left, top}, {width, own});
        top += own;
    }
    for (SceneObject* each : bars) {
        row.block.add(*each, {row.left, top + 2}, {std::min(width, 260.0f), barHeight});
        top += barStep;
    }
}

} // namespace

float CellPlan::rowHeight(const Parts& parts) {
    const std::size_t titles = parts[Role::Title].size();
    std::size_t facts = parts[Role::Fact].size(), texts = parts[Role::Text].size();
    if (titles + facts + texts == 0) { // what rows are copied from: only names say which lines will come
        for (const SceneObject* each : parts[Role::Unseen]) {
            if (each->get<Label>()) ++(Parts::namesText(*each) ? texts : facts);
        }
    }
    // Has to match takeLines(): a fact becomes a line only without a title, and then just the
    // first. A title, three facts and a text make 2 lines, so the height is 64.
    const std::size_t lines = std::max(titles, std::min<std::size_t>(facts, 1)) + texts;
    const bool high = parts.count({Role::Picture, Role::Field, Role::List}) > 0 || lines > 1;
    return high ? 64 : parts[Role::Button].empty() ? 42 : 50;
}

Block CellPlan::row(Parts parts, Vector2 size) {
    Row row(size);
    const float side = size.y - 12;
    for (SceneObject* each : parts[Role::Picture]) row.addLeft(*each, {side, side});
    PartLooks::dressButtons(parts[Role::Button], true);
    for (const Role role : {Role::Button, Role::Close, Role::Tab}) {
        // addRight() goes from right to left, so the last one is added first to keep their order.
        for (std::size_t i = parts[role].size(); i-- > 0;) {
            SceneObject& each = *parts[role][i];
            row.addRight(each,
                         {std::max(84.0f, Layout::widthOf(each).preferred), std::min(38.0f, size.y - 8)});
        }
    }
    // This comes before the numbers, since it may take the first fact away from them.
    const std::vector<SceneObject*> lines = takeLines(parts);
    for (SceneObject* each : parts[Role::Fact]) addNumber(row, *each);
    for (SceneObject* each : parts[Role::Group])
        row.addRight(*each,
                     {Layout::widthOf(*each).preferred, std::min(side, Layout::heightOf(*each).preferred)});
    for (SceneObject* each : parts[Role::List]) addList(row, *each, side);
    for (SceneObject* each : parts[Role::Mark]) row.addRight(*each, {PartLooks::dressMark(*each), 24});

    const auto& bars = parts[Role::Field];
    const bool isPlain = lines.size() == 1 && bars.empty() && parts[Role::Picture].empty();
    // A row of 64 shows two lines; lower rows of 50 or 42, and those with bars, show one.
    addLines(row, lines, bars, size.y > 56 && bars.empty() ? 2 : 1, isPlain ? "text" : "name");
    return row.block;
}

Block CellPlan::tile(const Parts& parts, Vector2 size) {
    Block tile;
    for (SceneObject* each : parts[Role::Picture]) tile.add(*each, {}, size);
    const auto add = [&](const std::vector<SceneObject*>& texts) {
        for (SceneObject* each : texts) {
            PartLooks::dress(*each, "count");
            each->get<Label>()->alignment.x = 1;
            each->get<Label>()->fit = LabelFit::Smaller;
            // In a tile of 76 this strip reaches from 4 to 70 across and from 53 to 73 down.
            tile.add(*each, {4, size.y - 23}, {size.x - 10, 20});
        }
    };
    add(parts[Role::Fact]);
    add(parts[Role::Title]);
    return tile;
}

// Places from the bottom up the price, then a picture over its name and what explains it.
Block CellPlan::card(const Parts& parts, Vector2 size) {
    const float width = size.x - 2 * gap;
    float bottom = size.y - gap;
    Block card;
    for (const Role role : {Role::Button, Role::Field, Role::Group}) {
        for (SceneObject* each : parts[role]) {
            // In a card 210 high the first of these starts at 166, and the texts may then reach
            // down to 162.
            card.add(*each, {gap, bottom - 34}, {width, 34});
            bottom -= 34 + 4;
        }
    }
    constexpr float side = 80;
    float top = gap;
    for (SceneObject* each : parts[Role::Picture]) {
        card.add(*each, {(size.x - side) / 2, top}, {side, side});
        top += side + 4;
    }
    for (const Role role : {Role::Title, Role::Fact, Role::Text}) {
        for (SceneObject* each : parts[role]) {
            // Below one picture top is 94, so one line counts as first. The next starts at 118,
            // wraps, and gets at most what is left above the price, down to 0. Without a picture,
            // four lines of 24 count as first.
            const bool first = top < gap + side + 10;
            PartLooks::dress(*each, first ? "text" : "quiet");
            each->get<Label>()->alignment.x = 0.5f;
            each->get<Label>()->wraps = !first;
            const float height = std::max(0.0f, first ? 24.0f : std::min(38.0f, bottom - top));
            card.add(*each, {gap, top}, {width, height});
            top += height;
        }
    }
    return card;
}

} // namespace game
