#pragma once

#include "client/collections/parts/BuffListWidget.h"

namespace game {

// What the character's stones bring him at their levels.
class BrekStoneBuffListWidget : public BuffListWidget {
public:
    COMPONENT

protected:
    void collect(const Add& add) const override;
    std::string nameOf(int32_t id) const override;
};

} // namespace game
