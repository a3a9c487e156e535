#pragma once

#include <any>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/math/Quaternion.h"
#include "engine/objects/Cast.h"
#include "engine/objects/Component.h"

namespace game {

class Scene;

// Computes where an object is, in place of the numbers that it keeps. Its component names it.
class IPlacement {
public:
    virtual Vector3 localPosition() const = 0;
    virtual void setLocalPosition(const Vector3& position) = 0;

protected:
    ~IPlacement() = default;
};

// A node of a scene: a name, a place, children in order and components. It is its own transform.
//
// The lists that it gives are copies: whoever goes through one may create, move and destroy objects
// meanwhile.
class SceneObject : public Object {
public:
    std::string name;
    const uint32_t id; // never 0 or used again: the key for maps
    int32_t layer = 0;

    // Inactive, it can be furnished before any of its components has its first step.
    explicit SceneObject(std::string name, SceneObject* parent = nullptr, bool active = true);
    ~SceneObject() override;
    static SceneObject* create(std::string name, SceneObject* parent = nullptr) {
        return new SceneObject(std::move(name), parent);
    }

    // --- The tree ---
    SceneObject* parent() const { return parent_; }
    // Below another one, or at the top of the scene; it becomes the last there. Where the new parent is being
    // destroyed, it goes too.
    void setParent(SceneObject* parent, bool keepWorldPlace = true);
    std::vector<SceneObject*> children() const;
    // Its place among its siblings. Later ones lie on top.
    std::size_t index() const;
    void setIndex(std::size_t index); // at most the last
    void toFirst() { setIndex(0); }
    void toLast() { setIndex(std::size_t(-1)); }
    // This one or the first below it of that name, depth first, inactive ones too.
    SceneObject* find(std::string_view name);
    // Along the names of children: "canvas/Btn_Close", inactive ones too.
    SceneObject* child(std::string_view path) const;
    std::string path() const; // from the top: "MainUI/canvas/Btn_Close"

    // --- Life ---
    bool activeSelf() const { return active_; }
    bool active() const { return activeInScene_; } // with all above it
    void setActive(bool active);
    // At the end of the frame; until then it is there and active.
    void destroy();
    void destroyNow();
    // Loading a scene spares it, with all below it.
    void keepAcrossScenes() { kept_ = true; }
    bool kept() const { return kept_; }

    // --- Components, also by a base class or an interface ---
    std::vector<Component*> components() const;
    template <class T>
    T* add() {
        return static_cast<T*>(add(std::make_unique<T>()));
    }
    Component* add(std::unique_ptr<Component> component);

    // The first one, or none.
    template <class T>
    T* get() const {
        for (const auto& component : components_) {
            if (T* found = castTo<T>(component.get())) return found;
        }
        return nullptr;
    }
    // Added when there is none, with a plain look and all its authored parts.
    template <class T>
    T& need() {
        if (T* found = get<T>()) return *found;
        return static_cast<T&>(*addBare(std::make_unique<T>()));
    }
    Component* addBare(std::unique_ptr<Component> component);
    // Its own or the nearest above it.
    template <class T>
    T* getInParents() const {
        for (const SceneObject* at = this; at; at = at->parent_) {
            if (T* found = at->get<T>()) return found;
        }
        return nullptr;
    }
    // Its own before those of its children, depth first; those of inactive children on request.
    template <class T>
    T* getInTree(bool inactiveToo = false) const {
        if (T* found = get<T>()) return found;
        for (const SceneObject* child : children_) {
            if (!child->alive() || !(inactiveToo || child->active_)) continue;
            if (T* found = child->getInTree<T>(inactiveToo)) return found;
        }
        return nullptr;
    }
    template <class T>
    std::vector<T*> all() const {
        std::vector<T*> all;
        addAll(all);
        return all;
    }
    template <class T>
    std::vector<T*> allInTree(bool inactiveToo = false) const {
        std::vector<T*> all;
        addAllInTree(all, inactiveToo);
        return all;
    }

    // --- Messages: to all components of the object, then of those above or below it ---
    void send(std::string_view message, const std::any& argument = {});
    void sendUp(std::string_view message, const std::any& argument = {});
    void sendDown(std::string_view message, const std::any& argument = {});

    // --- Changes ---
    // Something that others may go by has changed here, or with `below` anywhere below it: layouts look again
    // at the end of the frame. Switching, moving and making objects and components tells it already.
    void touch(bool below = false);
    // Where that was since the last call.
    struct Touched {
        Ref<SceneObject> object;
        bool below;
    };
    static std::vector<Touched> takeTouched();

    // --- Its place, below its parent and in the world ---
    Vector3 localPosition() const { return placement_ ? placement_->localPosition() : localPosition_; }
    void setLocalPosition(const Vector3& position);
    const Quaternion& localRotation() const { return localRotation_; }
    void setLocalRotation(const Quaternion& rotation) { localRotation_ = rotation; }
    const Vector3& localScale() const { return localScale_; }
    void setLocalScale(const Vector3& scale) { localScale_ = scale; }

    Vector3 position() const;
    void setPosition(const Vector3& position);
    Quaternion rotation() const { return parent_ ? parent_->rotation() * localRotation_ : localRotation_; }
    void setRotation(const Quaternion& rotation);
    // Exact unless a scaled object holds a turned one.
    Vector3 scale() const { return parent_ ? Vector3::Scale(parent_->scale(), localScale_) : localScale_; }
    Vector3 forward() const { return rotation() * Vector3::forward; }
    void lookAt(const Vector3& point);

    // A point as this object sees it, in the world and back. Along an axis without scale it gives 0.
    Vector3 toWorld(const Vector3& point) const;
    Vector3 toLocal(const Vector3& point) const;

private:
    friend class Component;
    friend class FrameLoop;
    friend class Scene;
    friend class Scenes;
    friend class TaskState;
    friend class Templates;

    static void destroyAll(const std::vector<Ref<SceneObject>>& objects);
    std::vector<SceneObject*>& siblings() const;
    void attach(std::unique_ptr<Component> component); // without its first steps
    void refresh();                                    // after it or one above it was switched or moved
    void parentChanged();
    bool ending() const { return ending_; }
    void saveKept(); // moves those below it that are kept to the top
    void beginEnd();
    void disableTree();
    void destroyTree();
    void endTree();

    template <class T>
    void addAll(std::vector<T*>& all) const {
        for (const auto& component : components_) {
            if (T* found = castTo<T>(component.get())) all.push_back(found);
        }
    }
    template <class T>
    void addAllInTree(std::vector<T*>& all, bool inactiveToo) const {
        addAll(all);
        for (const SceneObject* child : children_) {
            if (child->alive() && (inactiveToo || child->active_)) child->addAllInTree(all, inactiveToo);
        }
    }

    SceneObject* parent_;
    std::vector<SceneObject*> children_;
    std::vector<std::unique_ptr<Component>> components_;
    IPlacement* placement_ = nullptr;
    const Scene* scene_ = nullptr; // of a root
    Vector3 localPosition_;
    Quaternion localRotation_;
    Vector3 localScale_ = Vector3::one;
    bool active_;
    bool activeInScene_ = false;
    bool ending_ = false;   // it is being destroyed, or was: nobody joins or leaves
    bool detached_ = false; // destroyed by itself, not with its parent
    bool kept_ = false;
    bool touched_ = false, touchedBelow_ = false;
};

} // namespace game
