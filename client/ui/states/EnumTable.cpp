/*
 * Switches a widget between states, each an entry with a key, objects and perhaps a tab. A switch
 * hides the entries of other keys, then shows those of the wanted one, and both passes share one
 * helper that tells widgets, windows and plain objects apart. A window shown this way can switch
 * the table back to the state before when it closes. Templates fill the entries by the names of
 * their keys.
 */
#include "client/ui/states/EnumTable.h"

#include <algorithm>

#include "client/ui/windows/WidgetWindow.h"
#include "engine/templates/Authored.h"

namespace game::UI {

AUTHORED(IStateTab, Component)

void EnumTable::show(int32_t key) {
    for (Elem& elem : elems_) {
        // Hiding comes first, so an object listed under two states ends up shown.
        if (elem.key != key) switchElem(elem, false, none);
    }
    // With state 1 on, showing 2 passes 1 as the state to return to; showing 2 again passes none,
    // so a state never returns to itself.
    const int32_t before = key == prevState_ ? none : prevState_;
    for (Elem& elem : elems_) {
        if (elem.key == key) switchElem(elem, true, before);
    }
    // Set last: while the objects are being switched, state() still gives the former key.
    prevState_ = key;
}

void EnumTable::switchElem(Elem& elem, bool on, int32_t prevState) {
    // Stored before the objects are touched: show passes none for an entry it hides, so a window
    // of it that reports its closing brings nothing back.
    elem.prevState = prevState;
    for (std::size_t i = 0; i < elem.objs.size(); ++i) { // a widget that refreshes itself may set others
        SceneObject* object = elem.objs[i];
        if (!object) continue;
        auto* widget = object->get<WidgetBase>();
        if (!widget) {
            object->setActive(on);
            continue;
        }
        widget->Show(on);
        auto* window = on && prevState != none ? dynamic_cast<WidgetWindow*>(widget) : nullptr;
        if (!window) continue;
        // Keeps the key and not the entry, which a later resize may remove; the table is checked
        // because the window may outlive it.
        window->onClosed = [table = Ref(this), key = elem.key] {
            if (table) table->windowClosed(key);
        };
    }
    if (elem.tab) elem.tab->setSelected(on);
}

void EnumTable::windowClosed(int32_t key) {
    const Elem* elem = find(key);
    if (elem && elem->prevState != none) show(elem->prevState);
}

void EnumTable::SetDiable() {
    for (Elem& elem : elems_) switchElem(elem, false, 0);
}

void EnumTable::SetTabActive(const std::function<bool(const Elem&)>& check) {
    for (Elem& elem : elems_) {
        if (!elem.tab) continue;
        elem.tab->init(this, elem.key);
        elem.tab->object()->setActive(check(elem));
    }
}

void EnumTable::Invalidate() {
    for (const Elem& elem : elems_) {
        // Goes through the whole list, so both parts of a state named twice are refreshed.
        if (elem.key != prevState_) continue;
        for (SceneObject* object : elem.objs) {
            if (auto* widget = object ? object->get<WidgetBase>() : nullptr) widget->Invalidate();
        }
    }
}

EnumTable::Elem* EnumTable::find(int32_t key) {
    const auto found = std::ranges::find(elems_, key, &Elem::key);
    return found == elems_.end() ? nullptr : &*found;
}

EnumTable::Elem& EnumTable::need(int32_t key) {
    if (Elem* elem = find(key)) return *elem;
    return elems_.emplace_back(Elem{.key = key, .keyType = &keyType});
}

// --- In templates: a list of states by their names ---

void EnumTable::Elem::authored(Authored& fields) {
    static constexpr Authored::ValueType named{[](std::string_view text, void* elem) {
                                                   auto& read = *static_cast<Elem*>(elem);
                                                   // The name is looked up in the entry's own keyType,
                                                   // which must be set by then; resizeTo gives it to
                                                   // each entry it adds.
                                                   read.key = Authored::readEnum(text, *read.keyType);
                                               },
                                               [](const void* from, void* to) {
                                                   static_cast<Elem*>(to)->key =
                                                       static_cast<const Elem*>(from)->key;
                                               }};
    fields.value("key", {this, named});
    fields.fields("tab, objs", optional(tab), objs);
}

void EnumTable::authored(Authored& visitor, std::string_view name) {
    const auto sizeOf = [](void* table) { return static_cast<EnumTable*>(table)->elems_.size(); };
    const auto resizeTo = [](void* table, std::size_t size) {
        auto* self = static_cast<EnumTable*>(table);
        self->elems_.resize(size, Elem{.keyType = &self->keyType});
    };
    const auto visitOne = [](void* table, std::size_t i, std::string_view each, Authored& visitor) {
        // The list has no access by index, so each visit walks from the front.
        Elem& elem = *std::next(static_cast<EnumTable*>(table)->elems_.begin(), std::ptrdiff_t(i));
        visitor.record(
            each, {&elem, [](void* elem, Authored& fields) { static_cast<Elem*>(elem)->authored(fields); }});
    };
    visitor.list(name, {0, this, sizeOf, resizeTo, visitOne});
}

} // namespace game::UI
