#pragma once

#include "core/containers/Maybe.h"
#include "engine/templates/Authored.h"

namespace game {

// A list among the authored fields of a component that may be absent. Each line of a template adds an
// element.
template <class T>
class AuthoredList : public List<T> {
public:
    using List<T>::List;
    using List<T>::operator=;

    void authored(Authored& visitor, std::string_view name) {
        visitor.list(name, {0, this, [](void* list) { return of(list).size(); },
                            [](void* list, std::size_t size) {
                                if (size != of(list).size()) of(list).edit().resize(size);
                            },
                            [](void* list, std::size_t i, std::string_view each, Authored& visitor) {
                                visitor.fields(each, of(list).edit()[i]);
                            }});
    }

private:
    static AuthoredList& of(void* list) { return *static_cast<AuthoredList*>(list); }
};

} // namespace game
