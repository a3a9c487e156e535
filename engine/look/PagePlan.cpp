/*
 * Lays out a whole page: it chooses a width, then places title and tabs, facts and lists, and
 * buttons. fit() calls width() first, which decides whether the window is low and whether lists
 * stand beside facts; fill() takes a given size and leaves those two as they are. Both end in
 * place(), which measures the head and the buttons before the body, because the body gets the
 * height that they leave. FactsPlan and ListsPlan arrange the inside of the body.
 */
#include "engine/look/PagePlan.h"

#include <algorithm>

#include "engine/look/FactsPlan.h"
#include "engine/look/PartLooks.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"

namespace game {

constexpr PagePlan::Measures PagePlan::window{22, 14, 10, 40, 42, 46, 112, "title"};
constexpr PagePlan::Measures PagePlan::pane{12, 8, 8, 28, 38, 38, 84, "name"};
constexpr PagePlan::Measures PagePlan::inner{0, 8, 8, 28, 38, 38, 84, "name"};

// Lists stand below the facts.
bool PagePlan::isNarrow(float width) const {
    // isLow_ is set by width() alone; until that has run, a page under 700 counts as narrow.
    constexpr float narrow = 700;
    return width < narrow && !isLow_;
}
float PagePlan::factsWidthIn(float width) const {
    // In a low window 600 wide the facts get 270 instead of 330, so that lists keep more than
    // half.
    constexpr float usual = 330, most = 0.45f;
    return isLow_ ? std::min(usual, width * most) : usual;
}

// lists_ copies its lists from parts_, which is declared earlier and so is filled by then. The
// measures are held by reference and must outlive the plan.
PagePlan::PagePlan(Parts parts, const Measures& measures, SceneObject* facts, bool compact)
    : parts_(std::move(parts)), measures_(measures), view_(facts), lists_{parts_[Role::List], measures.gap} {
    auto& fields = parts_[Role::Field];
    if (!lists_.lists.empty() && parts_[Role::Button].size() == 1 && fields.size() == 1 &&
        fields[0]->get<TextInput>()) {
        // Taken out of the fields before hasFacts_ is worked out, or this field alone would count
        // as facts. buttons() places it.
        writing_ = fields[0];
        fields.clear();
    }
    hasFacts_ = view_ || parts_.count(FactsPlan::roles) > 0;
    lists_.compact = compact;
    // Sorts the buttons within parts_, so it must come before they are placed; those of a menu
    // keep their order. isMenu() reads hasFacts_, which is why this stands last.
    if (!isMenu()) PartLooks::dressButtons(parts_[Role::Button]);
}

// Nothing but buttons, and many.
bool PagePlan::isMenu() const {
    return parts_[Role::Button].size() > 7 && lists_.lists.empty() && !hasFacts_;
}

// --- The whole ---

float PagePlan::width(Vector2 room) {
    room -= Vector2::one * (2 * measures_.edge);
    isLow_ = room.x > room.y;
    // Facts behind a view are not put in a line, since the view is placed as one part.
    const bool inLine = !view_ && FactsPlan::isLine(parts_, std::min(room.x, 930.0f));
    lists_.besideFacts = hasFacts_ && !inLine;
    return widthFor(room.x) + 2 * measures_.edge;
}

Block PagePlan::fit(Vector2 room) {
    return place(Vector2(width(room), room.y) - Vector2::one * (2 * measures_.edge), false);
}

Block PagePlan::fill(Vector2 size) {
    constexpr float least = 160, endless = 10'000;
    // The edges come off before the height is tested, so a height of 0 falls below zero and means
    // "as high as needed". The endless room then keeps the parts from being cut.
    size -= Vector2::one * (2 * measures_.edge);
    return place({std::max(least, size.x), size.y > 0 ? size.y : endless}, size.y > 0);
}

Block PagePlan::place(Vector2 room, bool fills) {
    Block page = head(room.x);
    const Block feet = buttons(room.x);
    // In a room 600 high with a gap of 14, a head of 40 and buttons of 46 leave 600 - 54 - 60 =
    // 486 for the body.
    const float below = feet.empty() ? 0 : feet.size.y + measures_.gap;
    const float above = page.empty() ? 0 : page.size.y + measures_.gap;
    page.addBelow(body({room.x, room.y - above - below}, fills), measures_.gap);
    if (fills && !feet.empty()) {
        // The buttons stand at the bottom of the room, or below the body where that reaches
        // further down.
        page.add(feet, {0, std::max(room.y - feet.size.y, page.size.y + measures_.gap)});
    } else {
        page.addBelow(feet, measures_.gap);
    }
    Block whole;
    whole.add(page, {measures_.edge, measures_.edge});
    whole.size = Vector2(room.x, fills ? std::max(room.y, page.size.y) : page.size.y) +
                 Vector2::one * (2 * measures_.edge);
    return whole;
}

// Finds a width at which lists show whole cells, and at which tabs and buttons have one line if they can.
float PagePlan::widthFor(float room) const {
    if (isNarrow(room)) return room;
    const auto lineOf = [this](Role role, float least) {
        // Begins at -between, as there is one space fewer than parts.
        float length = -measures_.between;
        for (SceneObject* each : parts_[role]) {
            length += std::max(least, Layout::widthOf(*each).preferred) + measures_.between;
        }
        return length;
    };
    constexpr float menu = 950, least = 300, close = 46;
    if (isMenu()) return std::min(room, menu);
    const bool onlyFacts = lists_.lists.empty();
    // Where there is nothing to read, names and values stand close to each other.
    const bool reads = view_ || parts_.count({Role::Text, Role::Field, Role::Group, Role::Picture}) > 0;
    // Without lists, lists_.width() is -gap, so in a window with a gap of 14 the 470 counts as 456
    // in the sum below.
    const float facts = onlyFacts            ? (reads ? 470 : 380)
                        : lists_.besideFacts ? factsWidthIn(room) + measures_.gap
                                             : 0;
    // The cap keeps many buttons from widening the page; beyond it they break into lines.
    const float buttons = std::min(onlyFacts ? 640.0f : 930.0f, lineOf(Role::Button, measures_.leastButton));
    const float line = lists_.besideFacts || !hasFacts_ ? 0 : FactsPlan::lineWidth(parts_);
    return std::min(room,
                    std::max({least, facts + lists_.width(), lineOf(Role::Tab, 92) + close, buttons, line}));
}

// --- Title, close button and tabs ---

// Narrower than usual where that saves a line.
Block PagePlan::tabs(float room) const {
    const auto lines = [&](float least) {
        return Block::inLines(parts_[Role::Tab], room, {measures_.tab, 6, std::min(least, room)});
    };
    const Block usual = lines(92), narrow = lines(60);
    // Narrow tabs are taken only if the whole block gets lower; with equal height the wider ones
    // stay.
    return narrow.size.y < usual.size.y ? narrow : usual;
}

Block PagePlan::head(float width) const {
    constexpr float side = 36; // of the close button
    const float free = parts_[Role::Close].empty() ? width : width - side - measures_.between;
    const auto& titles = parts_[Role::Title];
    const auto& all = parts_[Role::Tab];
    // A single one, like that for the rules, stands beside the title.
    const float tab = all.size() == 1 ? std::max(92.0f, Layout::widthOf(*all[0]).preferred) : 0;
    // In a window 500 wide with a close button, 454 are free. A tab of 100 passes, as 454 > 400;
    // it starts at 354 and leaves the title 340.
    const bool isBeside = tab > 0 && !titles.empty() && free > 4 * tab;
    Block head;
    for (SceneObject* each : titles) {
        const bool first = head.empty();
        PartLooks::dress(*each, first ? measures_.titleStyle : "quiet");
        head.add(*each, {0, head.size.y},
                 {isBeside ? free - tab - measures_.gap : free, first ? measures_.title : 24});
    }
    if (isBeside) {
        head.add(*all[0], {free - tab, 0}, {tab, measures_.tab});
    } else {
        // Below a title the tabs may use the whole width; without one they share the line of the
        // close button and must leave it room.
        head.addBelow(tabs(head.empty() ? free : width), measures_.gap / 2);
    }
    for (SceneObject* each : parts_[Role::Close]) {
        PartLooks::dressClose(*each);
        head.add(*each, {width - side, 0}, {side, side});
    }
    return head;
}

// --- Facts and lists ---

Block PagePlan::body(Vector2 room, bool fills) {
    if (lists_.lists.empty()) return facts(room);
    if (!hasFacts_) return lists_.place(room, isNarrow(room.x), fills);
    // Asked again for the width at hand, which may differ from the one that width() looked at, or
    // come from fill().
    const bool inLine = !view_ && FactsPlan::isLine(parts_, room.x);
    if (!inLine && !isNarrow(room.x)) {
        const float width = factsWidthIn(room.x), from = width + measures_.gap;
        Block body = facts({width, room.y});
        body.add(lists_.place(room - Vector2(from, 0), false, fills), {from, 0});
        return body;
    }
    // Facts above lists get what the lists do not need at least, but no less than 60. The lists
    // then take what the facts really left.
    const float forLists = lists_.leastHeight(room.x, isNarrow(room.x)) + measures_.gap;
    Block body =
        inLine ? FactsPlan::line(parts_, room.x) : facts({room.x, std::max(60.0f, room.y - forLists)});
    const Vector2 rest = room - Vector2(0, body.size.y + measures_.gap);
    body.addBelow(lists_.place(rest, isNarrow(room.x), fills), measures_.gap);
    return body;
}

Block PagePlan::facts(Vector2 room) {
    if (!view_) {
        const Block column = FactsPlan::column(parts_, room.x);
        // Known only after fit() or fill(), and only for facts without a view.
        factsTooHigh_ = column.size.y > room.y;
        return column;
    }
    Rect& rect = Rect::of(*view_);
    // The content is measured at its new width, so that must be set before its height is asked
    // for. The view needs its content here.
    rect.setSize({room.x, rect.size().y});
    const float height = Layout::heightOf(*view_->get<ScrollView>()->content->object()).preferred;
    Block block;
    block.add(*view_, {}, {room.x, std::min(room.y, height)});
    return block;
}

// --- Buttons ---

Block PagePlan::buttons(float width) const {
    const auto& all = parts_[Role::Button];
    if (isMenu()) {
        for (SceneObject* each : all) PartLooks::dressMenuButton(*each);
        return Block::inLines(all, width, {104, measures_.between, std::min(150.0f, width)});
    }
    Block line = Block::inLines(
        all, width, {measures_.button, measures_.between, std::min(measures_.leastButton, width), true});
    // writing_ is set only when there is exactly one button, so places[0] exists. The field fills
    // the line up to that button.
    if (writing_) line.add(*writing_, {}, {line.places[0].corner.x - measures_.between, measures_.button});
    return line;
}

} // namespace game
