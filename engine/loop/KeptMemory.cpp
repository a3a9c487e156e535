#include <malloc.h>

// Memory that one frame frees is needed again by the next. Given back to the system, it would return as new
// pages, and these cost more than all the rest of a crowded frame.
namespace game {

[[maybe_unused]] static const bool kept = [] {
    constexpr int megabyte = 1 << 20;
    mallopt(M_MMAP_THRESHOLD, 32 * megabyte); // larger ones come and go by themselves
    mallopt(M_TRIM_THRESHOLD, 128 * megabyte);
    mallopt(M_TOP_PAD, 16 * megabyte);
    return true;
}();

} // namespace game
