/*
 * Shows a tool panel by matching the elements that the caller names in this frame with the objects
 * left from the last one. draw() builds the root and its column once, then fill() runs the
 * caller's function. Each element method gets its object from next(), which counts places in the
 * innermost entry of levels_; what is not reached is destroyed. Clicks and edits come in between
 * and wait in Item until the element is named again.
 */
#include "engine/ui/QuickPanel.h"

#include <limits>

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/layout/LineGroup.h"

namespace game {

// What the panel knows of an element from frame to frame.
class QuickPanel::Item : public Component {
public:
    // As passed to next(): 0 label, 1 button, 2 field, 3 row, 4 scroll view.
    int32_t kind = 0;
    bool acted = false; // the player did something with it
    Vector2 told;       // where a view was
};

// --- From frame to frame ---

void QuickPanel::draw(const std::function<void()>& draw) {
    if (!root_) {
        root_ = SceneObject::create("QuickPanel");
        root_->need<Canvas>().sortingOrder = std::numeric_limits<int32_t>::max() - 1;
        SceneObject* column = SceneObject::create("column", root_);
        Rect::of(*column).setSizeDelta({});
        column->add<Image>()->style = "window";
        column->need<VerticalGroup>().padding = Padding::all(8);
    }
    // Set back in each frame, so that a value set halfway down does not reach the top of the next
    // frame.
    fontSize = 20;
    buttonSize = {};
    SceneObject& column = *root_->child("column");
    Rect& rect = Rect::of(column);
    // Anchors and pivot share the corner, so the column stays there and grows towards the inside
    // of the screen.
    rect.setAnchors(corner, corner);
    rect.pivot = corner;
    fill(column, draw);
}

void QuickPanel::close() {
    if (root_) root_->destroy();
    root_ = nullptr;
}

// What is not named again goes.
void QuickPanel::fill(SceneObject& parent, const std::function<void()>& draw) {
    // Takes the level off again even if draw throws. Otherwise later elements would go to the
    // wrong parent.
    struct Entry {
        Entry(std::vector<Level>& levels, SceneObject& parent) : levels(levels) {
            levels.push_back({&parent, 0});
        }
        ~Entry() { levels.pop_back(); }
        std::vector<Level>& levels;
    } const entry(levels_, parent);
    draw();
    const auto children = parent.children();
    for (std::size_t i = levels_.back().next; i < children.size(); ++i) children[i]->destroyNow();
}

// The element that stood there in the last frame, or a new one in its place.
QuickPanel::Item& QuickPanel::next(const std::string& name, int32_t kind, void (*make)(SceneObject& object)) {
    Level& level = levels_.back();
    const std::size_t place = level.next++;
    const auto children = level.parent->children();
    if (place < children.size()) {
        auto* item = children[place]->get<Item>();
        // A label is reused under any text, since label() sets the text anew. Elsewhere another
        // name means another element, whose state must not carry over. One put in before others
        // makes those after it new, too, as each finds its neighbour's object in its place.
        if (item->kind == kind && (children[place]->name == name || kind == 0)) {
            children[place]->name = name;
            return *item;
        }
        children[place]->destroyNow();
    }
    SceneObject* object = SceneObject::create(name, level.parent);
    object->setIndex(place);
    auto* item = object->add<Item>();
    item->kind = kind;
    make(*object);
    return *item;
}

// --- Elements ---

void QuickPanel::label(const std::string& text) {
    const Item& item =
        next(text, 0, [](SceneObject& object) { object.add<Label>()->catchesPointer = false; });
    auto* label = item.object()->get<Label>();
    label->setText(text);
    label->fontSize = fontSize;
}

bool QuickPanel::button(const std::string& text) {
    // A plain function pointer cannot capture the text, so the caption takes it from the object's
    // name, which next() has given it.
    Item& item = next(text, 1, [](SceneObject& object) {
        object.add<Image>()->style = "button";
        auto* group = object.add<HorizontalGroup>();
        group->padding = Padding::all(6);
        group->alignment = {0.5f, 0.5f};
        object.add<LayoutElement>();
        auto* label = SceneObject::create("caption", &object)->add<Label>();
        label->setText(object.name);
        label->catchesPointer = false;
        object.add<Button>()->clicked.add([item = object.get<Item>()] { item->acted = true; });
    });
    item.object()->getInTree<Label>()->fontSize = fontSize;
    auto* size = item.object()->get<LayoutElement>();
    size->minWidth = buttonSize.x;
    size->minHeight = buttonSize.y;
    return std::exchange(item.acted, false);
}

bool QuickPanel::field(const std::string& name, std::string& text) {
    Item& item = next(name, 2, [](SceneObject& object) {
        object.need<TextInput>().changed.add(
            [item = object.get<Item>()](const std::string&) { item->acted = true; });
    });
    auto* input = item.object()->get<TextInput>();
    // In the frame after an edit the player's text replaces the caller's; in others the caller's
    // goes into the input.
    if (std::exchange(item.acted, false)) {
        text = input->text();
        return true;
    }
    if (text != input->text()) input->setQuietly(text);
    return false;
}

void QuickPanel::row(const std::function<void()>& draw) {
    const Item& item = next("row", 3, [](SceneObject& object) { object.need<HorizontalGroup>(); });
    fill(*item.object(), draw);
}

void QuickPanel::scroll(const std::string& name, Vector2 size, Vector2& position,
                        const std::function<void()>& draw) {
    Item& item = next(name, 4, [](SceneObject& object) {
        object.need<ScrollView>().horizontal = true;
        object.get<ScrollView>()->content->object()->get<VerticalGroup>()->fitWidth = true;
    });
    Rect::of(*item.object()).setSize(size);
    Rect& content = *item.object()->get<ScrollView>()->content;
    // Only a position that differs from the one told last comes from the caller, and moves the
    // content. Otherwise the player's scrolling stands and is told back. A position of {0, 50}
    // puts the content at {0, 50}, 50 further up; x has its sign turned.
    if (!position.Equals(item.told)) content.anchoredPosition = {-position.x, position.y};
    position = item.told = {-content.anchoredPosition.x, content.anchoredPosition.y};
    fill(*content.object(), draw);
}

// --- The whole ---

void QuickPanel::setScale(Vector2 scale) {
    // Not remembered: it does nothing before the first draw, and a root built after close() starts
    // without it.
    if (root_) root_->setLocalScale({scale.x, scale.y, 1});
}

Vector2 QuickPanel::area() const {
    return root_ ? Rect::of(*root_).size() : Vector2();
}

void PanelTool::onLateFrame() {
    panel_.draw([this] { onPanel(panel_); });
}

} // namespace game
