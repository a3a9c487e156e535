#pragma once

#include <vector>

#include "core/generic/Enum.h"
#include "core/math/Vector2.h"
#include "engine/animation/Ease.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Lets elements of a window come in, each time it is shown. This one does nothing.
class WidgetFadeInEffect : public Component {
public:
    std::vector<Ref<SceneObject>> objs;
    Ease ease = Ease::OutQuad;

    virtual void Play() {}
    // All elements are at once where they end.
    virtual void Stop();
    virtual void SetObjects(std::vector<Ref<SceneObject>> objects);
    COMPONENT
};

// They slide in from a side. The further one lies from the pivot, the later it comes: columns and rows at the
// same distance come together.
class WidgetFadeInEffect_FromSide : public WidgetFadeInEffect {
public:
    GAME_NESTED_ENUM(FromSide, Left, Right, Top, Bottom, BothSide) // BothSide: from the nearer one

    struct ElemData {
        Vector3 oriPos; // where it rests
        Vector3 fromDir;
        int32_t gapX, gapY; // its distance from the pivot, in steps of 10 units
        float delay;
        Ref<SceneObject> tr;
    };
    std::vector<ElemData> elems; // kept while the number of objects stays the same

    Vector2 pivotRate{0.5f, 0};        // on the screen, 0 to 1
    Vector2 delayPerLine{0.1f, 0.07f}; // seconds from one column or row to the next
    FromSide fromSide = FromSide::Left;
    float duration = 0.4f;
    float fromDist = 700;

    void Play() override;
    void Stop() override;
    void SetObjects(std::vector<Ref<SceneObject>> objects) override;
    COMPONENT

private:
    void buildElems();
    ElemData elemOf(SceneObject& element) const;
};

// They shrink to their size, one after the other.
class WidgetFadeInEffect_ScaleUp : public WidgetFadeInEffect {
public:
    float delayPerObj = 0.1f;
    float scaleDuration = 0.2f;
    float fromScale = 1.3f;
    float toScale = 1;

    void Play() override;
    COMPONENT
};

} // namespace game
