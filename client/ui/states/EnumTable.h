#pragma once

#include <cstdint>
#include <functional>
#include <list>
#include <string_view>
#include <vector>

#include "client/ui/states/IStateTab.h"
#include "core/generic/EnumUtil.h"

namespace game::UI {

// The looks of a widget: for each value of an enumeration the objects that are shown then, and only then. It
// is a field of the widget, named in its AUTHORED line:
//
//     UI::EnumTable state{EnumUtil<State>::table()};
//
// Code fills it with Set, a template by lines for each state: "state key Locked, objs chain, objs shade".
class EnumTable : public Object {
public:
    static constexpr int32_t none = -1; // no state

    struct Elem {
        int32_t key = 0;
        Ref<IStateTab> tab; // shows whether the state is on; may be none
        std::vector<Ref<SceneObject>> objs;
        int32_t prevState = none; // that returns when a window among the objects is closed
        const game::EnumTable* keyType;

        void authored(Authored& fields);
    };

    const game::EnumTable& keyType;

    explicit EnumTable(const game::EnumTable& keyType) : keyType(keyType) {}

    // Those of a state; it joins the table when it is not there. Where a template names a state twice, both
    // parts are switched, but these see the first one only.
    template <class Key>
    void Set(Key key, std::vector<Ref<SceneObject>> objs) {
        need(int32_t(key)).objs = std::move(objs);
    }
    template <class Key>
    void SetTab(Key key, IStateTab* tab) {
        need(int32_t(key)).tab = tab;
    }
    template <class Key>
    const std::vector<Ref<SceneObject>>* Get(Key key) const { // null when the state is not there
        const Elem* elem = find(int32_t(key));
        return elem ? &elem->objs : nullptr;
    }
    template <class Key>
    IStateTab* GetTab(Key key) const {
        const Elem* elem = find(int32_t(key));
        return elem ? elem->tab.get() : nullptr;
    }
    const std::list<Elem>& GetElems() const { return elems_; }

    // Shows one state. A window that comes up with it brings back the state before when it is closed; none
    // when that state was on already.
    template <class Key>
    void SetState(Key key) {
        show(int32_t(key));
    }
    // The state that was shown last, or none.
    int32_t state() const { return prevState_; }
    // Hides all of them; the state stays known.
    void SetDiable();

    // Binds all tabs to their states and shows those that are to be offered.
    void SetTabActive(const std::function<bool(const Elem&)>& check);
    // The widgets of the present state are out of date.
    void Invalidate();

    void authored(Authored& visitor, std::string_view name);

private:
    Elem* find(int32_t key);
    const Elem* find(int32_t key) const { return const_cast<EnumTable*>(this)->find(key); }
    Elem& need(int32_t key);
    void show(int32_t key);
    void switchElem(Elem& elem, bool on, int32_t prevState);
    void windowClosed(int32_t key);

    std::list<Elem> elems_; // what is shown may add others meanwhile: they stay in place
    int32_t prevState_ = none;
};

} // namespace game::UI
