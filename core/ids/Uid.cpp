#include "core/ids/Uid.h"

#include "core/text/Utf16.h"

namespace game {

int32_t Uid::GetDeterministicHashCode(std::string_view str) {
    // Even and odd places are hashed by themselves.
    uint32_t hashes[2] = {352654597, 352654597};
    const std::u16string units = toUtf16(str);
    for (std::size_t i = 0; i < units.size(); ++i) hashes[i % 2] = hashes[i % 2] * 33 ^ units[i];
    return static_cast<int32_t>(hashes[0] + hashes[1] * 1566083941u);
}

} // namespace game
