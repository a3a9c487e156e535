#pragma once

#include <any>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/math/Quaternion.h"
#include "engine/objects/Component.h"

namespace game {

// A node of a scene: a name, a place, children in order and components. It is its own transform.
class SceneObject : public Object {
public:
    std::string name;
    const uint32_t id; // never 0 or used again
    int32_t layer = 0;

    explicit SceneObject(std::string name, SceneObject* parent = nullptr, bool active = true);
    ~SceneObject() override;
    static SceneObject* create(std::string name, SceneObject* parent = nullptr) {
        return new SceneObject(std::move(name), parent);
    }

    // --- The tree ---
    SceneObject* parent() const { return parent_; }
    void setParent(SceneObject* parent, bool keepWorldPlace = true);
    const std::vector<SceneObject*>& children() const { return children_; }
    void toLast(); // among its siblings
    // This one or the first below it of that name, depth first.
    SceneObject* find(std::string_view name);
    std::string path() const; // "MainUI/canvas/Btn_Close"

    // --- Life ---
    bool activeSelf() const { return active_; }
    bool active() const { return activeInScene_; } // with all above it
    void setActive(bool active);
    // At the end of the frame; until then it is there and active.
    void destroy();
    void destroyNow();
    void keepAcrossScenes() { kept_ = true; }
    bool kept() const { return kept_; }

    // --- Components ---
    const std::vector<std::unique_ptr<Component>>& components() const { return components_; }
    template <class T>
    T* add() {
        return static_cast<T*>(add(std::make_unique<T>()));
    }
    Component* add(std::unique_ptr<Component> component);

    // The first one, also by a base class or interface. None when there is none.
    template <class T>
    T* get() const {
        for (const auto& component : components_) {
            if (T* found = dynamic_cast<T*>(component.get())) return found;
        }
        return nullptr;
    }
    // Added when there is none.
    template <class T>
    T& need() {
        T* found = get<T>();
        return found ? *found : *add<T>();
    }
    template <class T>
    T* getInParents() const {
        for (const SceneObject* at = this; at; at = at->parent_) {
            if (T* found = at->get<T>()) return found;
        }
        return nullptr;
    }
    // Its own before those of its children, depth first; of inactive children on request.
    template <class T>
    std::vector<T*> allInTree(bool inactiveToo = false) const {
        std::vector<T*> all;
        for (const auto& component : components_) {
            if (T* found = dynamic_cast<T*>(component.get())) all.push_back(found);
        }
        for (const SceneObject* child : children_) {
            if (!inactiveToo && !child->active_) continue;
            const auto below = child->allInTree<T>(inactiveToo);
            all.insert(all.end(), below.begin(), below.end());
        }
        return all;
    }
    template <class T>
    T* getInTree(bool inactiveToo = false) const {
        T* found = get<T>();
        for (std::size_t i = 0; i < children_.size() && !found; ++i) {
            if (inactiveToo || children_[i]->active_) found = children_[i]->getInTree<T>(inactiveToo);
        }
        return found;
    }

    // --- Messages: to all components of the object, then of those above or below it ---
    void send(std::string_view message, const std::any& argument = {});
    void sendUp(std::string_view message, const std::any& argument = {});
    void sendDown(std::string_view message, const std::any& argument = {});

    // --- Its place ---
    Vector3 localPosition;
    Quaternion localRotation;
    Vector3 localScale = Vector3::one;
    Vector3 position() const;
    void setPosition(const Vector3& position);
    Quaternion rotation() const { return parent_ ? parent_->rotation() * localRotation : localRotation; }
    Vector3 scale() const { return parent_ ? Vector3::Scale(parent_->scale(), localScale) : localScale; }

private:
    friend class FrameLoop;
    friend class Templates;
    static void destroyAll(const std::vector<Ref<SceneObject>>& objects);
    std::vector<SceneObject*>& siblings() const;
    void attach(std::unique_ptr<Component> component); // without its first steps
    void refresh();                                    // after it or one above it was switched or moved
    void parentChanged();
    void disableTree();
    void destroyTree();

    SceneObject* parent_;
    std::vector<SceneObject*> children_;
    std::vector<std::unique_ptr<Component>> components_;
    bool active_;
    bool activeInScene_;
    bool destroying_ = false;
    bool kept_ = false;
};

} // namespace game
