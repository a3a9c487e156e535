#pragma once

#include <functional>

#include "engine/objects/Component.h"

namespace game {

// For what is as large as the screen needs: fits it again whenever that is turned or gets another size.
//
//     image->object()->need<ScreenFit>().fit = [image = Ref(image)] { cover(image); };
class ScreenFit : public Component {
public:
    std::function<void()> fit;

    void onCreate() override;
    COMPONENT
};

} // namespace game
