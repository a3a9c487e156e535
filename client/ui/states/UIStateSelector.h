#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "client/ui/windows/WidgetBase.h"
#include "core/containers/Dictionary.h"

namespace game {

// Switches between the looks of a widget: each state has objects of its own. Set all states first.
template <class KeyType>
class UIStateSelector {
public:
    using Objects = std::vector<Ref<SceneObject>>;
    struct Elem {
        KeyType key;
        Objects objs;
    };

    void Set(const KeyType& key, Objects objs) { elems_[key] = {key, std::move(objs)}; }
    const Objects* Get(const KeyType& key) const { // none for an unknown state
        const Elem* elem = elems_.find(key);
        return elem ? &elem->objs : nullptr;
    }
    std::vector<Elem> GetElems() const {
        std::vector<Elem> elems;
        for (const auto& [key, elem] : elems_) elems.push_back(elem);
        return elems;
    }

    // Hides the objects of all states, then shows those of this one. An unknown state shows nothing.
    void SetActive(const KeyType& key) {
        SetDiable();
        active_ = key;
        if (const Objects* objs = Get(key)) show(*objs, true);
    }
    void SetDiable() {
        for (const Elem& each : GetElems()) show(each.objs, false);
    }
    // Refreshes the widgets of the state that was shown last, in the next frame.
    void Invalidate() const {
        const Objects* objs = active_ ? Get(*active_) : nullptr;
        if (!objs) return;
        for (SceneObject* object : *objs) {
            if (auto* widget = object ? object->get<WidgetBase>() : nullptr) widget->Invalidate();
        }
    }

private:
    static void show(const Objects& objs, bool val) {
        for (SceneObject* object : Objects(objs)) { // a widget may change the states
            if (!object) continue;
            if (auto* widget = object->get<WidgetBase>()) {
                widget->Show(val);
            } else {
                object->setActive(val);
            }
        }
    }

    Dictionary<KeyType, Elem> elems_;
    std::optional<KeyType> active_; // the state that was shown last
};

} // namespace game
