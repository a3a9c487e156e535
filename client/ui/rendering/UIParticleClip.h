#pragma once

#include "engine/scene/Material.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/ScrollView.h"

namespace game {

// Cuts off the particles of its object where the mask around the list ends in which they are shown. Their
// shader does it, by the values "_ClipRect" (left, bottom, right, top) and "_UseClipRect".
class UIParticleClip : public Component {
public:
    // Where none is set, what is looked for: the nearest list and mask above, the particles' own material.
    Ref<ScrollView> scrollRect;
    Ref<RectMask> mask2D;
    Ref<Material> material;
    float useClipRect = 1;

    // Has to be called after the object came into a list.
    void EnsureRequiedComponents();
    void ApplyClip();

    void onCreate() override { EnsureRequiedComponents(); }
    void onParentChanged() override { EnsureRequiedComponents(); }
    void onLateFrame() override { ApplyClip(); } // the list may scroll or move
    COMPONENT
};

} // namespace game
