/*
 * Gathers an object's parts, judges from its children and its parent which kind of layout it is,
 * and lets CellPlan or PagePlan work out the places. The kind is found anew at each call, so it
 * follows changes in the children. arrange() also dresses the background and, for what stands
 * alone, sets its size. Where facts stay too high in two passes of the same size, they move into a
 * scroll view whose content is again such a layout.
 */
#include "engine/look/AutoLayout.h"

#include <algorithm>

#include "engine/look/CellPlan.h"
#include "engine/look/FactsPlan.h"
#include "engine/look/PagePlan.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/LayoutElement.h"

namespace game {

AUTHORED(AutoLayout, Layout)
AUTHORED(PartGroup, Component)

void AutoLayout::addTo(SceneObject& object) {
    if (object.get<Layout>()) return;
    if (!object.get<Graphic>()) object.add<Image>();
    object.add<AutoLayout>();
}

// Stretched over its parent, so that corners counted from the parent's corner also hold for the
// parts inside.
void PartGroup::addTo(SceneObject& object) {
    if (object.get<PartGroup>()) return;
    Rect::of(object).place("left 0 right 0 top 0 bottom 0");
    object.add<PartGroup>();
}

// --- What it is ---

bool AutoLayout::isCell() const {
    const SceneObject* above = object()->parent();
    return above && above->get<GridLayout>();
}

// Holds what a template leaves over, on the ground of that.
bool AutoLayout::isRest() const {
    const SceneObject* above = object()->parent();
    return object()->name == "..." && above && above->get<Graphic>();
}

// Whether nothing above it gives it a size.
bool AutoLayout::standsAlone() const {
    // One with fitHeight never counts as alone, even where its parent has no layout, as in the
    // facts view.
    const SceneObject* above = object()->parent();
    return !fitHeight && !(above && (above->get<Layout>() || above->get<PartGroup>()));
}

// Hidden children count too, and a group counts as one child, unlike in parts(). In a grid, an
// icon with a "count" label is a Tile. A "price" label added to it sets both `more` and `sold`,
// which makes it a Card, and without the icon it is a Row.
AutoLayout::Kind AutoLayout::kind() const {
    bool shows = false, more = false, sold = false;
    for (const SceneObject* each : object()->children()) {
        const auto* image = each->get<Image>();
        const bool picture = image && each->children().empty();
        const bool tile = each->get<AutoLayout>() && each->get<AutoLayout>()->kind() == Kind::Tile;
        const bool number =
            each->get<Graphic>() && Parts::says(*each, {"count", "amount", "num", "lv", "plus"});
        shows |= picture || tile;
        more |= !picture && !tile && !number && each->getInTree<Graphic>(true);
        sold |= Parts::says(*each, {"price"});
    }
    if (shows && !more && !standsAlone()) return Kind::Tile;
    if (isCell()) return shows && sold ? Kind::Card : Kind::Row;
    return standsAlone() && !isRest() ? Kind::Page : Kind::Pane;
}

float AutoLayout::cellWidth(const SceneObject& cell) {
    if (const Vector2 own = Parts::ownSize(cell); own.x > 0) return own.x;
    const auto* parts = cell.get<AutoLayout>();
    const Kind kind = parts ? parts->kind() : Kind::Row;
    return kind == Kind::Tile ? CellPlan::tileSize.x : kind == Kind::Card ? CellPlan::cardSize.x : 0;
}

bool AutoLayout::hasList() const {
    const auto isList = [](const ScrollView* each) {
        const SceneObject* above = each->object()->parent();
        const auto* layout = above ? above->get<AutoLayout>() : nullptr;
        // The view made by letFactsScroll() is no list; its parent's facts_ gives it away.
        return !layout || layout->facts_ != each->object();
    };
    return std::ranges::any_of(object()->allInTree<ScrollView>(true), isList);
}

float AutoLayout::widthAsWindow(float most) const {
    return planFor(Parts(parts(), !fitHeight)).width({most, 0});
}

// Whether it has a ground of its own: not where there are only lists, which bring theirs, or a single fact.
bool AutoLayout::hasGround(const Parts& parts) const {
    if (kind() == Kind::Pane && parts.count() == 1 && parts.count({Role::Fact}) == 1) return false;
    // Some part has to be neither a list nor unseen: two lists give 2 < 2 and no ground, with a
    // title it is 2 < 3.
    return !isRest() && !fitHeight && parts.count({Role::List, Role::Unseen}) < parts.count();
}

// Gives the ground its look, unless somebody has styled it.
void AutoLayout::dressGround(Kind kind, bool shows) const {
    auto* ground = object()->get<Image>();
    // In the order of Kind, which is the index, so a new kind needs its style at the same
    // position.
    static const Style none = "none", styles[] = {"window", "group", "row", "slot", "row"};
    const Style& style = shows ? styles[static_cast<std::size_t>(kind)] : none;
    // A picture or a colour other than white counts as styled. A style that is set may only change
    // between none and the one of this kind.
    if (!ground || ground->picture || !(ground->color == Color{1, 1, 1, 1})) return;
    if (ground->style && ground->style != none && ground->style != styles[static_cast<std::size_t>(kind)])
        return;
    ground->style = style;
    ground->catchesPointer = shows;
}

// --- Its parts ---

std::vector<SceneObject*> AutoLayout::parts() const {
    std::vector<SceneObject*> parts;
    // Takes itself as an argument, because a lambda can't call itself by name. The children of a
    // group come in its place, so the plans don't see the group itself; a hidden group is skipped
    // with all that is in it.
    const auto collect = [&](const auto& self, const std::vector<SceneObject*>& all) -> void {
        for (SceneObject* each : all) {
            const auto* element = each->activeSelf() ? each->get<LayoutElement>() : nullptr;
            if (!each->activeSelf() || each == facts_ || each->get<Canvas>() ||
                (element && element->ignoreLayout))
                continue;
            if (each->get<PartGroup>()) {
                self(self, each->children());
            } else {
                parts.push_back(each);
            }
        }
    };
    collect(collect, object()->children());
    return parts;
}

LayoutSize AutoLayout::layoutWidth() {
    const Kind own = kind();
    if (own == Kind::Tile) return {CellPlan::tileSize.x, CellPlan::tileSize.x, 0};
    if (own == Kind::Card) return {CellPlan::cardSize.x, CellPlan::cardSize.x, 0};
    return {-1, Rect::of(*object()).size().x, -1};
}

LayoutSize AutoLayout::layoutHeight() {
    const Kind own = kind();
    if (own == Kind::Tile) return {CellPlan::tileSize.y, CellPlan::tileSize.y, 0};
    if (own == Kind::Card) return {CellPlan::cardSize.y, CellPlan::cardSize.y, 0};
    const Parts all(parts(), !fitHeight);
    if (own == Kind::Row) return {-1, CellPlan::rowHeight(all), -1};
    // Measured at the width that the object has now, so that must be set before anybody asks for
    // the height.
    PagePlan plan(all, hasGround(all) ? PagePlan::pane : PagePlan::inner, facts_, false);
    return {-1, plan.fill({Rect::of(*object()).size().x, 0}).size.y, -1};
}

std::vector<Layout::Place> AutoLayout::arrange() {
    const Kind own = kind();
    const Parts all(parts(), !fitHeight);
    const Vector2 size = Rect::of(*object()).size();
    dressGround(own, own != Kind::Pane || hasGround(all));
    if (own == Kind::Tile) return CellPlan::tile(all, size).places;
    if (own == Kind::Card) return CellPlan::card(all, size).places;
    if (own == Kind::Row) return CellPlan::row(all, size).places;
    PagePlan plan = planFor(all);
    Block page = standsAlone() ? plan.fit(room()) : plan.fill({size.x, fitHeight ? 0 : size.y});
    // The order matters: isLasting() remembers the size, so it may run only where the facts are
    // too high.
    if (plan.factsTooHigh() && isLasting(size)) {
        // This gives the facts a new parent, so `all` and the plan are out of date and everything
        // is worked out again.
        letFactsScroll(all);
        return arrange();
    }
    if (standsAlone()) Rect::of(*object()).setSize(page.size);
    return page.places;
}

// --- Windows ---

PagePlan AutoLayout::planFor(const Parts& parts) const {
    const SceneObject* above = object()->parent();
    const bool popup = above && above->get<Canvas>();
    const PagePlan::Measures& measures = kind() == Kind::Page ? PagePlan::window
                                         : hasGround(parts)   ? PagePlan::pane
                                                              : PagePlan::inner;
    return {parts, measures, facts_, popup};
}

// Around a window there is the field, and the line with the way back. It may also stand in a smaller place.
Vector2 AutoLayout::room() const {
    SceneObject* const above = object()->parent();
    if (isRest()) return Rect::of(*above).size() - Vector2(32, 32);
    const Canvas* canvas = Canvas::rootOf(*object());
    const Vector2 all = canvas ? Rect::of(*canvas->object()).size() : Vector2(1280, 720);
    // A screen of 1280 x 720 leaves 1160 x 592, an upright one of 720 x 1280 leaves 688 x 1152.
    const Vector2 free = all - Vector2(all.x > all.y ? 120 : 32, 128);
    constexpr float leastRoom = 300; // smaller ones only mark a point
    const Vector2 place = above ? Rect::of(*above).size() : free;
    // A parent of 280 x 900 is ignored as too narrow; one of 400 x 500 on the wide screen limits
    // the window to just that.
    if (std::min(place.x, place.y) < leastRoom) return free;
    return {std::min(free.x, place.x), std::min(free.y, place.y)};
}

// Outer layouts give a size only after the inner ones were placed, so the first one does not count.
bool AutoLayout::isLasting(Vector2 size) {
    // With the sizes 400 x 300, then 400 x 500 twice, only the third call is true. Passes in which
    // the facts fit don't come here and leave tooSmall_ as it was.
    const bool lasting = size.Equals(tooSmall_);
    tooSmall_ = size;
    if (!lasting) object()->touch();
    return lasting;
}

// Whether the part tells a fact, as a line "Members 42 / 50" does. Those in a group stay with it.
static bool isFact(const SceneObject* part) {
    if (part->get<Canvas>()) return false;
    const Role role = Parts::roleOf(*part);
    return std::ranges::find(FactsPlan::roles, role) != FactsPlan::roles.end() ||
           (role == Role::Unseen && part->get<Label>());
}
void AutoLayout::letFactsScroll(const Parts& parts) {
    constexpr auto forBar = "left 0 right 10 top 0 height 0";
    facts_ = SceneObject::create("facts", object());
    SceneObject* content = SceneObject::create("content", facts_);
    Rect::of(*content).place(forBar);
    // With fitHeight the content doesn't stand alone, gets no ground, and is planned by its width
    // only.
    content->add<AutoLayout>()->fitHeight = true;
    const auto isIn = [&](Role role, const SceneObject* part) {
        return std::ranges::count(parts[role], part) > 0;
    };
    // A group is shown and hidden as one, so it moves only when all its children are facts; an
    // empty one moves too. Visible parts go by their role in `parts`, which was gathered before
    // the new view was made, so the view itself stays.
    const auto goes = [&](const SceneObject* part) {
        if (part->get<PartGroup>()) return std::ranges::all_of(part->children(), isFact);
        if (part->activeSelf() && !isIn(Role::Unseen, part)) {
            return std::ranges::any_of(FactsPlan::roles, [&](Role role) { return isIn(role, part); });
        }
        // What is hidden comes back among them. Panels don't: these lie over the window.
        return isFact(part) && (part->get<Label>() || Parts::roleOf(*part) == Role::Mark);
    };
    // Loops over a copy, since setParent() changes the list of children.
    for (SceneObject* const each : std::vector(object()->children())) {
        if (goes(each)) each->setParent(content, false);
    }
    facts_->add<ScrollView>()->content = &Rect::of(*content);
}

} // namespace game
