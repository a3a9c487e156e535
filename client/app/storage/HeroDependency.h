#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/generic/Type.h"

namespace game::ClientSaveData {

// A saved value that one text can hold.
class IHandle {
public:
    virtual std::string serialize() const = 0;
    virtual void deserialize(std::string_view text) = 0;

protected:
    ~IHandle() = default;
};

// Texts that belong to one of the player's characters, by its team id and a name, and by a postfix where one
// name has several. What was never saved reads as the empty text.
namespace HeroDependency {

std::string Get(uint64_t teamId, std::string_view name, std::string_view keyPostfix = {});
void Set(uint64_t teamId, std::string_view name, std::string_view val, std::string_view keyPostfix = {});
void Set(uint64_t teamId, std::string_view name, const IHandle& handle, std::string_view keyPostfix = {});
void Remove(uint64_t teamId, std::string_view name, std::string_view keyPostfix = {});

// The same under the name of the class that keeps the text: Get<WhisperManager>(teamId).
template <class T>
std::string Get(uint64_t teamId, std::string_view keyPostfix = {}) {
    return Get(teamId, typeOf<T>().name, keyPostfix);
}
template <class T, class TextOrHandle>
void Set(uint64_t teamId, const TextOrHandle& saved, std::string_view keyPostfix = {}) {
    Set(teamId, typeOf<T>().name, saved, keyPostfix);
}
template <class T>
void Remove(uint64_t teamId) {
    Remove(teamId, typeOf<T>().name);
}

} // namespace HeroDependency

// Once a character has been deleted: forgets what is of no use to the player's others.
void RemoveHeroDependency(uint64_t teamId);

} // namespace game::ClientSaveData
