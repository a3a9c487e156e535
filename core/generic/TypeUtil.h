#pragma once

#include <functional>
#include <string_view>

#include "core/generic/Type.h"

namespace game {

// A part of the program with those of its types that can be found at run time, in the order in which they
// were added.
struct TypeModule {
    std::string name;
    std::vector<const Type*> types;

    template <class... T>
    void add() {
        (types.push_back(&typeOf<T>()), ...);
    }
};

} // namespace game

// Searches among the program's registered types:
//
//     TypeUtil::getModule("client").add<MoveTest, SkillTest>();
//     for (const Type* type : TypeUtil::getTypes(typeOf<TestScenario>(), true)) type->create<TestScenario>();
//
// Register at start-up; from then on all threads may search. Without a module, a search goes through all of
// them in the order in which they were made. What is not found is null.
namespace game::TypeUtil {

using Types = std::vector<const Type*>;

// Made when missing.
TypeModule& getModule(std::string_view name);

// The classes that derive from the base and are not abstract. The base may be a class template. Sorted by
// full name if wanted.
Types getTypes(const Type& baseType, bool sort, const TypeModule* assembly = nullptr);

// The first registered type made from the template that is a base of the type.
const Type* FindGenericInterface(const Type& type, const Type& genericInterface);

Types GetTypes(const std::function<bool(const Type&)>& predicate = {},
               const std::vector<const TypeModule*>& assemblies = {});

// All types that derive from the root, and the root itself.
Types GetTypesAssignableFrom(const Type& rootType);
// Those of one module, without the root.
Types GetTypesAssignableFrom(const TypeModule& assemb, const Type& rootType);

bool IsType(const Type& tp, const Type& assignableType);
// True when the type is one of them.
bool IsType(const Type& tp, const Types& assignableTypes);

// Zero for numbers, enumerations and plain structs; no value for all others.
std::any GetDefaultValue(const Type& tp);

const Type* ParseType(std::string_view assembName, std::string_view typeName);

// By full name, or by either name. "Cmd[]" gives the type of arrays of Cmd.
const Type* FindType(std::string_view typeName, bool useFullName, bool ignoreCase);
// Among the types that derive from the base.
const Type* FindType(std::string_view typeName, const Type& baseType, bool useFullName, bool ignoreCase);

// Arrays, std::vector and, unless ignoreAsInterface, what derives from it.
bool IsListType(const Type& tp, bool ignoreAsInterface = false);
bool IsListType(const Type& tp, const Type*& innerType);
bool IsListType(const Type& tp, bool ignoreAsInterface, const Type*& innerType);
const Type* GetElementTypeOfListType(const Type& tp);

bool IsObsolete(const Type& member);

} // namespace game::TypeUtil
