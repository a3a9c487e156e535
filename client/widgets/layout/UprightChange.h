#pragma once

#include "engine/device/Screen.h"
#include "engine/objects/Component.h"

namespace game {

inline bool isScreenUpright() { // higher than wide
    return Screen::height() > Screen::width();
}

// What is otherwise while the screen is upright.
class UprightChange : public Component {
public:
    void onEnable() override { follow(); }
    void onFrame() override { follow(); }

protected:
    virtual void change(bool isUpright) = 0; // at each turn, and when it begins upright

    bool follow() { // whether the screen has been turned
        if (isScreenUpright() == isUpright_) return false;
        isUpright_ = !isUpright_;
        change(isUpright_);
        return true;
    }

private:
    bool isUpright_ = false;
};

} // namespace game
