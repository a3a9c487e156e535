#include "core/generic/TypeUtil.h"

#include <algorithm>
#include <deque>

#include "core/text/TextUtil.h"

namespace game::TypeUtil {

namespace {

std::deque<TypeModule>& modules() {
    static std::deque<TypeModule> modules;
    return modules;
}

template <class Predicate>
const Type* findFirst(Predicate&& predicate) {
    for (const TypeModule& module : modules()) {
        for (const Type* type : module.types) {
            if (predicate(*type)) return type;
        }
    }
    return nullptr;
}

const Type* findNamed(std::string_view typeName, const Type* baseType, bool useFullName, bool ignoreCase) {
    if (typeName.empty()) return nullptr;
    if (typeName.ends_with("[]")) {
        const Type* element =
            findNamed(typeName.substr(0, typeName.size() - 2), baseType, useFullName, ignoreCase);
        return element ? &arrayOf(*element) : nullptr;
    }
    const auto named = [&](const std::string& name) {
        return ignoreCase ? equalsIgnoreCase(name, typeName) : name == typeName;
    };
    return findFirst([&](const Type& type) {
        return (named(type.fullName) || (!useFullName && named(type.name))) &&
               (!baseType || baseType->IsAssignableFrom(type));
    });
}

} // namespace

TypeModule& getModule(std::string_view name) {
    const auto found = std::ranges::find(modules(), name, &TypeModule::name);
    return found != modules().end() ? *found : modules().emplace_back(TypeModule{std::string(name), {}});
}

Types getTypes(const Type& baseType, bool sort, const TypeModule* assembly) {
    const auto wanted = [&](const Type& type) {
        return !type.isAbstract && &type != &baseType &&
               (baseType.IsAssignableFrom(type) || FindGenericInterface(type, baseType));
    };
    Types types = assembly ? GetTypes(wanted, {assembly}) : GetTypes(wanted);
    if (sort) std::ranges::sort(types, {}, &Type::fullName);
    return types;
}

const Type* FindGenericInterface(const Type& type, const Type& genericInterface) {
    return findFirst([&](const Type& candidate) {
        return candidate.genericDefinition == &genericInterface && candidate.IsAssignableFrom(type);
    });
}

Types GetTypes(const std::function<bool(const Type&)>& predicate,
               const std::vector<const TypeModule*>& assemblies) {
    std::vector<const TypeModule*> searched = assemblies;
    if (searched.empty()) {
        for (const TypeModule& module : modules()) searched.push_back(&module);
    }
    Types types;
    for (const TypeModule* module : searched) {
        std::ranges::copy_if(module->types, std::back_inserter(types),
                             [&](const Type* type) { return !predicate || predicate(*type); });
    }
    return types;
}

Types GetTypesAssignableFrom(const Type& rootType) {
    return GetTypes([&](const Type& type) { return rootType.IsAssignableFrom(type); });
}

Types GetTypesAssignableFrom(const TypeModule& assemb, const Type& rootType) {
    return GetTypes([&](const Type& type) { return &type != &rootType && rootType.IsAssignableFrom(type); },
                    {&assemb});
}

bool IsType(const Type& tp, const Type& assignableType) {
    return assignableType.IsAssignableFrom(tp);
}

bool IsType(const Type& tp, const Types& assignableTypes) {
    return std::ranges::any_of(assignableTypes, [&](const Type* type) { return IsType(tp, *type); });
}

std::any GetDefaultValue(const Type& tp) {
    return tp.defaultValue ? tp.defaultValue() : std::any();
}

const Type* ParseType(std::string_view assembName, std::string_view typeName) {
    for (const TypeModule& module : modules()) {
        if (module.name != assembName) continue;
        const auto found = std::ranges::find(module.types, typeName, &Type::fullName);
        return found == module.types.end() ? nullptr : *found;
    }
    return nullptr;
}

const Type* FindType(std::string_view typeName, bool useFullName, bool ignoreCase) {
    return findNamed(typeName, nullptr, useFullName, ignoreCase);
}

const Type* FindType(std::string_view typeName, const Type& baseType, bool useFullName, bool ignoreCase) {
    return findNamed(typeName, &baseType, useFullName, ignoreCase);
}

bool IsListType(const Type& tp, bool ignoreAsInterface) {
    return tp.isArray || tp.genericDefinition == &typeOf<std::vector>() ||
           (!ignoreAsInterface && tp.elementType);
}

bool IsListType(const Type& tp, const Type*& innerType) {
    return IsListType(tp, false, innerType);
}

bool IsListType(const Type& tp, bool ignoreAsInterface, const Type*& innerType) {
    const bool list = IsListType(tp, ignoreAsInterface);
    innerType = list ? tp.elementType : nullptr;
    return list;
}

const Type* GetElementTypeOfListType(const Type& tp) {
    return tp.elementType;
}

bool IsObsolete(const Type& member) {
    return member.isObsolete;
}

} // namespace game::TypeUtil
