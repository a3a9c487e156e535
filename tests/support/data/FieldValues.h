#pragma once

#include "sync/ValueSynchronizer.h"

namespace game {

// Notes the value of every field of a record, those of nested objects too, as "key=bytes". When it fills, it
// first gives each a value of its own.
class FieldValues final : public ValueSynchronizer<FieldValues> {
public:
    explicit FieldValues(bool fill) : fill_(fill) {}

    std::vector<std::string> values;

    template <class T>
    [[gnu::used]] void transfer(const char* key, T& value);

    bool reading() const override { return fill_; }
    void checkVersion(int32_t) override {}
    void syncteamid(const char* key, uint64_t& value) override { sync(key, value); }
    void syncbytes(const char* key, List<uint8_t>& value) override { sync(key, value); }
    void sync(const char* key, ByteSegment& value, bool checkExist) override;
    using ValueSynchronizer::sync;

private:
    void syncEnumValue(const char* key, int32_t& value, EnumNames names) override;
    void syncEnumValues(const char* key, List<int32_t>& value, EnumNames names) override;
    void syncObject(const char* key, ObjectField& value) override;
    void syncObjects(const char* key, ObjectList& value) override;
    void syncObjects(const char* key, ObjectMap<int32_t>& value) override;
    void syncObjects(const char* key, ObjectMap<std::string>& value) override;
    void syncInPlace(const char* key, ObjectField& value) override;
    void syncInPlace(const char* key, ObjectList& value) override;
    void syncNullObjects(const char* key, ObjectList& value, int32_t maxCount) override;

    template <class T>
    T next(); // another value of that type each time
    template <class T>
    void note(const char* key, T& value);
    template <class Key>
    void visit(ObjectMap<Key>& map);

    const bool fill_;
    int32_t count_ = 0;
};

} // namespace game
