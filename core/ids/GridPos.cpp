#include "core/ids/GridPos.h"

#include "core/text/Format.h"

namespace game {

std::string GridPos::ToString() const {
    return format("{0},{1}", X, Y);
}

} // namespace game
