#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/containers/Maybe.h"

namespace game {

class ISynchronizer;

// Anything with the one operation that visits its fields.
template <class T>
concept SyncObject = requires(T& object, ISynchronizer& s) {
    object.sync(s);
};

// How a field holds an object. `create` gives it a new one to fill.
template <class Field>
struct Holder;

template <SyncObject T>
struct Holder<T> {
    static bool present(const T&) { return true; }
    static T& create(T& field) {
        if constexpr (std::default_initializable<T> && std::movable<T>) field = T();
        return field;
    }
    static T& get(T& field) { return field; }
};

template <SyncObject T>
struct Holder<Maybe<T>> {
    static bool present(const Maybe<T>& field) { return field.present(); }
    static T& create(Maybe<T>& field) { return (field = T()).edit(); }
    static T& get(Maybe<T>& field) { return field.edit(); }
};

template <SyncObject T>
struct Holder<std::shared_ptr<T>> {
    static bool present(const std::shared_ptr<T>& field) { return field != nullptr; }
    static T& create(std::shared_ptr<T>& field) { return *(field = std::make_shared<T>()); }
    static T& get(std::shared_ptr<T>& field) { return *field; }
};

template <SyncObject T>
struct Holder<std::unique_ptr<T>> {
    static bool present(const std::unique_ptr<T>& field) { return field != nullptr; }
    static T& create(std::unique_ptr<T>& field) { return *(field = std::make_unique<T>()); }
    static T& get(std::unique_ptr<T>& field) { return *field; }
};

template <class Field>
concept ObjectHolder = requires(Field& field) {
    Holder<Field>::create(field);
};

// An object field as a synchronizer sees it, whatever the object's class and holder.
class ObjectField {
public:
    virtual ~ObjectField() = default;
    virtual bool present() const = 0;
    virtual void create() = 0;
    virtual void visit(ISynchronizer& s) = 0; // the present object's fields
};

// A list of objects as a synchronizer sees it.
class ObjectList {
public:
    virtual ~ObjectList() = default;
    virtual bool present() const = 0;
    virtual std::size_t size() const = 0;
    virtual bool elementPresent(std::size_t index) const = 0;
    virtual void visit(std::size_t index, ISynchronizer& s) = 0;

    // For reading: makes the list absent, or present and empty; then adds an absent element, or a new one
    // that is filled.
    virtual void reset(bool present) = 0;
    virtual void addAbsent() = 0;
    virtual void addFrom(ISynchronizer& s) = 0;
};

// A dictionary of objects as a synchronizer sees it.
template <class Key>
class ObjectMap {
public:
    virtual ~ObjectMap() = default;
    virtual bool present() const = 0;
    virtual std::size_t size() const = 0;
    // Calls the visitor with every key and object, in the dictionary's order.
    virtual void forEach(const std::function<void(const Key&, ObjectField&)>& visitor) = 0;

    virtual void reset(bool present) = 0;
    // Adds what `fill` makes of a new, absent field. Throws ArgumentException for a key that is there.
    virtual void add(const Key& key, const std::function<void(ObjectField&)>& fill) = 0;
};

template <class Field>
class ObjectFieldOf final : public ObjectField {
public:
    explicit ObjectFieldOf(Field& field) : field_(field) {}
    bool present() const override { return Holder<Field>::present(field_); }
    void create() override { Holder<Field>::create(field_); }
    void visit(ISynchronizer& s) override { Holder<Field>::get(field_).sync(s); }

private:
    Field& field_;
};

template <class Field>
class ObjectListOf final : public ObjectList {
public:
    explicit ObjectListOf(List<Field>& list) : list_(list) {}
    bool present() const override { return list_.present(); }
    std::size_t size() const override { return list_.size(); }
    bool elementPresent(std::size_t index) const override { return Holder<Field>::present(list_[index]); }
    void visit(std::size_t index, ISynchronizer& s) override {
        Holder<Field>::get(list_.edit()[index]).sync(s);
    }

    void reset(bool present) override {
        list_.reset();
        if (present) list_.edit();
    }
    void addAbsent() override { list_.edit().emplace_back(); }
    void addFrom(ISynchronizer& s) override {
        Field& field = list_.edit().emplace_back();
        Holder<Field>::create(field).sync(s);
    }

private:
    List<Field>& list_;
};

template <class Key, class Field>
class ObjectMapOf final : public ObjectMap<Key> {
public:
    explicit ObjectMapOf(Maybe<Dictionary<Key, Field>>& map) : map_(map) {}
    bool present() const override { return map_.present(); }
    std::size_t size() const override { return map_.size(); }
    void forEach(const std::function<void(const Key&, ObjectField&)>& visitor) override {
        for (auto& [key, value] : map_.edit()) {
            ObjectFieldOf<Field> field(value);
            visitor(key, field);
        }
    }

    void reset(bool present) override {
        map_.reset();
        if (present) map_.edit();
    }
    void add(const Key& key, const std::function<void(ObjectField&)>& fill) override {
        Field value{};
        ObjectFieldOf<Field> field(value);
        fill(field);
        map_.edit().add(key, std::move(value));
    }

private:
    Maybe<Dictionary<Key, Field>>& map_;
};

} // namespace game
