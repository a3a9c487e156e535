/*
 * Runs effects on a renderer and puts its first look back afterwards. Each running effect has its
 * own set of materials and values, prepared when it starts, while a base set keeps those from the
 * beginning. Time passes for every effect in the list, but only the current one writes to the
 * materials; when it ends, the highest priority left takes over at the point it has reached by
 * then. Copies of materials are borrowed from a pool and go back when their effect ends. A group
 * passes the calls on to the targets of one model.
 */
#include "client/battle/presentation/looks/RendererEffectTarget.h"

#include <algorithm>

#include "client/battle/presentation/pools/BattleResourcePool.h"

namespace game {

// --- Materials and their values ---

void RendererEffectTarget::EffectActivateInfo::Apply(Renderer* targetRenderer, bool forced) {
    // Without a renderer the list of materials stays as it is and only values are written, which
    // is enough while the same effect keeps them.
    if (targetRenderer) targetRenderer->materials = materials;
    const auto write = [&](auto& props) {
        for (auto& each : props) {
            // The mark is cleared in either case. Unforced, only values changed since the last
            // write go out; forced, all do, which overwrites what another effect has left.
            if (!std::exchange(each.updateAble, false) && !forced) continue;
            for (Material* const material : materials) {
                if (material && material->has(each.name)) material->set(each.name, each.cur);
            }
        }
    };
    write(floats);
    write(colors);
}

void RendererEffectTarget::EffectActivateInfo::Dispose() {
    for (auto& each : std::exchange(copies, {})) {
        // The pool may lend the copy to another renderer next, so it must not point to this one
        // any longer. Without a pool the copies are destroyed at the end of this loop.
        each->owner = nullptr;
        if (BattleResourcePool::Instance) {
            BattleResourcePool::Instance->materials.releaseAvailableMaterialBySrc(srcMaterial,
                                                                                  std::move(each));
        }
    }
    materials.clear();
}

void RendererEffectTarget::EffectActivateInfo::initParamBase(const std::vector<Ref<Material>>& from,
                                                             const RendererEffectProperties& properties) {
    materials = from;
    const auto collect = [this](const std::vector<std::string>& names, auto& props, const auto& valueOf) {
        for (const std::string& name : names) {
            for (const Material* const each : materials) {
                if (!each || !each->has(name)) continue;
                // A name gets one entry, however many materials have it, and none if no material
                // does. The comparison with the last entry suffices because the names are gone
                // through one after the other.
                if (props.empty() || props.back().name != name) props.push_back({name, {}});
                props.back().cur = valueOf(*each, name); // there is one for all: the last one's
            }
        }
    };
    collect(properties.floatNames, floats,
            [](const Material& material, const std::string& name) { return material.number(name); });
    collect(properties.colorNames, colors,
            [](const Material& material, const std::string& name) { return material.color(name); });
}

RendererEffectTarget::RendererEffectTarget(Renderer& renderer, const RendererEffectProperties& properties)
    : renderer_(&renderer) {
    // This is the look that comes back later, so the object must be made before anything else has
    // changed the materials.
    base_.initParamBase(renderer.ownMaterials(), properties);
}

RendererEffectTarget::EffectActivateInfo RendererEffectTarget::activateInfoFor(
    const RendererEffect& eff) const {
    EffectActivateInfo info;
    info.floats = base_.floats;
    info.colors = base_.colors;
    info.materials = base_.materials;
    Material* const source = eff.materialInfo.targetMat;
    // Without a material of its own the effect works directly on the renderer's first materials,
    // and nothing is borrowed.
    if (eff.materialInfo.materialMode == RendererEffect::MaterialMode::UnUse || !source) return info;

    info.srcMaterial = source;
    // Each base material gets one copy. With two of them, Change leaves the two copies alone, and
    // Add puts them behind the originals, which makes four.
    if (eff.materialInfo.materialMode == RendererEffect::MaterialMode::Change) info.materials.clear();
    for (const Material* const each : base_.materials) {
        auto copy = BattleResourcePool::Instance
                        ? BattleResourcePool::Instance->materials.getAvailableMaterialBySrc(source)
                        : source->copy();
        copy->owner = renderer_;
        copy->shader = source->shader; // who had it last may have been invisible, or chosen
        copy->keywords = source->keywords;
        // A copy that was faded out by its last user would otherwise start invisible.
        if (copy->has("_Alpha")) copy->set("_Alpha", source->has("_Alpha") ? source->number("_Alpha") : 1);
        if (eff.materialInfo.useOrgMainTexture && each) copy->set(Material::mainTexture, each->texture());
        info.materials.emplace_back(copy.get());
        info.copies.push_back(std::move(copy));
    }
    // The copies may still have what an earlier effect has left in them.
    for (auto& each : info.floats)
        each = {each.name, source->has(each.name) ? source->number(each.name) : each.cur, true};
    // The source's colour goes first, then the renderer's own. The mark makes even an unforced
    // Apply write it.
    for (auto& each : info.colors)
        each = {each.name, source->has(each.name) ? source->color(each.name) : each.cur, true};
    return info;
}

// --- Running ---

bool RendererEffectTarget::Playing::isEnd() const {
    // An effect that runs Once and has no animations lasts 0 seconds and ends with its first tick.
    // Other styles go on until they are stopped.
    return stop || (eff->style == EaseValue::Style::Once && elapsed >= eff->duration());
}

void RendererEffectTarget::Playing::Apply(Renderer* targetRenderer, bool forced) {
    // Only values that the base materials had are found here. If two animations move the same one,
    // the later in the list wins.
    for (const auto& animation : eff->anims) {
        for (auto& each : activate.floats) {
            if (each.name == animation.propName)
                each = {each.name, eff->evaluateFloat(animation, elapsed), true};
        }
    }
    for (const auto& animation : eff->colors) {
        for (auto& each : activate.colors) {
            if (each.name == animation.propName)
                each = {each.name, eff->evaluateColor(animation, elapsed), true};
        }
    }
    activate.Apply(targetRenderer, forced);
}

void RendererEffectTarget::switchKeyword(const RendererEffect& eff, const std::string& shaderKeyword,
                                         bool on) const {
    if (shaderKeyword.empty()) return;
    const auto change = [&](Material* material) {
        if (!material) return;
        if (on) {
            material->keywords.insert(shaderKeyword);
        } else {
            material->keywords.erase(shaderKeyword);
        }
    };
    if (eff.materialInfo.targetMat) return change(eff.materialInfo.targetMat);
    for (Material* const each : renderer_->materials) change(each);
    if (on) return;
    for (Material* const each : base_.materials) change(each); // that another effect has put aside
}

void RendererEffectTarget::Play(const RendererEffect& eff, const std::string& shaderKeyword) {
    if (!renderer_) return;
    const auto known = std::ranges::find(playingList_, &eff, &Playing::eff);
    if (known != playingList_.end()) {
        // A repeated start keeps the prepared materials and only turns the time back. It also
        // revives an effect that was stopped but not yet removed.
        known->elapsed = 0;
        known->stop = false;
    } else {
        Playing& added = playingList_.emplace_back(Playing{&eff, activateInfoFor(eff)});
        // An equal priority is enough to take over: after an effect of 1, another of 1 gets the
        // materials, while one of 0 just runs along unseen.
        if (!curPlayingEffect_ || eff.priority >= curPlayingEffect_->priority) {
            curPlayingEffect_ = &eff;
            added.Apply(renderer_, false);
        }
    }
    // Searched again, because it may be a new entry, and adding one may have moved the others.
    std::ranges::find(playingList_, &eff, &Playing::eff)->shaderKeyword = shaderKeyword;
    switchKeyword(eff, shaderKeyword, true);
}

void RendererEffectTarget::stop(const std::string& name, const std::string& shaderKeyword) {
    for (Playing& each : playingList_) {
        if (!name.empty() && each.eff->name() != name) continue;
        // The entry stays until the next tick, which gives its copies back and chooses a
        // successor. The keyword goes off at once.
        each.stop = true;
        if (renderer_) switchKeyword(*each.eff, shaderKeyword, false);
    }
}

bool RendererEffectTarget::Tick(float deltaTime) {
    if (playingList_.empty()) {
        // Reached one tick after the last effect has ended, or if none was started. False lets the
        // caller stop ticking.
        base_.Apply(renderer_, true);
        return false;
    }
    const std::size_t ended = std::erase_if(playingList_, [&](Playing& each) {
        each.elapsed += deltaTime;
        if (!each.isEnd()) return false;
        each.activate.Dispose();
        // No effect has the materials now. One of the branches below fills the gap in this same
        // tick, so the renderer does not keep copies that are back in the pool.
        if (curPlayingEffect_ == each.eff) curPlayingEffect_ = nullptr;
        return true;
    });
    if (playingList_.empty()) {
        base_.Apply(renderer_, true);
    } else if (curPlayingEffect_) {
        const bool anew = ended > 0; // what they have left in the materials goes with them
        std::ranges::find(playingList_, curPlayingEffect_, &Playing::eff)->Apply(nullptr, anew);
    } else {
        Playing* top = &playingList_[0];
        for (Playing& each : playingList_) {
            // The list is in order of starting, so among equals the latest wins: of 1, 3 and 3 it
            // is the last.
            if (each.eff->priority >= top->eff->priority) top = &each;
        }
        curPlayingEffect_ = top->eff;
        top->Apply(renderer_, true);
    }
    return true;
}

void RendererEffectTarget::Destroy() {
    for (Playing& each : std::exchange(playingList_, {})) {
        // Stopped effects have had their keyword switched off already, by stop.
        if (renderer_ && !each.stop) switchKeyword(*each.eff, each.shaderKeyword, false);
        each.activate.Dispose();
    }
    curPlayingEffect_ = nullptr;
    base_.Apply(renderer_, true);
}

// --- All of a model ---

void RendererEffectTargetGroup::Play(const RendererEffect& eff, const std::string& shaderKeyword) {
    for (RendererEffectTarget& each : targets_) each.Play(eff, shaderKeyword);
}
void RendererEffectTargetGroup::Stop(const std::string& name, const std::string& shaderKeyword) {
    for (RendererEffectTarget& each : targets_) each.stop(name, shaderKeyword);
}

bool RendererEffectTargetGroup::Tick(float deltaTime) {
    std::erase_if(targets_, [](RendererEffectTarget& each) {
        if (each.IsRendererValid()) return false;
        // The renderer is gone, but the borrowed copies still have to go back to the pool.
        each.Destroy();
        return true;
    });
    bool isBusy = !targets_.empty();
    // No short cut with a logical "and" here: each target must be ticked, even after one has
    // reported that it is idle.
    for (RendererEffectTarget& each : targets_) isBusy &= each.Tick(deltaTime);
    return isBusy;
}

void RendererEffectTargetGroup::Destroy() {
    // The list is emptied first, so the destructor's call after an earlier one finds nothing to
    // do.
    for (RendererEffectTarget& each : std::exchange(targets_, {})) each.Destroy();
}

} // namespace game
