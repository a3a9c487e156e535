#pragma once

#include "engine/scene/Renderer.h"

namespace game {

// Turns an effect and moves the picture on it: along a side, or from picture to picture of a sheet.
class EffectCtrl : public Component {
public:
    float rotationAngle = 0; // degrees a second
    bool Loop = false;       // else it stops after so many degrees
    float maxRotationAngle = 0;

    bool UseUVAnimation = false;
    float uvscrollMoveSpeed = 1; // pictures a second
    bool uvscrollVertical = true;

    bool UseSpriteAnimation = false;
    int32_t uvsprite_X = 2, uvsprite_Y = 2; // columns and rows, from the top
    int32_t uvsprite_StartFrame = 0, uvsprite_EndFrame = 4;
    int32_t uvsprite_FrameSpeed = 1; // pictures a second
    bool uvsprite_Loop = true;
    bool uvsprite_LastFrameView = true; // else its object goes off at the end

    void resetSpriteAniParam(); // from the first picture on
    void restart();             // as if it had just come

    void onStart() override;
    void onFrame() override;
    COMPONENT

private:
    Material* material() const; // its own, or none
    void turn(float seconds);
    void scroll(float seconds);
    void playSprites(float seconds);
    void setUVSprite(int32_t frameCount);

    float rotAngleTotal_ = 0;
    bool activateRot_ = true;
    Vector2 uvscrollOffset_;
    int32_t curFrame_ = 0;
    float remainFrameTime_ = 0;
    bool stopUVSpriteWorking_ = false;
    bool wentOff_ = false; // the last picture was shown, which hid its object
};

} // namespace game
