#include "core/generic/Type.h"

#include <cxxabi.h>

#include <cstdlib>
#include <map>
#include <mutex>

namespace game {

namespace {

// What stands between the brackets of "DefinitionName<...>", else the whole name.
std::string withoutHelper(const std::string& name) {
    const std::string helper = "game::internal::DefinitionName<";
    return name.starts_with(helper) ? name.substr(helper.size(), name.size() - helper.size() - 1) : name;
}

// The name without the namespaces and classes around the type.
std::string shortName(const std::string& fullName) {
    std::size_t start = 0;
    int depth = 0;
    for (std::size_t i = 0; i < fullName.size(); ++i) {
        const char c = fullName[i];
        if (c == '<' || c == '(') ++depth;
        if (c == '>' || c == ')') --depth;
        if (c == ':' && depth == 0) start = i + 1;
    }
    return fullName.substr(start);
}

} // namespace

Type Type::named(const std::type_info& info) {
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(info.name(), nullptr, nullptr, nullptr), &std::free);
    Type type;
    type.fullName = withoutHelper(readable ? readable.get() : info.name());
    type.name = shortName(type.fullName);
    return type;
}

const Type& arrayOf(const Type& elementType) {
    static std::mutex lock;
    static std::map<const Type*, Type> arrays;
    const std::lock_guard guard(lock);
    Type& array = arrays[&elementType];
    if (!array.isArray) {
        array.name = elementType.name + "[]";
        array.fullName = elementType.fullName + "[]";
        array.isArray = true;
        array.elementType = &elementType;
    }
    return array;
}

} // namespace game
