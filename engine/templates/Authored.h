#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <tuple>
#include <utility>
#include <vector>

#include "core/generic/EnumUtil.h"
#include "core/math/Vector2.h"
#include "core/text/NumberText.h"
#include "core/values/Color.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Visits the fields that a template may set: to fill them from a file, to make parts that no file has, to
// copy an object, to check a template. A component lists them once, in its source file:
//
//     AUTHORED(MessageWindow, WidgetWindow, titleText, msgText, optional(Btn_Price), showTime)
//     AUTHORED(ItemWindow, WidgetWindow, within(BtnsEquip, Btn_Wear, Btn_Sell), Btn_Close)
//
// In the second one BtnsEquip is shown and hidden with the buttons in it.
//
// A field is a number, text, enumeration, vector, colour, path of an asset or anything else that is made from
// a text; a part (Ref to a component or SceneObject of the same template); an asset (Ref to one); a struct
// with an AUTHORED_RECORD line; or a std::vector of these. What looks to templates unlike what it is offers
// `void authored(Authored& visitor, std::string_view name)`, which visits that under its name.
class Authored {
public:
    struct ValueType {
        void (*read)(std::string_view text, void* value); // throws for a text that is none
        void (*assign)(const void* from, void* to);
    };
    struct Value {
        void* value;
        const ValueType& type;
    };

    // A field that points to an object of the template's own tree, or to a component of one.
    struct Part {
        RefBase& field;
        const ComponentType* type;          // none for a plain object
        bool optional = false;              // there only when a file has it
        const ComponentType* row = nullptr; // what it shows copies of
        std::string_view group{};           // the part in which a bare template puts it

        // False when the object has no such component.
        bool bind(SceneObject& object) const;
    };

    // A struct with fields of its own.
    struct Record {
        void* record;
        void (*visitFields)(void* record, Authored& visitor);
        void visit(Authored& visitor) const { visitFields(record, visitor); }
    };

    struct List {
        std::size_t bareCount; // how many elements a bare template makes
        void* list;
        std::size_t (*sizeOf)(void* list);
        void (*resizeTo)(void* list, std::size_t size);
        void (*visitOne)(void* list, std::size_t i, std::string_view name, Authored& visitor);

        std::size_t size() const { return sizeOf(list); }
        void resize(std::size_t size) const { resizeTo(list, size); }
        // As a field of that name.
        void visit(std::size_t i, std::string_view name, Authored& visitor) const {
            visitOne(list, i, name, visitor);
        }
    };

    virtual ~Authored() = default;
    virtual void value(std::string_view, const Value&) {}
    virtual void part(std::string_view, const Part&) {}
    virtual void list(std::string_view, const List&) {}
    virtual void record(std::string_view, const Record& record) { record.visit(*this); }

    // `names` is the source text of the list.
    template <class... Fields>
    void fields([[maybe_unused]] std::string_view names, Fields&&... each) {
        (next(names, std::forward<Fields>(each)), ...);
    }

    // A member's number from its name or itself; throws for another text.
    static int32_t readEnum(std::string_view text, const EnumTable& names);

    // Finds an asset by its class and path; none when there is no such asset.
    static Object* (*loadAsset)(const std::type_info& type, std::string_view path);

private:
    template <class T>
    struct Marked {
        Ref<T>& field;
        bool optional = false;
        const ComponentType* row = nullptr;
    };
    template <class T>
    struct Several {
        std::vector<T>& list;
        std::size_t bareCount;
    };
    template <class Group, class... Parts>
    struct Within {
        Group group;
        std::tuple<Parts...> parts;
    };
    template <class T>
    struct NotNegative {
        T& value;
    };
    template <class T>
    friend Marked<T> optional(Ref<T>& field);
    template <class T>
    friend NotNegative<T> notNegative(T& value);
    template <class Row, class T>
    friend Marked<T> rows(Ref<T>& field);
    template <class T>
    friend Several<T> several(std::size_t bareCount, std::vector<T>& list);
    template <class Group, class... Parts>
    friend auto within(Group&& group, Parts&&... parts);

    static std::string_view nextField(std::string_view& names); // "optional(b)"
    static std::string_view nameOf(std::string_view field);     // "b"
    static std::string_view withinOf(std::string_view field);   // of "within(a, b)" that between the brackets

    std::string_view group_; // of the parts that are visited

    template <class T>
    void next(std::string_view& names, T&& each) {
        field(nameOf(nextField(names)), std::forward<T>(each));
    }
    template <class Group, class... Parts>
    void next(std::string_view& names, Within<Group, Parts...>&& all) {
        std::string_view inner = withinOf(nextField(names)), rest = inner;
        next(rest, std::forward<Group>(all.group));
        const std::string_view outer = std::exchange(group_, nameOf(nextField(inner)));
        std::apply([&](auto&&... each) { fields(rest, std::forward<Parts>(each)...); }, std::move(all.parts));
        group_ = outer;
    }

