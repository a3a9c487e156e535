#pragma once

#include <cstdint>
#include <functional>

#include "engine/objects/SceneObject.h"

namespace game {

// Makes a cell a button that tells its index.
class SmartGridItem : public Component {
public:
    using Callback = std::function<void(int32_t idx)>;

    // Whatever the cell did before.
    static void Set(SceneObject& obj, int32_t idx, Callback callback);

    void onCreate() override;
    COMPONENT

private:
    int32_t idx_ = 0;
    Callback callback_;
};

} // namespace game
