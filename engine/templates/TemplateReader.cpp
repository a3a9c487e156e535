/*
 * Builds the objects of one parsed template in three passes: all objects with their components,
 * then the parts of each component, then the fields. A node with a source is read by a reader of
 * its own through Templates::makeInactive, so reads nest, and the static counters hold for the
 * whole nest. The passes share made_, roots_ and file_, while line_ follows the node or field at
 * work for the message of a fault. Roots are handed back with a flag that tells whether the caller
 * should activate them.
 */
#include "engine/templates/TemplateReader.h"

#include <algorithm>
#include <utility>

#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rect.h"

namespace game {

// Far more than any template needs. Damaged ones take from each other without end.
static constexpr int maxUses = 20;
// Counted over the outermost template and all that it includes, since files that include others
// several times multiply quickly.
static constexpr int maxObjects = 50'000;
static int depth = 0;   // of templates within templates
static int objects = 0; // of the outermost one

std::vector<TemplateRoot> TemplateReader::read(const TemplateText& text) {
    struct Level {
        // Only the outermost read resets the count of objects. The destructor lowers the depth on
        // a throw too, so a faulty template does not spoil the next read.
        Level() {
            if (depth++ == 0) objects = 0;
        }
        ~Level() { --depth; }
    } const level;
    // Stays outside the try: a fault of the text already has its line, and line_ has none yet.
    const auto& nodes = text.roots();
    try {
        if (depth > maxUses) throw FormatException("templates that take from each other");
        for (const Node& root : nodes) makeObject(root, parent_, false);
        // made_ has parents before their children, so going backwards reaches the innermost
        // objects first.
        for (std::size_t i = made_.size(); i-- > 0;)
            makeParts(*made_[i]); // inner ones know their parts first
        // Last, because a field may name any object or part of the file, also one that stands
        // further down.
        for (SceneObject* object : made_) setFields(*object);
    } catch (const std::exception& e) {
        // A failed read leaves none of its objects below the parent.
        for (const TemplateRoot& root : roots_) root.object->destroyNow();
        throw FormatException(format("line {0}: {1}", line_, e.what()));
    }
    return roots_;
}

// --- Objects ---

void TemplateReader::makeObject(const Node& node, SceneObject* parent, bool included) {
    line_ = node.line;
    if (++objects > maxObjects) throw FormatException("too many objects");
    // A node counts as a root when it goes directly below the parent given to the reader.
    const bool isRoot = parent == parent_;
    // Below an included object a node first means the existing child of that name, whose
    // components and fields it then changes. Only when there is none is a new object made.
    SceneObject* object = included ? parent->find(node.name) : nullptr;
    const bool complete = object || !node.source.empty();
    if (!node.source.empty()) {
        object = makeIncluded(node, parent);
    } else if (!object) {
        object = new SceneObject(std::string(node.name), parent, !isRoot);
        if (isRoot) roots_.push_back({object, true});
    }
    if (node.name == "...") file_.rests.push_back(object);
    addComponents(node, *object, complete);
    // The later passes find the node of an object here, and PartMaker gets the same table.
    file_.objects[object] = {&node, complete};
    made_.push_back(object);
    // The flag goes down the tree: children of an included or found object are looked for before
    // they are made.
    for (const Node& child : node.children) makeObject(child, object, complete);
}

// An included object is complete when it returns, with parts and fields set, so the fields of this
// node override its own. Below another object it gets its active state at once; as a root it stays
// inactive and passes its flag on.
SceneObject* TemplateReader::makeIncluded(const Node& node, SceneObject* parent) {
    const TemplateRoot root = Templates::makeInactive(node.source, parent);
    if (!root.object) throw FormatException("no template " + std::string(node.source));
    root.object->name = node.name;
    if (parent == parent_) {
        roots_.push_back(root);
    } else {
        root.object->setActive(root.active);
    }
    return root.object;
}

void TemplateReader::addComponents(const Node& node, SceneObject& object, bool complete) {
    PartMaker::joinInterface(object);
    for (const ComponentType* type : node.components) {
        const auto all = object.components();
        const auto isIt = [=](Component* each) { return type->as(*each) != nullptr; };
        // An object from another template has its components already, so "title: Label" there adds
        // no second Label. On a new object the same class may be listed twice, except Rect.
        const bool onlyOnce = complete || type == &Rect::classType();
        if (!onlyOnce || std::ranges::none_of(all, isIt)) object.add(type->make());
    }
    if (auto* canvas = object.get<Canvas>(); canvas && !object.get<Rect>()) canvas->bare();
}

// --- Parts ---

void TemplateReader::makeParts(SceneObject& object) {
    line_ = file_.objects.at(&object).node->line;
    PartMaker parts(object, &file_);
    for (Component* component : object.components()) component->authored(parts);
    parts.finish();
}

// --- Fields ---

void TemplateReader::setFields(SceneObject& object) {
    const auto& fields = file_.objects.at(&object).node->fields;
    if (fields.empty()) return;
    // In the order of the search: the object itself, those above it up to its root, then all roots
    // of the file.
    std::vector<SceneObject*> near; // where parts are looked for
    for (SceneObject* up = &object; up != parent_; up = up->parent()) near.push_back(up);
    for (const TemplateRoot& root : roots_) near.push_back(root.object);
    for (const Field& field : fields) {
        line_ = field.line;
        setField(object, field, near);
    }
}

// "box" and "active" are taken first, whatever components there are. Any other field goes to the
// first component that accepts it, and without a class in front finally to the object's own place.
void TemplateReader::setField(SceneObject& object, const Field& field,
                              const std::vector<SceneObject*>& near) {
    if (field.name == "box") return Rect::of(object).place(field.value);
    if (field.name == "active") return setActive(object, parse<bool>(field.value));

    const std::size_t dot = field.name.find('.'); // "Label.color"
    // "Label.color" gives the type "Label" and the field "color". Without a dot the type is empty,
    // and npos + 1 wraps to 0, which leaves the whole name as the field.
    const std::string_view type = field.name.substr(0, dot == field.name.npos ? 0 : dot);
    FieldSetter setter(field.name.substr(dot + 1), field.value, near);
    for (Component* component : object.components()) {
        if (!type.empty() && component->type().name != type) continue;
        component->authored(setter);
        bool enabled = component->enabled();
        // Only with the class in front, as in "Image.enabled", for a plain "enabled" would not
        // tell which component is meant.
        if (!type.empty()) setter.fields("enabled", enabled);
        component->setEnabled(enabled);
        if (setter.done()) return;
    }
    if (!type.empty() || !setPlace(object, setter)) FieldSetter::miss(field.name);
}

// For a root the wish is only noted, because it must stay inactive until the whole template is
// read.
void TemplateReader::setActive(SceneObject& object, bool active) {
    const auto root = std::ranges::find(roots_, &object, &TemplateRoot::object);
    if (root == roots_.end()) return object.setActive(active);
    root->active = active;
}

// What objects of a scene have themselves.
bool TemplateReader::setPlace(SceneObject& object, FieldSetter& setter) {
    // The setter works on copies, which go back through the object's own setters only when the
    // field was one of these.
    Vector3 position = object.localPosition(), scale = object.localScale();
    Quaternion rotation = object.localRotation();
    setter.fields("position, rotation, scale, layer", position, rotation, scale, object.layer);
    if (!setter.done()) return false;
    object.setLocalPosition(position);
    object.setLocalRotation(rotation);
    object.setLocalScale(scale);
    return true;
}

} // namespace game
