#pragma once

#include <cstdint>
#include <string>

#include "core/math/Quaternion.h"
#include "core/math/Vector2.h"
#include "engine/device/Screen.h"
#include "engine/ui/QuickPanel.h"

namespace game {

// Makes its object a viewpoint that flies over maps, by mouse and keys, and jumps from field to field. It
// stays when scenes change.
class SampleControl : public PanelTool {
public:
    Vector3 orgStartPos; // below its parent, when it was made: C leads back
    Quaternion orgRotate;
    Vector3 frontVec, rightVec; // along the ground
    Vector3 zoomVec;
    float zoomRate = 1;    // metres for each turn of the wheel
    float moveRate = 0.1f; // for each pixel
    float zoomValue = 0;   // how far the wheel has been turned
    int32_t nextSceneIndex = 0;
    std::string fieldId; // as it is typed
    bool moveClick = false, rotateClick = false;
    Vector2 prevMouseMovePos, prevMouseRotatePos;

    // An area of the screen, by fractions of it.
    static Screen::Area RectPercent(float fLeft, float fTop, float fRight, float fButtom);
    void gotoField(const std::string& fieldId); // nothing for one that there is not
    void numberDown(int32_t numValue);          // a digit of the next scene's number

    void onCreate() override;
    void onFrame() override;
    void onPanel(QuickPanel& panel) override;
    COMPONENT

private:
    void lookAhead();
    void move();
    void turn();
    void zoom();
    void keys();
    void goBack();
    void loadScene() const;

    Vector2 scrolled_;
};

} // namespace game
