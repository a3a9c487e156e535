#include "engine/templates/PartMaker.h"

#include <algorithm>
#include <typeinfo>
#include <utility>

#include "core/text/Format.h"
#include "engine/look/AutoLayout.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"

namespace game {

static constexpr std::size_t none = -1;

// --- Bare components ---

namespace {

class PartNames : public Authored {
public:
    std::vector<std::string> names;
    void part(std::string_view name, const Part&) override { names.emplace_back(name); }
    void list(std::string_view name, const List& list) override {
        for (std::size_t i = 0; i < list.bareCount; ++i) names.push_back(format("{0}{1}", name, i));
    }
};

} // namespace

static std::vector<const std::type_info*> furnishing; // the classes of components, outer ones first

void PartMaker::furnish(Component& component, File* file) {
    struct Entry {
        explicit Entry(const std::type_info& type) { furnishing.push_back(&type); }
        ~Entry() { furnishing.pop_back(); }
    } const entry(typeid(component));
    joinInterface(*component.object());
    component.bare();
    PartMaker parts(*component.object(), file);
    component.authored(parts);
    parts.finish();
}

void PartMaker::joinInterface(SceneObject& object) {
    if (object.parent() && object.parent()->get<Rect>()) Rect::of(object);
}

// Makes a component. None for an abstract class, and for one that would hold itself without end: there the
// part is optional.
std::unique_ptr<Component> PartMaker::makeComponent(const ComponentType& type) const {
    auto made = type.make ? type.make() : nullptr;
    if (!made) return nullptr;
    PartNames parts;
    made->authored(parts);
    if (parts.names.empty()) return made; // a picture on a picture
    const Component& component = *made;
    const auto isIt = [&](const std::type_info* outer) { return *outer == typeid(component); };
    const auto hasIt = [&](const Component* own) { return typeid(*own) == typeid(component); };
    const bool endless =
        std::ranges::any_of(furnishing, isIt) || std::ranges::any_of(object_.components(), hasIt);
    return endless ? nullptr : std::move(made);
}

// --- What the components want ---

PartMaker::PartMaker(SceneObject& object, File* file) : object_(object), file_(file) {
    if (!file) return;
    const auto at = file->objects.find(&object);
    if (at != file->objects.end()) entry_ = &at->second;
}

bool PartMaker::isSet(std::string_view name) const {
    return entry_ && std::ranges::count(entry_->node->fields, name, &TemplateText::Field::name);
}

void PartMaker::part(std::string_view name, const Part& part) {
    if (!part.field.raw() && !isSet(name)) wanted_.push_back({std::string(name), part});
}

void PartMaker::list(std::string_view name, const List& list) {
    if (list.size() > 0 || isSet(name)) return;
    list.resize(list.bareCount);
    for (std::size_t i = 0; i < list.bareCount; ++i) {
        inList_ = true;
        list.visit(i, format("{0}{1}", name, i), *this);
    }
    inList_ = false;
}

// Notes the parts of a record. Those in a list have the same parts, so each has an object of its own for
// them.
void PartMaker::record(std::string_view name, const Record& record) {
    if (!std::exchange(inList_, false)) return record.visit(*this);
    PartNames names;
    record.visit(names);
    if (!names.names.empty()) wanted_.push_back({std::string(name), std::nullopt, record});
}

// --- What there is ---

void PartMaker::finish() {
    if (wanted_.empty()) return;
    listBelow();
    for (std::size_t i = 0; i < below_.size(); ++i) {
        for (Wanted& each : wanted_) {
            SceneObject& object = *below_[i].object;
            if (each.object || object.name != each.name || belongsToAnother(below_[i], each.name)) continue;
            bind(each, object, file_);
        }
    }
    for (Wanted& each : wanted_) {
        if (!each.object) make(each);
    }
}

void PartMaker::listBelow() {
    for (SceneObject* child : object_.children()) below_.push_back({child, none});
    for (std::size_t i = 0; i < below_.size(); ++i) {
        for (SceneObject* child : below_[i].object->children()) below_.push_back({child, i});
    }
}

// Whether a component between them has a part of that name.
bool PartMaker::belongsToAnother(const Below& one, std::string_view name) {
    for (std::size_t at = one.above; at != none; at = below_[at].above) {
        Below& between = below_[at];
        if (!std::exchange(between.asked, true)) {
            PartNames names;
            for (Component* component : between.object->components()) component->authored(names);
            between.parts = std::move(names.names);
        }
        if (std::ranges::count(between.parts, name)) return true;
    }
    return false;
}

// Nothing from a file is active before the whole file is there.
void PartMaker::add(SceneObject& object, std::unique_ptr<Component> component, File* file) {
    if (file) {
        furnish(*object.add(std::move(component)), file);
    } else {
        object.addBare(std::move(component));
    }
}

// The object gets the part's class when it has it not yet, and with it its own parts before anybody looks for
// others below it.
void PartMaker::bind(Wanted& wanted, SceneObject& object, File* file) {
    wanted.object = &object;
    if (!wanted.part) {
        PartMaker parts(object, file);
        wanted.record.visit(parts);
        return parts.finish();
    }
    const Part& part = *wanted.part;
    if (!part.bind(object)) {
        auto component = makeComponent(*part.type);
        if (!component) return;
        add(object, std::move(component), file);
        part.bind(object);
    }
    if (part.row) addRow(object, *part.row, file);
}

// A list shows copies of its first child.
void PartMaker::addRow(SceneObject& list, const ComponentType& type, File* file) {
    for (Component* each : list.allInTree<Component>(true)) {
        if (type.as(*each)) return;
    }
    auto component = makeComponent(type);
    if (!component) return;
    const auto rows = list.children();
    if (!rows.empty()) return add(*rows[0], std::move(component), file);
    if (SceneObject* widget = Templates::makeWidget(type, &list)) return widget->setActive(true);
    SceneObject::create("item", &list)->addBare(std::move(component));
}

// --- What is missing ---

// Two components of an object may share a part.
void PartMaker::make(const Wanted& wanted) {
    if (wanted.part && (wanted.part->optional || (entry_ && entry_->complete))) return;
    const ComponentType* type = wanted.part ? wanted.part->type : nullptr;
    if (type && !makeComponent(*type)) return;
    SceneObject& parent = parentOf(wanted);
    SceneObject* const widget = type ? Templates::makeWidget(*type, &parent) : nullptr;
    SceneObject* const object = widget ? widget : SceneObject::create(wanted.name, &parent);
    object->name = wanted.name;
    joinInterface(*object);
    if (file_ && !std::ranges::count(file_->rests, rest_)) {
        file_->missing.push_back(object_.name + "/" + wanted.name);
    }
    for (Wanted& each : wanted_) {
        if (!each.object && each.name == wanted.name) bind(each, *object, nullptr);
    }
    if (widget) widget->setActive(true);
}

// The object of the group that the part belongs to, which was named before it.
SceneObject& PartMaker::parentOf(const Wanted& wanted) {
    if (file_ || !wanted.part || wanted.part->group.empty()) return rest();
    const auto group = std::ranges::find(wanted_, wanted.part->group, &Wanted::name);
    if (group == wanted_.end() || !group->object) return rest();
    auto* view = group->object->get<ScrollView>();
    SceneObject* place = view && view->content ? view->content->object() : group->object;
    if (place == group->object && !place->get<Graphic>()) {
        PartGroup::addTo(*place);
    } else if (place->get<Layout>() && !place->get<AutoLayout>()) {
        SceneObject* inner = place->child("parts");
        place = inner ? inner : SceneObject::create("parts", place);
    }
    joinInterface(*place);
    if (!place->get<PartGroup>()) AutoLayout::addTo(*place);
    return *place;
}

SceneObject& PartMaker::rest() {
    if (rest_) return *rest_;
    for (const Below& each : below_) {
        if (!rest_ && file_ && std::ranges::count(file_->rests, each.object)) rest_ = each.object;
    }
    if (!rest_) rest_ = below_.empty() ? &object_ : SceneObject::create("...", &object_);
    joinInterface(*rest_);
    if (rest_->get<Rect>()) AutoLayout::addTo(*rest_);
    return *rest_;
}

} // namespace game
