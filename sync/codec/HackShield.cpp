#include "sync/codec/HackShield.h"

#include "core/text/Utf16.h"

namespace game::HackShield {

int32_t appendedSize(const RuleList& rules) {
    int32_t size = 0;
    for (const auto& rule : rules) size += rule->Size();
    return size;
}

DNA::DNA(bool isMD5, int32_t start, const Text& key) : IsMD5(isMD5), Start(start) {
    if (!key.empty()) Key = toUtf16(key);
}

} // namespace game::HackShield
