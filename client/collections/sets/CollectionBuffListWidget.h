#pragma once

#include "client/collections/parts/BuffListWidget.h"

namespace game {

// What the character's collections bring him, without stones and crests.
class CollectionBuffListWidget : public BuffListWidget {
public:
    COMPONENT

protected:
    void collect(const Add& add) const override;
    std::string nameOf(int32_t id) const override;
    std::string valueOf(const BuffSum& sum) const override { return sum.gains(); }
};

} // namespace game
