#include "engine/templates/Templates.h"

#include <deque>
#include <map>

#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "engine/templates/TemplateReader.h"
#include "engine/ui/Rect.h"

namespace game {

// --- Files ---

static std::map<std::string, std::string>& files() {
    static std::map<std::string, std::string> files;
    return files;
}

static std::string keyOf(std::string_view path) {
    const std::size_t name = path.rfind('/') + 1;
    return toLower(path.substr(0, path.find('.', name)));
}

void Templates::addFile(const std::string& path, std::string text) {
    files()[keyOf(path)] = std::move(text);
}
bool Templates::hasFile(const std::string& path) {
    return files().contains(keyOf(path));
}

SceneObject* Templates::make(const std::string& path, SceneObject* parent) {
    const std::string key = keyOf(path);
    if (files().contains(key)) return makeAll(path, parent).front();
    const ComponentType* type = ComponentTypes::find(key.substr(key.rfind('/') + 1));
    if (type && type->make()) return makeBare(*type, parent);
    Logger::Error("No template and no class: " + path);
    return nullptr;
}

void* Templates::make(const std::string& path, SceneObject* parent, const ComponentType& type) {
    SceneObject* object = hasFile(path) ? make(path, parent) : makeBare(type, parent);
    for (Component* component : object->components()) {
        if (void* found = type.as(*component)) return found;
    }
    object->destroyNow();
    throw FormatException(path + " has no " + type.name);
}

std::vector<SceneObject*> Templates::makeAll(const std::string& path, SceneObject* parent) {
    const auto file = files().find(keyOf(path));
    if (file == files().end()) throw ArgumentException("No template: " + path);
    return TemplateReader(parent).read(file->second);
}

// --- Bare ones ---

SceneObject* Templates::makeBare(const ComponentType& type, SceneObject* parent) {
    auto component = type.make();
    if (!component) throw InvalidOperationException(type.name + " is abstract: a file says what it is");
    auto* object = new SceneObject(type.name, parent, false);
    Rect::of(*object);
    object->addBare(std::move(component));
    object->setActive(true);
    return object;
}

// --- Copies ---

namespace {

using Twins = std::vector<std::pair<const SceneObject*, SceneObject*>>;
using Taken = std::variant<bool, int32_t, float, std::string, Vector2, Vector3, Color, RefBase, std::size_t>;

class TakeFields : public Authored {
public:
    std::deque<Taken> fields;
    void value(std::string_view, const Value& value) override {
        std::visit([this](const auto& field) { take(field); }, value);
    }
    void part(std::string_view, const Part& part) override { fields.emplace_back(part.field); }
    void list(std::string_view name, const List& list) override {
        fields.emplace_back(list.size());
        for (std::size_t i = 0; i < list.size(); ++i) list.visit(i, name, *this);
    }

private:
    template <class T>
    void take(T* field) {
        fields.emplace_back(*field);
    }
    void take(const Enumeration& field) { fields.emplace_back(*field.value); }
};

class GiveFields : public Authored {
public:
    GiveFields(std::deque<Taken> fields, const Twins& twins) : fields_(std::move(fields)), twins_(twins) {}
    void value(std::string_view, const Value& value) override {
        std::visit([this](const auto& field) { give(field); }, value);
    }
    void part(std::string_view, const Part& part) override {
        part.field = next<RefBase>();
        const void* old = part.field.raw();
        for (const auto& [from, twin] : twins_) {
            bool isIt = from == old;
            for (Component* each : from->components()) isIt |= part.type && part.type->as(*each) == old;
            if (old && isIt) part.bind(*twin);
        }
    }
    void list(std::string_view name, const List& list) override {
        const auto size = next<std::size_t>();
        list.resize(size);
        for (std::size_t i = 0; i < size; ++i) list.visit(i, name, *this);
    }

private:
    template <class T>
    void give(T* field) {
        *field = next<T>();
    }
    void give(const Enumeration& field) { *field.value = next<int32_t>(); }
    template <class T>
    T next() {
        T field = std::get<T>(std::move(fields_.front()));
        fields_.pop_front();
        return field;
    }
    std::deque<Taken> fields_;
    const Twins& twins_;
};

void copyTree(const SceneObject& from, SceneObject* parent, bool active, Twins& twins) {
    auto* twin = new SceneObject(from.name, parent, active);
    twins.emplace_back(&from, twin);
    twin->layer = from.layer;
    twin->setLocalPosition(from.localPosition());
    twin->setLocalRotation(from.localRotation());
    twin->setLocalScale(from.localScale());
    for (const Component* component : from.components()) {
        twin->add(component->type().make())->setEnabled(component->enabled());
    }
    for (const SceneObject* child : from.children()) copyTree(*child, twin, child->activeSelf(), twins);
}

} // namespace

SceneObject* Templates::copy(const SceneObject& from, SceneObject* parent) {
    Twins twins;
    copyTree(from, parent, false, twins); // nothing runs before all fields are set
    for (const auto& [original, twin] : twins) {
        const auto components = original->components(), copies = twin->components();
        for (std::size_t i = 0; i < components.size(); ++i) {
            TakeFields taken;
            components[i]->authored(taken);
            GiveFields give(std::move(taken.fields), twins);
            copies[i]->authored(give);
        }
    }
    SceneObject* copied = twins.front().second;
    copied->setActive(from.activeSelf());
    return copied;
}

} // namespace game
