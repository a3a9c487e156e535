#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

// A rank: a medal for the first ones, a number for all others.
class RankingWidget : public Component {
public:
    Ref<Image> img;
    Ref<Label> tmp_txt;
    std::vector<Sign> rankSprites; // the medals

    void Set(uint32_t rank); // 0 for none
    COMPONENT
};

} // namespace game
