#pragma once

#include "core/log/Logger.h"
#include "sync/SynchronizerMem.h"

namespace game {

// Writes an object that may be absent as bytes that stand alone, without a frame.
template <class T>
class Serializer {
public:
    static void init() {} // nothing has to be prepared

    static std::vector<uint8_t> serialize(std::shared_ptr<T> info) {
        SynchronizerMem s(4096);
        s.sync("info", info);
        return s.getBuffer();
    }
    // Also null for bytes that cannot be read; then the reason is logged.
    static std::shared_ptr<T> deserialize(std::span<const uint8_t> buf) {
        std::shared_ptr<T> info;
        try {
            SynchronizerMem s(buf);
            s.sync("info", info);
        } catch (const std::exception& e) {
            Logger::Error(e.what());
            Logger::Error(stackTraceOf(e));
            return nullptr;
        }
        return info;
    }
};

} // namespace game
