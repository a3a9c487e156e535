#include "engine/templates/Authored.h"

#include <map>

#include "core/text/TextUtil.h"

namespace game {

bool Authored::Part::bind(SceneObject& object) const {
    if (!type) {
        field.set(&object, &object);
        return true;
    }
    for (Component* component : object.components()) {
        if (void* found = type->as(*component)) {
            field.set(found, component);
            return true;
        }
    }
    return false;
}

// "a, optional(b), several(3, c)" gives a, b, c.
std::string_view Authored::nextName(std::string_view& names) {
    std::size_t begin = 0, end = 0;
    for (int depth = 0; end < names.size() && (names[end] != ',' || depth > 0); ++end) {
        if (names[end] == '(') ++depth;
        if (names[end] == ')') --depth;
        if (names[end] == '(' || names[end] == ',') begin = end + 1;
    }
    const std::string_view name = trim(names.substr(begin, end - begin));
    names.remove_prefix(std::min(names.size(), end + 1));
    return name.substr(0, name.find(')'));
}

// By name in small letters. Never destroyed: some objects live until the program has ended.
static std::map<std::string, ComponentType>& types() {
    static auto* types = new std::map<std::string, ComponentType>;
    return *types;
}

const ComponentType& ComponentTypes::add(ComponentType type) {
    const std::string key = toLower(type.name);
    const auto [at, isNew] = types().emplace(key, std::move(type));
    if (!isNew) throw InvalidOperationException("Two components are named " + at->second.name);
    return at->second;
}

const ComponentType* ComponentTypes::find(std::string_view name) {
    const auto at = types().find(toLower(name));
    return at == types().end() ? nullptr : &at->second;
}

std::vector<const ComponentType*> ComponentTypes::all() {
    std::vector<const ComponentType*> all;
    for (const auto& [name, type] : types()) all.push_back(&type);
    return all;
}

} // namespace game
