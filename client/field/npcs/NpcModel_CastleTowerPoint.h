#pragma once

#include <limits>

#include "client/battle/huds/EntityHuds.h"
#include "client/battle/presentation/looks/RendererEffectManager.h"
#include "client/field/npcs/INpcModel.h"

namespace game {

// A tower for which guilds fight. It has the colour of those who hold it.
class NpcModel_CastleTowerPoint final : public Component, public LobbyNpc::INpcModel {
public:
    std::vector<Ref<Renderer>> teamColorRenderers; // none for all of it
    std::string EmptyEffect = "towerpoint_empty";  // while nobody holds it
    std::vector<std::string> RendererEffects{"towerpoint_0", "towerpoint_1", "towerpoint_2", "towerpoint_3"};

    // Makes the model below the pivot, with the place and angle that it has there. None without settings or
    // template.
    static NpcModel_CastleTowerPoint* Create(FieldSettingNpc* npcSetting, SceneObject* pivot,
                                             const Vector3& pos, float angle);
    void setHud(NpcHud* hud) { hud_ = hud; } // shows who builds it, and how far they are

    bool raytest(const Ray& ray) const override;
    void setStatus(bool show) override;
    void setMoving(const Vector3&) override {}
    bool isOperatable() override;
    void startVisit(int32_t, int32_t) override {}
    void completeVisit() override {}
    void destroy() override { object()->destroy(); }
    Vector3 forward() const override { return object()->forward(); }
    SceneObject* getModel() const override { return object(); }
    float getHeight() const override { return 2; }
    void Reset() override {}

    void onEnable() override;
    void onDestroy() override { rendererEffects_ = nullptr; }
    COMPONENT

private:
    Routine refresh(); // each second
    void doUpdateActivation();
    void invalidateTeamColor();

    std::shared_ptr<const NpcPointData> npcPoint_;
    Ref<NpcHud> hud_;
    RendererEffectManager::Group rendererEffects_;
    bool isShow_ = false;
    int32_t teamFlag_ = std::numeric_limits<int32_t>::min(); // whose colour it has, -1 for nobody's
};

} // namespace game
