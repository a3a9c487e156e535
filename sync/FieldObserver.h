#pragma once

#include "sync/ValueSynchronizer.h"

namespace game {

// A member of an enumeration, whichever that is.
struct EnumName {
    int32_t value;
    const EnumTable& (*names)();

    // The number when no member has it.
    std::string ToString() const { return names().name(value); }
};

// Numbers, flags, texts and members of enumerations.
template <class T>
concept PlainField = std::is_arithmetic_v<T> || std::same_as<T, Text> || std::same_as<T, EnumName>;

// Whether a plain field is 0, false or empty. A member of an enumeration always says something.
template <PlainField T>
bool isDefault(const T& value) {
    if constexpr (std::same_as<T, EnumName>) {
        return false;
    } else if constexpr (std::same_as<T, Text>) {
        return value.empty();
    } else {
        return value == 0;
    }
}

// The base of a synchronizer that only looks at the fields of a record. It writes, so the record stays as it
// is. Values go to the derived class's `transfer(key, value)`, enumerations as EnumName and team ids as any
// uint64. Blocks of bytes and objects go nowhere: the fields of nested objects are not seen.
template <class Medium>
class FieldObserver : public ValueSynchronizer<Medium> {
public:
    using ValueSynchronizer<Medium>::sync;

    bool reading() const override { return false; }
    void checkVersion(int32_t) override {}
    void syncteamid(const char* key, uint64_t& value) override { sync(key, value); }
    void syncbytes(const char*, List<uint8_t>&) override {}
    void sync(const char*, ByteSegment&, bool) override {}

private:
    using EnumNames = ISynchronizer::EnumNames;

    void syncEnumValue(const char* key, int32_t& value, EnumNames names) override {
        const EnumName name{value, names};
        static_cast<Medium&>(*this).transfer(key, name);
    }
    void syncEnumValues(const char* key, List<int32_t>& value, EnumNames names) override {
        List<EnumName> list;
        if (value.present()) list.edit();
        for (const int32_t element : value) list.edit().push_back({element, names});
        static_cast<Medium&>(*this).transfer(key, list);
    }
    void syncObject(const char*, ObjectField&) override {}
    void syncObjects(const char*, ObjectList&) override {}
    void syncObjects(const char*, ObjectMap<int32_t>&) override {}
    void syncObjects(const char*, ObjectMap<std::string>&) override {}
    void syncInPlace(const char*, ObjectField&) override {}
    void syncInPlace(const char*, ObjectList&) override {}
    void syncNullObjects(const char*, ObjectList&, int32_t) override {}
};

} // namespace game
