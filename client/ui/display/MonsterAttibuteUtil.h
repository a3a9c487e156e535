#pragma once

#include <string>
#include <vector>

#include "core/assets/AssetPath.h"

namespace game {

class ChrData;

// What players should know of a character or monster before they fight it.
namespace MonsterAttibuteUtil {

struct Attr {
    TexturePath tex; // may be none
    std::string str;
    bool alignImage = false; // the icon keeps its height, its width follows from the picture
};

// Its race group, its class and then what its skills do, each thing once: damage, damage over time, states
// and healing.
std::vector<Attr> GetAttributes(const ChrData& chrdata);

} // namespace MonsterAttibuteUtil

} // namespace game