    // --- Values ---
    static void read(std::string_view text, std::string& value);
    static void read(std::string_view text, Vector2& value);
    static void read(std::string_view text, Vector3& value);
    static void read(std::string_view text, Quaternion& value); // from angles in degrees
    static void read(std::string_view text, Color& value);      // three or four parts, or "#FF8000"
    template <class T>
    static void read(std::string_view text, T& value) {
        if constexpr (std::is_enum_v<T>) {
            value = T{readEnum(text, EnumUtil<T>::table())};
        } else if constexpr (std::is_arithmetic_v<T>) {
            value = parse<T>(text);
        } else if constexpr (requires {
                                 { T::Parse(text) } -> std::same_as<T>;
                             }) {
            value = T::Parse(text);
        } else {
            value = T(std::string(text));
        }
    }
    template <class T>
    static void read(std::string_view text, Ref<T>& asset) {
        asset = loadAsset ? dynamic_cast<T*>(loadAsset(typeid(T), text)) : nullptr;
    }
    template <class T>
    static constexpr ValueType valueType{
        [](std::string_view text, void* value) { read(text, *static_cast<T*>(value)); },
        [](const void* from, void* to) { *static_cast<T*>(to) = *static_cast<const T*>(from); }};

    template <class T>
    static void readNotNegative(std::string_view text, void* value) {
        T number;
        read(text, number);
        if (!(number >= 0)) throw FormatException("below 0: " + std::string(text));
        *static_cast<T*>(value) = number;
    }
    template <class T>
    static constexpr ValueType notNegativeType{&readNotNegative<T>, valueType<T>.assign};

    // --- Kinds of fields ---
    template <class T>
    void field(std::string_view name, const NotNegative<T>& number) {
        value(name, {&number.value, notNegativeType<T>});
    }
    template <class T>
    void field(std::string_view name, T& field) {
        if constexpr (requires { field.authored(*this, name); }) {
            field.authored(*this, name);
        } else if constexpr (requires { field.authored(*this); }) {
            record(name, {&field, [](void* record, Authored& visitor) {
                              static_cast<T*>(record)->authored(visitor);
                          }});
        } else {
            value(name, {&field, valueType<T>});
        }
    }
    template <class T>
    void field(std::string_view name, std::vector<T>& list) {
        field(name, Several<T>{list, 0});
    }
    template <class T>
    void field(std::string_view name, const Several<T>& several) {
        using All = std::vector<T>;
        list(name,
             {several.bareCount, &several.list, [](void* list) { return static_cast<All*>(list)->size(); },
              [](void* list, std::size_t size) { static_cast<All*>(list)->resize(size); },
              [](void* list, std::size_t i, std::string_view each, Authored& visitor) {
                  visitor.field(each, (*static_cast<All*>(list))[i]);
              }});
    }
    template <class T>
    void field(std::string_view name, Ref<T>& ref) {
        if constexpr (std::is_base_of_v<Component, T> || std::is_same_v<T, SceneObject>) {
            field(name, Marked<T>{ref});
        } else {
            value(name, {&ref, valueType<Ref<T>>});
        }
    }
    template <class T>
    void field(std::string_view name, const Marked<T>& marked) {
        if constexpr (std::is_same_v<T, SceneObject>) {
            part(name, {marked.field, nullptr, marked.optional, marked.row, group_});
        } else {
            part(name, {marked.field, &T::classType(), marked.optional, marked.row, group_});
        }
    }
};

// A part that a template may leave out.
template <class T>
Authored::Marked<T> optional(Ref<T>& field) {
    return {field, true};
}

// Parts that stand in the first one, which is shown and hidden with them. It may be a plain object, or have a
// place of its own, as a scroll view does. A group may stand in another one.
template <class Group, class... Parts>
auto within(Group&& group, Parts&&... parts) {
    return Authored::Within<Group, Parts...>{std::forward<Group>(group), {std::forward<Parts>(parts)...}};
}

// A number that a file cannot set below 0.
template <class T>
Authored::NotNegative<T> notNegative(T& value) {
    return {value};
}

// A list whose rows carry this class.
template <class Row, class T>
Authored::Marked<T> rows(Ref<T>& field) {
    return {field, false, &Row::classType()};
}

// A list of which a bare template makes so many elements: x0, x1 and so on.
template <class T>
Authored::Several<T> several(std::size_t bareCount, std::vector<T>& list) {
    return {list, bareCount};
}

// The components that templates can name.
class ComponentTypes {
public:
    // Throws when another class has that name.
    static const ComponentType& add(ComponentType type);
    static const ComponentType* find(std::string_view name); // in any letter case
    static std::vector<const ComponentType*> all();          // by name
};

template <class T>
ComponentType describe(const char* name) {
    ComponentType type{name, nullptr,
                       [](Component& component) -> void* { return dynamic_cast<T*>(&component); }};
    if constexpr (!std::is_abstract_v<T>) {
        type.make = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
    }
    return type;
}

#define AUTHORED(Class, Base, ...)                                                             \
    const ::game::ComponentType& Class::classType() {                                          \
        static const ::game::ComponentType& type =                                             \
            ::game::ComponentTypes::add(::game::describe<Class>(#Class));                      \
        return type;                                                                           \
    }                                                                                          \
    [[maybe_unused]] static const auto& AUTHORED_NAME(type, __COUNTER__) = Class::classType(); \
    void Class::authored(::game::Authored& visitor) {                                          \
        Base::authored(visitor);                                                               \
        visitor.fields(#__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__);                               \
    }
#define AUTHORED_NAME(name, line) AUTHORED_JOIN(name, line)
#define AUTHORED_JOIN(a, b) a##b

// The same for a struct among the fields, which declares `void authored(Authored& fields);`.
#define AUTHORED_RECORD(Class, ...)                   \
    void Class::authored(::game::Authored& visitor) { \
        visitor.fields(#__VA_ARGS__, __VA_ARGS__);    \
    }

} // namespace game
