#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/battle/presentation/looks/RendererEffect.h"
#include "engine/scene/Renderer.h"

namespace game {

// The values of materials that effects move, by name.
struct RendererEffectProperties {
    std::vector<std::string> floatNames, colorNames;
};

// Plays effects on one renderer. Several may run at once, but only one of them changes its materials. When
// the last one has ended, the renderer looks as it did when this object was made.
class RendererEffectTarget {
public:
    RendererEffectTarget(Renderer& renderer, const RendererEffectProperties& properties);
    RendererEffectTarget(RendererEffectTarget&&) = default;
    RendererEffectTarget& operator=(RendererEffectTarget&&) = default;

    bool IsRendererValid() const { return renderer_; }
    // Starts an effect, from the beginning if it runs already. The keyword switches something on in its
    // materials, and may be empty.
    void Play(const RendererEffect& eff, const std::string& shaderKeyword);
    // Stops an effect with the next step. An empty name stops all.
    void stop(const std::string& name, const std::string& shaderKeyword);
    bool Tick(float deltaTime); // false when nothing runs
    void Destroy();

private:
    template <class T>
    struct Prop {
        std::string name;
        T cur;
        bool updateAble = false; // it is still to be written
    };
    // What the renderer has on while an effect has it, or none.
    struct EffectActivateInfo {
        std::vector<Ref<Material>> materials;
        Ref<Material> srcMaterial;                     // of the copies
        std::vector<std::unique_ptr<Material>> copies; // lent by the pool
        std::vector<Prop<float>> floats;
        std::vector<Prop<Color>> colors;

        // Takes these materials, with the values that they have now.
        void initParamBase(const std::vector<Ref<Material>>& from,
                           const RendererEffectProperties& properties);
        void Apply(Renderer* targetRenderer, bool forced);
        void Dispose();
    };
    struct Playing {
        const RendererEffect* eff;
        EffectActivateInfo activate;
        float elapsed = 0;
        bool stop = false;
        std::string shaderKeyword = {}; // that it has switched on, or empty

        bool isEnd() const;
        void Apply(Renderer* targetRenderer, bool forced);
    };

    EffectActivateInfo activateInfoFor(const RendererEffect& eff) const;
    void switchKeyword(const RendererEffect& eff, const std::string& shaderKeyword, bool on) const;

    Ref<Renderer> renderer_;
    EffectActivateInfo base_;
    std::vector<Playing> playingList_;
    const RendererEffect* curPlayingEffect_ = nullptr; // that has the materials, or none
};

// All renderers of a model. It goes before the model does.
class RendererEffectTargetGroup : public Object {
public:
    explicit RendererEffectTargetGroup(std::vector<RendererEffectTarget> targets)
        : targets_(std::move(targets)) {}
    ~RendererEffectTargetGroup() override { Destroy(); }

    void Play(const RendererEffect& eff, const std::string& shaderKeyword);
    void Stop(const std::string& name, const std::string& shaderKeyword);
    bool Tick(float deltaTime);
    void Destroy();

private:
    std::vector<RendererEffectTarget> targets_;
};

} // namespace game
