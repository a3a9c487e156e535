#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/containers/Maybe.h"
#include "sync/ISyncObject.h"

namespace game {

// Anything with the one operation that visits its fields. Small values need no common base.
template <class T>
concept SyncObject = requires(T& object, ISynchronizer& s) {
    object.sync(s);
};

// A present value in place. Unlike edit() it touches nothing: threads may write out the same object at once.
template <class T>
T& inPlace(Maybe<T>& field) {
    return const_cast<T&>(field.get());
}

// How a field holds an object. `create` gives it a new one to fill, which takes so many bytes beside the
// field.
template <class Field>
struct Holder;

template <SyncObject T>
struct Holder<T> {
    static constexpr std::size_t bytesBeside = 0;
    // Small values, such as the path of a sound, tell by themselves whether they stand for none.
    static bool present(const T& field) {
        if constexpr (std::derived_from<T, ISyncObjectNullObject>) return !field.isNull();
        if constexpr (std::constructible_from<bool, const T&>) return static_cast<bool>(field);
        return true;
    }
    static T& create(T& field) {
        if constexpr (std::default_initializable<T> && std::movable<T>) field = T();
        return field;
    }
    static T& get(T& field) { return field; }
};

template <SyncObject T>
struct Holder<Maybe<T>> {
    static constexpr std::size_t bytesBeside = 0;
    static bool present(const Maybe<T>& field) { return field.present(); }
    static T& create(Maybe<T>& field) { return (field = T()).edit(); }
    static T& get(Maybe<T>& field) { return inPlace(field); }
};

template <class Pointer, class T>
struct PointerHolder {
    static_assert(std::default_initializable<T>,
                  "name the kind of object first, create it when reading, and visit it with syncstr");
    static constexpr std::size_t bytesBeside = sizeof(T);
    static bool present(const Pointer& field) { return field != nullptr; }
    static T& create(Pointer& field) {
        if constexpr (std::same_as<Pointer, std::shared_ptr<T>>) {
            field = std::make_shared<T>();
        } else {
            field = std::make_unique<T>();
        }
        return *field;
    }
    static T& get(Pointer& field) { return *field; }
};

template <SyncObject T>
struct Holder<std::shared_ptr<T>> : PointerHolder<std::shared_ptr<T>, T> {};

template <SyncObject T>
struct Holder<std::unique_ptr<T>> : PointerHolder<std::unique_ptr<T>, T> {};

template <class Field>
concept ObjectHolder = requires(Field& field) {
    Holder<Field>::create(field);
};

// An object field as a synchronizer sees it, whatever the object's class and holder.
class ObjectField {
public:
    virtual bool present() const = 0;
    virtual void visit(ISynchronizer& s) = 0;  // the fields of the object, which is present
    virtual void create(ISynchronizer& s) = 0; // the same, of a new object
    // The same, of a new object that the field does not keep. For media that write one where there is none.
    virtual void visitNew(ISynchronizer& s) = 0;
    virtual void clear() = 0;
    virtual std::size_t bytesBeside() const = 0; // of a new object

protected:
    ~ObjectField() = default;
};

// A list of objects as a synchronizer sees it.
class ObjectList {
public:
    virtual bool present() const = 0;
    virtual std::size_t size() const = 0;
    virtual bool elementPresent(std::size_t index) const = 0;
    virtual void visit(std::size_t index, ISynchronizer& s) = 0;
    // A new element that is not in the list; null for objects that do not know whether they stand for none.
    virtual std::unique_ptr<ISyncObjectNullObject> newNullObject() const = 0;

    // For reading: makes the list absent, or present and empty; then adds an absent element, or a new one
    // that is filled.
    virtual void reset(bool present) = 0;
    virtual void reserve(std::size_t count) = 0;
    virtual void addAbsent() = 0;
    virtual void addFrom(ISynchronizer& s) = 0;
    // The memory that each element takes, and a present one beside it.
    virtual std::size_t elementBytes() const = 0;
    virtual std::size_t bytesBeside() const = 0;

protected:
    ~ObjectList() = default;
};

// A dictionary of objects as a synchronizer sees it.
template <class Key>
class ObjectMap {
public:
    virtual bool present() const = 0;
    virtual std::size_t size() const = 0;
    // Calls the visitor with every key and object, in the dictionary's order.
    virtual void forEach(const std::function<void(const Key&, ObjectField&)>& visitor) = 0;

    virtual void reset(bool present) = 0;
    // Adds what `fill` makes of a new, absent field. Throws ArgumentException for a key that is there.
    virtual void add(const Key& key, const std::function<void(ObjectField&)>& fill) = 0;
    virtual std::size_t elementBytes() const = 0;

protected:
    ~ObjectMap() = default;
};

template <class Field>
class ObjectFieldOf final : public ObjectField {
public:
    explicit ObjectFieldOf(Field& field) : field_(field) {}
    bool present() const override { return Holder<Field>::present(field_); }
    void visit(ISynchronizer& s) override { Holder<Field>::get(field_).sync(s); }
    void create(ISynchronizer& s) override { Holder<Field>::create(field_).sync(s); }
    void visitNew(ISynchronizer& s) override {
        if constexpr (std::default_initializable<Field>) {
            Field field{};
            Holder<Field>::create(field).sync(s);
        }
    }
    void clear() override {
        if constexpr (std::default_initializable<Field> && std::movable<Field>) field_ = Field();
    }
    std::size_t bytesBeside() const override { return Holder<Field>::bytesBeside; }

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
        Holder<Field>::get(inPlace(list_)[index]).sync(s);
    }
    std::unique_ptr<ISyncObjectNullObject> newNullObject() const override {
        if constexpr (std::derived_from<Field, ISyncObjectNullObject>) {
            return std::make_unique<Field>();
        } else {
            return nullptr;
        }
    }

    void reset(bool present) override {
        if (!present) return list_.reset();
        list_.edit().clear();
    }
    void reserve(std::size_t count) override { list_.edit().reserve(count); }
    void addAbsent() override { list_.edit().emplace_back(); }
    void addFrom(ISynchronizer& s) override { Holder<Field>::create(list_.edit().emplace_back()).sync(s); }
    std::size_t elementBytes() const override { return sizeof(Field); }
    std::size_t bytesBeside() const override { return Holder<Field>::bytesBeside; }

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
        for (auto& [key, value] : inPlace(map_)) {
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
    std::size_t elementBytes() const override { return sizeof(Key) + sizeof(Field); }

private:
    Maybe<Dictionary<Key, Field>>& map_;
};

} // namespace game
