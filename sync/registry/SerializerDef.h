#pragma once

#include <cstdint>
#include <memory>
#include <typeinfo>

#include "sync/ISyncObject.h"

namespace game {

// One class that frames can carry.
struct ISerializerDef {
    int32_t Idx; // its type id on the wire; -1 for none yet
    const std::type_info& type;
    std::unique_ptr<ISyncObjectNullable> (*Create)();
};

template <class T>
struct SerializerDef : ISerializerDef {
    explicit SerializerDef(int32_t idx = -1)
        : ISerializerDef{idx, typeid(T), [] { return std::unique_ptr<ISyncObjectNullable>(new T()); }} {}
};

} // namespace game
