#pragma once

#include "core/text/Format.h"
#include "sync/FieldObserver.h"

namespace game {

// Puts the plain fields of a record into a dictionary, as texts under their keys. What is there under a key
// is replaced.
class DictionarySynchronizer final : public FieldObserver<DictionarySynchronizer> {
public:
    // Fills the caller's dictionary. With removeDefaults, fields with their default value are left out.
    DictionarySynchronizer(Dictionary<std::string, Text>& dic, bool removeDefaults)
        : dic_(dic), removeDefaults_(removeDefaults) {}

    template <class T>
    void transfer(const char* key, const T& value) {
        if constexpr (PlainField<T>) {
            if (removeDefaults_ && isDefault(value)) return;
            if constexpr (std::same_as<T, Text>) {
                dic_[key] = value;
            } else {
                dic_[key] = toText(value);
            }
        }
    }

private:
    Dictionary<std::string, Text>& dic_;
    bool removeDefaults_;
};

} // namespace game
