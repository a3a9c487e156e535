#pragma once

#include <memory>

#include "client/battle/control/skills/SkillArea.h"
#include "core/generic/Enum.h"
#include "engine/scene/Line.h"

namespace game {

class Monster;
class Skill;

// The area of a skill on the ground, with an edge. It lights up where the skill strikes, and fades. The
// caller puts it at its place.
class SkillTargetingEffect : public Component {
public:
    // While somebody still aims, the edge goes to and fro between two colours.
    GAME_NESTED_ENUM(State, Hide, Targeting, Waiting, Fading)

    // --- From the template ---
    int32_t count = 36; // parts of a round edge
    float baseHeight = 0.1f;
    float fadeDuration = 0.5f;                    // seconds
    float colorEaseTime = 0.5f;                   // from one colour to the other
    Color color1{1, 1, 1, 1}, color2{1, 1, 1, 1}; // of the edge
    Color lineWaitingColor{1, 1, 1, 1};           // of the edge, also when it begins to fade
    Color circleColor{1, 1, 1, 1}, circleWaitingColor{1, 1, 1, 1}, fadeStartColor{1, 1, 1, 1};
    Gradient boxLineColor, arcLineColor, circleLineColor;
    Ref<Material> materialLine, materialMesh; // none for the usual ones

    void init(const SkillData& skillData); // once; a skill without an area shows nothing
    void createCircle(float dist) { show(SkillArea::circle(count, dist, baseHeight)); }
    void createBox(float w, float h) { show(SkillArea::box(w, h, baseHeight)); }
    void createArc(float dist, float angle) { show(SkillArea::arc(count, dist, angle, baseHeight)); }

    void show(); // somebody aims
    void hide();
    void onSkillExecuted(const Vector3& pos); // `pos` is where it stands already
    // Shows the area of a skill that was used with that first target: it lies there, turned as the skill
    // strikes.
    void showFor(const Monster& caster, const Skill& skill, const Vector3& targetPos);
    State CurState() const { return state_; }
    void setCurState(State state) { state_ = state; }
    void SetLineColor(const Color& color);

    void onFrame() override;
    COMPONENT

private:
    void show(SkillArea area);
    void bendToGround();
    void paint(float passed); // seconds since the last time
    void setMeshColor(const Color& color);

    State state_ = State::Hide;
    float time_ = 0; // seconds in that state
    SkillArea area_; // flat, as it was made
    std::vector<Gradient::AlphaKey> srcAlphaKeys_;
    std::unique_ptr<Mesh> mesh_;
    std::unique_ptr<Material> ownMaterial_;
    Ref<Line> line_;
    Ref<MeshRenderer> meshRenderer_;
};

} // namespace game
