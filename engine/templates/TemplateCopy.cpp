#include <unordered_map>

#include "engine/templates/Templates.h"

namespace game {

namespace {

// The copy of each object and component, by the place of the original (RefBase::place).
using Twins = std::unordered_map<uint32_t, Object*>;

// Where an object's fields are, in their order.
class FieldPlaces : public Authored {
public:
    struct Place {
        const void* field;
        std::size_t size; // of a list
    };
    std::vector<Place> places;

    void value(std::string_view, const Value& value) override { places.push_back({value.value, 0}); }
    void part(std::string_view, const Part& part) override { places.push_back({&part.field, 0}); }
    void list(std::string_view name, const List& list) override {
        places.push_back({nullptr, list.size()});
        for (std::size_t i = 0; i < list.size(); ++i) list.visit(i, name, *this);
    }
};

// Takes the fields from another object of the same class.
class TakeFields : public Authored {
public:
    TakeFields(const std::vector<FieldPlaces::Place>& from, const Twins& twins)
        : next_(from.data()), twins_(twins) {}

    void value(std::string_view, const Value& value) override {
        value.type.assign(next_++->field, value.value);
    }
    void part(std::string_view, const Part& part) override {
        const auto& original = *static_cast<const RefBase*>(next_++->field);
        part.field = original;
        const auto twin = original.raw() ? twins_.find(original.place()) : twins_.end();
        if (twin == twins_.end()) return;
        Object* copied = twin->second;
        part.field.set(
            part.type ? part.type->as(static_cast<Component&>(*copied)) : static_cast<SceneObject*>(copied),
            copied);
    }
    void list(std::string_view name, const List& list) override {
        const std::size_t size = next_++->size;
        list.resize(size);
        for (std::size_t i = 0; i < size; ++i) list.visit(i, name, *this);
    }

private:
    const FieldPlaces::Place* next_;
    const Twins& twins_;
};

class Copier {
public:
    SceneObject* copyTree(const SceneObject& from, SceneObject* parent, bool active) {
        auto* object = new SceneObject(from.name, parent, active);
        if (!root_) root_ = object;
        twins_[Ref(&from).place()] = object;
        object->layer = from.layer;
        object->setLocalPosition(from.localPosition());
        object->setLocalRotation(from.localRotation());
        object->setLocalScale(from.localScale());
        for (Component* each : from.components()) copyComponent(*each, *object);
        for (const SceneObject* child : from.children()) copyTree(*child, object, child->activeSelf());
        return object;
    }
    // Copies the fields of all components, once the whole tree is there.
    void copyFields() {
        for (const auto& [from, to] : components_) {
            FieldPlaces places;
            from->authored(places);
            TakeFields take(places.places, twins_);
            to->authored(take);
        }
    }
    void undo() {
        if (root_) root_->destroyNow();
    }

private:
    void copyComponent(Component& from, SceneObject& object) {
        auto twin = from.type().make();
        const Component& made = *twin;
        if (typeid(made) != typeid(from)) {
            throw InvalidOperationException(from.type().name +
                                            " has a class below it without an AUTHORED line");
        }
        Component* added = object.add(std::move(twin));
        added->setEnabled(from.enabled());
        twins_[Ref(&from).place()] = added;
        components_.emplace_back(&from, added);
    }

    Twins twins_;
    std::vector<std::pair<Component*, Component*>> components_;
    SceneObject* root_ = nullptr;
};

} // namespace

SceneObject* Templates::copy(const SceneObject& from, SceneObject* parent) {
    Copier copier;
    try {
        SceneObject* copied = copier.copyTree(from, parent, false); // nothing runs before all fields are set
        copier.copyFields();
        copied->setActive(from.activeSelf());
        return copied;
    } catch (...) {
        copier.undo();
        throw;
    }
}

} // namespace game
