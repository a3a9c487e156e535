#pragma once

#include <string>
#include <vector>

#include "core/math/EaseValue.h"
#include "engine/animation/Curve.h"
#include "engine/assets/DataAsset.h"
#include "engine/scene/Material.h"

namespace game {

// A change of somebody's look, for a while or until it is stopped: he flashes under a blow, fades, shines. It
// moves values of his materials, and may put another material in their place or over them. Its name is that
// of its file in the folder "RendererEffects".
class RendererEffect : public DataAsset {
public:
    GAME_NESTED_ENUM(MaterialMode, UnUse, Change, Add)

    struct MaterialInfo {
        MaterialMode materialMode = MaterialMode::UnUse;
        Ref<Material> targetMat;       // for Change and Add
        bool useOrgMainTexture = true; // the copies of it show his own pictures
        void authored(Authored& fields);
    };
    // From one value to another, along a curve from 0 to 1, in so many seconds.
    struct PropAnimation {
        std::string propName;
        float value0 = 0, value1 = 1;
        float time = 1;
        Curve curve = Curve::Parse("0 0, 1 1");
        void authored(Authored& fields);
    };
    struct ColorAnimation {
        std::string propName;
        Color color0, color1;
        float time = 1;
        Curve curve = Curve::Parse("0 0, 1 1");
        void authored(Authored& fields);
    };

    MaterialInfo materialInfo;
    std::vector<PropAnimation> anims;
    std::vector<ColorAnimation> colors;
    EaseValue::Style style = EaseValue::Style::Once; // only Once ends by itself
    int32_t priority = 0; // of several at once the highest, and then the latest, has the materials

    float duration() const; // of the longest animation
    float evaluateFloat(const PropAnimation& animation, float elapsed) const;
    Color evaluateColor(const ColorAnimation& animation, float elapsed) const;
    // Gives materials the colours of that moment, without anybody who wears them. Other values stay.
    void setValue(float elapsed, const std::vector<Ref<Material>>& materials) const;

    void authored(Authored& fields) override;
};

} // namespace game
