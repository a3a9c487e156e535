#pragma once

#include "client/ui/motion/TransformTween.h"
#include "engine/ui/Rect.h"

namespace game {

// Moves its object from one place to another: a rectangle by its anchored position, anything else below its
// parent.
class PositionTween : public TransformTween {
public:
    Vector3 s, e{5, 0, 0};
    bool relative = false; // they count from where the object was when it was made, or from resetStartPos
    bool rewind = false;   // from e to s

    void Play(bool rewind = false);
    static PositionTween* Play(SceneObject* obj, const Vector3& start, const Vector3& end, float duration,
                               bool hideOnFinish = true,
                               EaseValue::Method easeType = EaseValue::Method::Linear,
                               EaseValue::Style style = EaseValue::Style::Once);

    void resetStartPos() { startpos_ = position(); }
    void resetStartPos(const Vector3& pos) { startpos_ = pos; }

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    Vector3 position() const;
    void setPosition(const Vector3& position);

    Vector3 startpos_;
    Ref<Rect> rectTr_;
};

} // namespace game
