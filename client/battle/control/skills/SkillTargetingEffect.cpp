/*
 * Shows a skill's area as an edge line and a filled mesh on one scene object. A shape is built
 * flat first, then the object is placed and turned, and only then are the points bent to the
 * ground. The state decides how each frame is painted: aiming swings between two colours, waiting
 * holds still, and fading runs out and hides the object. The flat area and the original alpha keys
 * are kept, because bending and painting start from them again each time.
 */
#include "client/battle/control/skills/SkillTargetingEffect.h"

#include <cmath>

#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "core/math/MathHelper.h"
#include "data/skills/SkillData.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Ground.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SkillTargetingEffect, Component, count, baseHeight, fadeDuration, colorEaseTime, color1, color2,
         lineWaitingColor, circleColor, circleWaitingColor, fadeStartColor, boxLineColor, arcLineColor,
         circleLineColor, materialLine, materialMesh)

void SkillTargetingEffect::init(const SkillData& skillData) {
    show(SkillArea::of(skillData, count, baseHeight));
}

void SkillTargetingEffect::show(SkillArea area) {
    // The line and the renderer are made for the first shape only; later shapes reuse them.
    if (!line_) {
        line_ = object()->add<Line>();
        // The points are relative to the object, so moving or turning it takes the edge along with
        // the mesh.
        line_->inWorld = false;
        line_->startWidth = line_->endWidth = 0.1f;
        if (materialLine) line_->materials = {materialLine};
        meshRenderer_ = object()->add<MeshRenderer>();
        // Without a material from the template this effect makes one and owns it, so it has to
        // live as long as the renderer uses it.
        if (!materialMesh) ownMaterial_ = std::make_unique<Material>();
        meshRenderer_->materials = {materialMesh ? materialMesh.get() : ownMaterial_.get()};
        for (Renderer* const each : std::initializer_list<Renderer*>{line_, meshRenderer_}) {
            each->castsShadows = each->receivesShadows = false;
        }
    }
    using Kind = SkillArea::Kind;
    line_->points = area.outline;
    line_->colors = area.kind == Kind::Box   ? boxLineColor
                    : area.kind == Kind::Arc ? arcLineColor
                                             : circleLineColor;
    // SetLineColor overwrites the line's alphas, so the gradient's own values are put aside here.
    srcAlphaKeys_ = line_->colors.alphas;
    mesh_ = area.kind == Kind::None ? nullptr : std::make_unique<Mesh>(area.surface);
    meshRenderer_->mesh = mesh_.get();
    area_ = std::move(area);
}

// Lays the area on the ground. A flat one would vanish in part below a slope.
void SkillTargetingEffect::bendToGround() {
    if (!mesh_ || !Ground::height) return;
    // Reads the flat points and writes the bent ones, so bending again at another place does not
    // add up. Both lists have the same length because show made one from the other.
    const auto bend = [this](const std::vector<Vector3>& flat, std::vector<Vector3>& bent) {
        for (std::size_t i = 0; i < flat.size(); ++i) {
            // The height on the ground depends on the world position, so each point goes out to
            // the world and back. The object must already stand and face as it will be shown.
            Vector3 place = object()->toWorld(flat[i]);
            place.y = Ground::height(place.x, place.z) + baseHeight;
            bent[i] = object()->toLocal(place);
        }
    };
    bend(area_.outline, line_->points);
    bend(area_.surface.vertices, mesh_->vertices);
    mesh_->updateBounds();
}

// --- What it shows ---

void SkillTargetingEffect::show() {
    object()->setActive(true);
    state_ = State::Targeting;
    time_ = 0;
    // Painting with no time passed puts the first colour on at once: at time 0 the part is 0,
    // which is color1.
    paint(0);
}
void SkillTargetingEffect::hide() {
    object()->setActive(false);
    state_ = State::Hide;
}
void SkillTargetingEffect::onSkillExecuted(const Vector3&) {
    object()->setActive(true);
    state_ = State::Fading;
    time_ = 0;
    paint(0);
}

void SkillTargetingEffect::showFor(const Monster& caster, const Skill& skill, const Vector3& targetPos) {
    using Range = MonsterSkillRangeType;
    const SkillData& data = skill.getData();
    const Vector3 pivot = skill.getRangePivotPos(0, targetPos);
    object()->setPosition(pivot);
    if (data.rangeType == Range::MultiTargetInBox || data.rangeType == Range::Arc) {
        const Vector3 way = Vector3(targetPos.x - pivot.x, 0, targetPos.z - pivot.z).GetNormalized();
        // A skill aimed at the nearest target turns from its pivot towards that target; others
        // face as the caster does. A circle needs no turning.
        const bool isAimed = data.targetType == MonsterSkillTargetType::Nearest;
        object()->setRotation(Quaternion::LookRotation(isAimed ? way : caster.getDirection()));
    }
    bendToGround();
    onSkillExecuted(targetPos);
}

void SkillTargetingEffect::SetLineColor(const Color& color) {
    if (!line_) return;
    for (auto& each : line_->colors.colors) each.color = color;
    for (std::size_t i = 0; i < line_->colors.alphas.size(); ++i) {
        // Multiplies the stored alpha, not the present one, or repeated calls would darken the
        // edge step by step. A stored 0.8 with a colour alpha of 0.5 gives 0.4 each time.
        line_->colors.alphas[i].alpha = (i < srcAlphaKeys_.size() ? srcAlphaKeys_[i].alpha : 1) * color.a;
    }
}
void SkillTargetingEffect::setMeshColor(const Color& color) {
    if (meshRenderer_) meshRenderer_->ownMaterials()[0]->set(Material::mainColor, color);
}

static Color between(const Color& a, const Color& b, float part) {
    const auto mix = [=](float from, float to) { return MathHelper::Lerp(from, to, part); };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}
static Color faded(Color color, float rest) {
    color.a *= rest;
    return color;
}

void SkillTargetingEffect::onFrame() {
    paint(FrameLoop::deltaTime());
}
void SkillTargetingEffect::paint(float passed) {
    if (state_ == State::Fading) {
        time_ += passed;
        if (time_ > fadeDuration) return hide();
        // With a fadeDuration of 0.5, after 0.125 seconds 0.75 of the alpha is left. A duration of
        // zero paints fully transparent and the next frame with time passed hides it.
        const float rest = fadeDuration > 0 ? 1 - time_ / fadeDuration : 0;
        SetLineColor(faded(lineWaitingColor, rest));
        setMeshColor(faded(fadeStartColor, rest));
    } else if (state_ == State::Waiting) {
        SetLineColor(lineWaitingColor);
        setMeshColor(circleWaitingColor);
    } else if (state_ == State::Targeting && colorEaseTime > 0) {
        // One round to and fro lasts twice colorEaseTime. At 0.5 seconds each way, time 0.25 gives
        // part 0.5, time 0.5 gives 1 and time 0.75 gives 0.5 again.
        time_ = std::fmod(time_ + passed, 2 * colorEaseTime);
        const float part = 1 - std::abs(time_ / colorEaseTime - 1);
        SetLineColor(between(color1, color2, part));
        setMeshColor(circleColor);
    }
}

} // namespace game
