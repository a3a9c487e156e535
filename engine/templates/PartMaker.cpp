#include "engine/templates/PartMaker.h"

#include <algorithm>
#include <typeinfo>

#include "core/text/Format.h"
#include "engine/ui/Flow.h"
#include "engine/ui/Rect.h"

namespace game {

namespace {

std::vector<const std::type_info*> furnishing; // the classes of components, outer ones first

class HasPart : public Authored {
public:
    explicit HasPart(std::string_view name) : name_(name) {}
    void part(std::string_view name, const Part&) override { found |= name == name_; }
    bool found = false;

private:
    std::string_view name_;
};

} // namespace

void PartMaker::furnish(Component& component) {
    struct Entry {
        explicit Entry(const std::type_info& type) { furnishing.push_back(&type); }
        ~Entry() { furnishing.pop_back(); }
    } const entry(typeid(component));
    component.bare();
    PartMaker parts(*component.object());
    component.authored(parts);
}

// None for an abstract class, and for one that would hold itself without end: there the part is optional.
static std::unique_ptr<Component> makeComponent(const ComponentType& type) {
    auto made = type.make();
    const Component* component = made.get();
    const auto isIt = [=](const std::type_info* outer) { return *outer == typeid(*component); };
    return made && std::ranges::none_of(furnishing, isIt) ? std::move(made) : nullptr;
}

// The nearest object of that name below. What a widget below has as a part of its own is left to it.
SceneObject* PartMaker::findPart(std::string_view name) const {
    std::vector<SceneObject*> open{&object_};
    for (std::size_t i = 0; i < open.size(); ++i) {
        for (SceneObject* child : open[i]->children()) {
            if (child->name == name) return child;
            HasPart own(name);
            for (Component* component : child->components()) component->authored(own);
            if (!own.found) open.push_back(child);
        }
    }
    return nullptr;
}

SceneObject& PartMaker::makePart(std::string_view name) {
    if (!rest) rest = object_.children().empty() ? &object_ : SceneObject::create("...", &object_);
    Flow::addTo(*rest);
    return *SceneObject::create(std::string(name), rest);
}

void PartMaker::part(std::string_view name, const Part& part) {
    if (part.field.raw() || std::ranges::count(leave, name)) return;
    SceneObject* object = findPart(name);
    if (object ? part.bind(*object) : part.optional) return;

    auto component = part.type ? makeComponent(*part.type) : nullptr;
    if (part.type && !component) return;
    if (!object) object = &makePart(name);
    Rect::of(*object);
    if (component && !part.bind(*object)) object->addBare(std::move(component));
    if (part.row && object->children().empty()) {
        if (auto row = makeComponent(*part.row)) SceneObject::create("item", object)->addBare(std::move(row));
    }
    part.bind(*object);
}

void PartMaker::list(std::string_view name, const List& list) {
    if (list.size() > 0 || std::ranges::count(leave, name)) return;
    list.resize(list.bareCount);
    for (std::size_t i = 0; i < list.bareCount; ++i) list.visit(i, format("{0}{1}", name, i), *this);
}

} // namespace game
