/*
 * Compares two readings of the device's memory: Start keeps the first in the object, EndLog takes
 * a second into a local one and logs the values with their differences. EndLog leaves the first as
 * it is, so it can be called repeatedly against the same Start.
 */
#include "client/app/log/MemoryCheck.h"

#include "client/app/log/MYLOG.h"
#include "core/text/StringExtention.h"
#include "engine/device/Device.h"

namespace game {

// The device knows two of them; nobody tells what the graphics driver has.
void MemoryCheck::read() {
    const auto used = static_cast<int64_t>(Device::usedMemory());
    const auto reserved = static_cast<int64_t>(Device::reservedMemory());
    memTM = memMU = memTA = used;
    memMH = memTR = reserved;
    memTU = reserved - used;
}

void MemoryCheck::Start() {
    // Comes before the reading, so that what can be given back does not count in the baseline.
    Device::giveBackMemory();
    read();
}

void MemoryCheck::EndLog(const std::string& Title) const {
    constexpr std::pair<const char*, int64_t MemoryCheck::*> measures[] = {
        {"Total", &MemoryCheck::memTM},           {"Heap", &MemoryCheck::memMH},
        {"Heap used", &MemoryCheck::memMU},       {"Graphics driver", &MemoryCheck::memAG},
        {"Allocated", &MemoryCheck::memTA},       {"Reserved", &MemoryCheck::memTR},
        {"Reserved, unused", &MemoryCheck::memTU}};
    MemoryCheck now;
    now.read();
    std::string text = Title + " = ";
    for (const auto& [label, measure] : measures) {
        const int64_t value = now.*measure;
        // With 300 at Start and 420 now, the line holds 420 and, in brackets, 120.
        text += format("\n{0}: {1} [{2}]", label, StringExtention::Cst(value),
                       StringExtention::Cst(value - this->*measure));
    }
    MYLOG::Log("Mem Check", text);
}

} // namespace game
