#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/pools/IFlushable.h"

namespace game {

// A record for the service log: values under keys, sent by whoever implements it.
class CSLogBase : public IFlushable {
public:
    bool GetFlushed() const override { return flushed; }
    void SetFlushed(bool value) override {
        flushed = value;
        Clear();
    }
    void Flush() override { Clear(); }

    virtual std::string GetLogType() const = 0;
    // Forgets the values.
    virtual void Clear() = 0;
    virtual void Dispose() = 0;

    virtual void AddData(std::string_view key, int32_t value) = 0;
    virtual void AddData(std::string_view key, std::string_view value) = 0;
    virtual void AddData(std::string_view key, bool value) = 0;
    virtual void AddData(std::string_view key, uint64_t value) = 0;
    virtual void AddData(std::string_view key, float value) = 0;
    virtual void AddData(std::string_view key, float value, int32_t digits) = 0;
    virtual void AddData(std::string_view key, double value) = 0;
    // Without this one, a literal would count as a bool.
    void AddData(std::string_view key, const char* value) { AddData(key, std::string_view(value)); }

protected:
    bool flushed = false;
};

} // namespace game
