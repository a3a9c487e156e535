#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <typeinfo>

namespace game {

// dynamic_cast, which remembers what it found for each class: objects look for their components all the time.
template <class T, class From>
T* castTo(From* from) {
    struct Known {
        const std::type_info* type;
        std::ptrdiff_t place; // of the T in such an object
    };
    constexpr std::ptrdiff_t none = -1;
    static thread_local constinit std::array<Known, 16> all{};
    const std::type_info* const type = &typeid(*from);
    char* const whole = static_cast<char*>(dynamic_cast<void*>(from));
    Known& known = all[(reinterpret_cast<std::uintptr_t>(type) >> 4) % all.size()];
    if (known.type != type) {
        char* const found = reinterpret_cast<char*>(dynamic_cast<T*>(from));
        known = {type, found ? found - whole : none};
    }
    return known.place == none ? nullptr : reinterpret_cast<T*>(whole + known.place);
}

} // namespace game
