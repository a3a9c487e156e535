#pragma once

#include "client/widgets/links/UILinkActionManager.h"
#include "core/math/Vector2.h"
#include "engine/animation/Curve.h"
#include "engine/objects/SceneObject.h"

namespace game {

// An effect on a control, for as long as that is on the screen. It ends as the control was.
class UILinkActionElement : public Component {
public:
    UILinkActionManager::LinkUIType curType = UILinkActionManager::LinkUIType::None;
    float delayTime = -1; // seconds after the one before it
    float playTime = 1;   // seconds

    void ActionUI();
    void StopUI();

    void onEnable() override;
    void onDisable() override;
    COMPONENT

protected:
    virtual void begin() {}              // remembers how the control is
    virtual void show(float /*rate*/) {} // of the time that has gone by, 0 to 1
    virtual void restore() {}

private:
    Routine Tween();

    Running curTween_;
};

// The object grows and shrinks along a curve from 0 to 1: 0.2 is a fifth larger.
class UILinkAction_Scale : public UILinkActionElement {
public:
    Curve animCurve;
    COMPONENT

protected:
    void begin() override { initScale_ = object()->localScale(); }
    void show(float rate) override { object()->setLocalScale(initScale_ * (1 + animCurve.at(rate))); }
    void restore() override { object()->setLocalScale(initScale_); }

private:
    Vector3 initScale_;
};

// The object shakes, at most so far each way.
class UILinkAction_Shake : public UILinkActionElement {
public:
    Vector2 shakeOffset;
    COMPONENT

protected:
    void begin() override { initPosition_ = object()->localPosition(); }
    void show(float rate) override;
    void restore() override { object()->setLocalPosition(initPosition_); }

private:
    Vector3 initPosition_;
};

} // namespace game
