#pragma once

#include "sync/FieldObserver.h"

namespace game {

// Hands the plain fields of a record to a receiver, in their order.
class SynchronizerAddData final : public FieldObserver<SynchronizerAddData> {
public:
    class ICallback {
    public:
        virtual ~ICallback() = default;
        // Texts, and enumerations by the names of their members.
        virtual void AddData(const char* name, const Text& value) = 0;
        // Also integers of 8 and 16 bits.
        virtual void AddData(const char* name, int32_t value) = 0;
        virtual void AddData(const char* name, uint32_t value) = 0;
        virtual void AddData(const char* name, int64_t value) = 0;
        virtual void AddData(const char* name, uint64_t value) = 0;
        virtual void AddData(const char* name, float value) = 0;
        virtual void AddData(const char* name, double value) = 0;
        virtual void AddData(const char* name, bool value) = 0;
    };

    // With removeDefaults, fields with their default value are left out.
    SynchronizerAddData(ICallback& callback, bool removeDefaults)
        : callback_(callback), removeDefaults_(removeDefaults) {}

    template <class T>
    void transfer(const char* key, const T& value) {
        if constexpr (PlainField<T>) {
            if (removeDefaults_ && isDefault(value)) return;
            if constexpr (std::same_as<T, EnumName>) {
                callback_.AddData(key, Text(value.ToString()));
            } else {
                callback_.AddData(key, value);
            }
        }
    }

private:
    ICallback& callback_;
    bool removeDefaults_;
};

} // namespace game
