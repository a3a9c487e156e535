#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/battle/presentation/looks/RendererEffectTarget.h"

namespace game {

class RendererGroup;

// Plays renderer effects by their names: "hit", "dead", "selected". A model has a group for them, which stays
// until it is destroyed. Without the module groups are none, and nothing plays.
class RendererEffectManager : public ModuleBase<RendererEffectManager> {
public:
    using Group = std::unique_ptr<RendererEffectTargetGroup>;

    static Group CreateGroup(const std::vector<Ref<Renderer>>& renderers);
    static Group CreateGroup(const RendererGroup& renderers);
    static Group CreateGroup(const SceneObject& object); // with all below it but its particles

    // Nothing for an unknown name, and for no group.
    static void play(RendererEffectTargetGroup* targetGroup, const std::string& name,
                     const std::string& shaderKeyword = {});
    static void stop(RendererEffectTargetGroup* targetGroup, const std::string& name,
                     const std::string& shaderKeyword = {});

    const RendererEffect* load(const std::string& name) const; // none for an unknown one

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
    void onFrame() override;

private:
    std::vector<Ref<RendererEffect>> effects_;
    RendererEffectProperties properties_; // that any of them moves
    std::vector<Ref<RendererEffectTargetGroup>> updateList_;
};

} // namespace game
