/*
 * Shows the chosen option in a label and opens a list of all options as a copy of a hidden model.
 * Options and value live together in kept_, and open_ holds the list while it is shown. A click on
 * a row closes the list and then sets the value through setLoudly, which tells listeners only of a
 * real change.
 */
#include "engine/ui/Dropdown.h"

#include <algorithm>
#include <limits>

#include "engine/device/Input.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"

namespace game {

// Optional parts may be missing, so the code tests each before its use.
AUTHORED(DropdownItem, Component, optional(label), optional(picture), optional(mark))
AUTHORED(Dropdown, Control, optional(label), optional(list), kept_)
AUTHORED_RECORD(Dropdown::Option, text, picture)
AUTHORED_RECORD(Dropdown::Kept, options, value)

// --- Options ---

void Dropdown::setOptions(std::vector<Option> options) {
    kept_.options = std::move(options);
    // Sets the old value again to bring it into the new range: value 5 with three options left
    // becomes 2. The label follows, and changed is not called.
    setQuietly(value());
}

void Dropdown::addOptions(const std::vector<std::string>& texts) {
    for (const std::string& text : texts) kept_.options.push_back({text, nullptr});
    setQuietly(value());
}

void Dropdown::setQuietly(int32_t newValue) {
    const auto count = static_cast<int32_t>(options().size());
    // Without options count - 1 is -1, and the outer max still gives 0. So value() is 0 then too,
    // and only the count tells whether there is an option to read.
    kept_.value = std::max(0, std::min(newValue, count - 1));
    if (label) label->setText(count > 0 ? options()[value()].text : "");
}

void Dropdown::setLoudly(int32_t newValue) {
    const int32_t before = value();
    setQuietly(newValue);
    // Compares after clamping: with three options and value 2, a call with 9 ends at 2 again and
    // tells nobody.
    if (value() != before) changed(value());
}

// --- The list ---

// The back key closes an open one before the window, with all that the player has written there.
class DropdownKeys : public Component, public ISelectable {
public:
    void onKeys() override {
        auto& dropdown = *object()->get<Dropdown>();
        if (!dropdown.openList() || !Input::wentDown(Key::escape)) return;
        Input::use(Key::escape);
        dropdown.close();
    }
    COMPONENT
};
AUTHORED(DropdownKeys, Component)

void Dropdown::onCreate() {
    // The model is never shown itself; open() shows a copy of it.
    if (list) list->setActive(false);
    setQuietly(value());
}

void Dropdown::onDisable() {
    Control::onDisable();
    close();
}

void Dropdown::onPointerClick(PointerEvent&) {
    // An open list can be closed even if the dropdown has stopped being interactable.
    if (open_) {
        close();
    } else if (interactable) {
        open();
    }
}

void Dropdown::open() {
    if (open_ || !list || options().empty()) return;
    object()->need<DropdownKeys>();
    open_ = createList(*list);
    Canvas* canvas = open_->get<Canvas>();
    if (!canvas) canvas = open_->add<Canvas>();
    // Set before the list becomes active, so it lies on top from the start.
    canvas->sortingOrder = std::numeric_limits<int32_t>::max(); // over all that stands around it
    open_->setActive(true);
}

// Does nothing without an open list, so onDisable can call it at any time. The list is also made
// inactive, so that it vanishes at once, and open_ is tested again because destroy() comes
// between.
void Dropdown::close() {
    if (open_) open_->destroy();
    if (open_) open_->setActive(false);
    open_ = nullptr;
}

// The first item of the copy becomes row 0 and is copied beside itself for the others. A model
// without a DropdownItem is shown as it is, without rows.
SceneObject* Dropdown::createList(SceneObject& model) {
    SceneObject* made = Templates::copy(model, object());
    auto* first = made->getInTree<DropdownItem>(true);
    if (!first) return made;
    const float height = Rect::of(*first->object()).size().y;
    for (std::size_t i = 0; i < options().size(); ++i) {
        SceneObject* row =
            i == 0 ? first->object() : Templates::copy(*first->object(), first->object()->parent());
        Rect& rect = Rect::of(*row);
        rect.setAnchors({rect.anchorMin.x, 1}, {rect.anchorMax.x, 1});
        // Anchored to the upper edge of the parent, rows go down from there. With a height of 38
        // and a pivot of 0.5, row 0 lies at -19 and row 1 at -57; a pivot of 1 gives 0 and -38.
        rect.anchoredPosition.y = -height * (static_cast<float>(i) + 1 - rect.pivot.y);
        auto* item = row->get<DropdownItem>();
        item->dropdown = this;
        item->index = static_cast<int32_t>(i);
        if (item->label) item->label->setText(options()[i].text);
        if (item->picture) item->picture->picture = options()[i].picture;
        if (item->mark) item->mark->setActive(item->index == value());
    }
    Rect& rect = Rect::of(*made);
    // Grows to hold all rows: five options of 38 make 190.
    rect.setSize({rect.size().x, height * static_cast<float>(options().size())});
    return made;
}

void DropdownItem::onPointerClick(PointerEvent&) {
    // Only createList sets the dropdown, so an item outside an opened list ignores clicks.
    if (!dropdown) return;
    const Ref<Dropdown> owner = dropdown;
    // Closed first, so listeners of changed meet a dropdown without an open list.
    owner->close();
    owner->setLoudly(index);
}

// --- Looks ---

static Label& addLine(SceneObject& object) {
    auto* label = object.add<Label>();
    label->style = "text";
    label->alignment = {0, 0.5f};
    // Presses go through the text to the box that it stands on.
    label->catchesPointer = false;
    return *label;
}

void DropdownItem::bare() {
    if (object()->getInTree<Graphic>(true)) return;
    object()->add<Image>()->style = "row";
    SceneObject* text = SceneObject::create("label", object());
    Rect::of(*text).place("left 8 right 8 top 4 bottom 4");
    addLine(*text);
}

// Builds the parts under the names of the fields label and list, and a model with one item, which
// createList repeats for each option.
void Dropdown::bare() {
    if (!makeField("button", {200, 38})) return;
    SceneObject& shown = makePart("label");
    Rect::of(shown).place("left 8 right 8 top 4 bottom 4");
    addLine(shown);
    SceneObject& sign = makePart("sign"); // that there is more
    Rect::of(sign).place("right 8 width 16 top 4 bottom 4");
    addLine(sign).setText("▾");
    SceneObject& model = makePart("list");
    Rect& below = Rect::of(model);
    below.place("left 0 right 0 bottom 0 height 38");
    // With the pivot at its upper edge, the list grows downwards when createList makes it taller.
    below.pivot.y = 1;
    SceneObject* item = SceneObject::create("item", &model);
    Rect::of(*item).place("left 0 right 0 top 0 height 38");
    item->need<DropdownItem>();
}

} // namespace game
