#pragma once

#include <optional>

#include "client/battle/presentation/looks/RendererEffectManager.h"
#include "client/field/npcs/INpcModel.h"

namespace game {

// Something to gather. It is dull where somebody has just been, until it has grown again.
class NpcModel_Resource final : public Component, public LobbyNpc::INpcModel {
public:
    Color ActiveColor{1, 1, 1, 1}, InactiveColor{0.2f, 0.2f, 0.2f, 1};

    // Makes the model below the pivot, with the place and angle that it has there. None for an NPC that is no
    // resource, or without a model.
    static NpcModel_Resource* Create(FieldSettingNpc* npcSetting, SceneObject* pivot, const Vector3& pos,
                                     float angle);

    bool raytest(const Ray& ray) const override;
    void setStatus(bool show) override;
    void setMoving(const Vector3&) override {}
    bool isOperatable() override;
    void startVisit(int32_t, int32_t) override {}
    void completeVisit() override {}
    void destroy() override { object()->destroy(); }
    Vector3 forward() const override { return object()->forward(); }
    SceneObject* getModel() const override { return model_; }
    float getHeight() const override { return 1; }
    void Reset() override {}

    void onEnable() override;
    void onDestroy() override { rendererEffects_ = nullptr; }
    COMPONENT

private:
    Routine refresh(); // each second
    void doUpdateActivation();
    void invalidateActivationState();
    void prepareLooks();

    std::shared_ptr<const NpcPointData> npcPoint_;
    Ref<SceneObject> model_, activeEff_;   // the second one may be none
    std::vector<Ref<Material>> materials_; // of the model, since it was seen first
    RendererEffectManager::Group rendererEffects_;
    bool isShow_ = false, cooltimeDone_ = false;
    std::optional<bool> isActivated_; // none before it was seen first
};

} // namespace game
