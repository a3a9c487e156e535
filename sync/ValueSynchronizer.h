#pragma once

#include "sync/ISynchronizer.h"

namespace game {

// The base of a synchronizer that treats most kinds of values alike: each goes to its member
// `transfer(key, value)`, a set of overloads or a template. One that a source file defines is [[gnu::used]].
template <class Medium>
class ValueSynchronizer : public ISynchronizer {
public:
    using ISynchronizer::sync;
    using ISynchronizer::syncenum;
    using ISynchronizer::syncstr;

    void sync(const char* key, bool& value) override { medium().transfer(key, value); }
    void sync(const char* key, int8_t& value) override { medium().transfer(key, value); }
    void sync(const char* key, uint8_t& value) override { medium().transfer(key, value); }
    void sync(const char* key, uint16_t& value) override { medium().transfer(key, value); }
    void sync(const char* key, int32_t& value) override { medium().transfer(key, value); }
    void sync(const char* key, uint32_t& value) override { medium().transfer(key, value); }
    void sync(const char* key, int64_t& value) override { medium().transfer(key, value); }
    void sync(const char* key, uint64_t& value) override { medium().transfer(key, value); }
    void sync(const char* key, float& value) override { medium().transfer(key, value); }
    void sync(const char* key, double& value) override { medium().transfer(key, value); }
    void sync(const char* key, Text& value) override { medium().transfer(key, value); }
    void sync(const char* key, TexturePath& value) override { medium().transfer(key, value); }
    void sync(const char* key, ResourcePath& value) override { medium().transfer(key, value); }
    void sync(const char* key, RaceType& value) override { medium().transfer(key, value); }
    void sync(const char* key, Tuple2& value) override { medium().transfer(key, value); }
    void sync(const char* key, GridPos& value) override { medium().transfer(key, value); }
    void sync(const char* key, Vector3& value) override { medium().transfer(key, value); }
    void sync(const char* key, Maybe<Vec3>& value) override { medium().transfer(key, value); }
    void sync(const char* key, DateTimeOffset& value) override { medium().transfer(key, value); }
    void sync(const char* key, List<bool>& value) override { medium().transfer(key, value); }
    void sync(const char* key, List<uint8_t>& value) override { medium().transfer(key, value); }
    void sync(const char* key, List<int32_t>& value) override { medium().transfer(key, value); }
    void sync(const char* key, List<int64_t>& value) override { medium().transfer(key, value); }
    void sync(const char* key, List<uint64_t>& value) override { medium().transfer(key, value); }
    void sync(const char* key, List<float>& value) override { medium().transfer(key, value); }
    void sync(const char* key, List<std::string>& value) override { medium().transfer(key, value); }
    void sync(const char* key, List<RaceType>& value) override { medium().transfer(key, value); }
    void sync(const char* key, List<Vector3>& value) override { medium().transfer(key, value); }
    void sync(const char* key, List<Vec3>& value) override { medium().transfer(key, value); }
    void sync(const char* key, Maybe<HashSet<int32_t>>& value) override { medium().transfer(key, value); }
    void sync(const char* key, Maybe<Dictionary<int32_t, int32_t>>& value) override {
        medium().transfer(key, value);
    }
    void sync(const char* key, Maybe<Dictionary<int32_t, uint32_t>>& value) override {
        medium().transfer(key, value);
    }
    void sync(const char* key, Maybe<Dictionary<int32_t, uint8_t>>& value) override {
        medium().transfer(key, value);
    }
    void sync(const char* key, Maybe<Dictionary<uint8_t, uint8_t>>& value) override {
        medium().transfer(key, value);
    }
    void sync(const char* key, Maybe<Dictionary<uint64_t, int32_t>>& value) override {
        medium().transfer(key, value);
    }

private:
    Medium& medium() { return static_cast<Medium&>(*this); }
};

} // namespace game
