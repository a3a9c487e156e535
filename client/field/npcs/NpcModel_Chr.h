#pragma once

#include <functional>
#include <memory>
#include <string>

#include "client/battle/presentation/character/Character.h"
#include "client/field/npcs/INpcModel.h"

namespace game {

class MonsterInfo;

// Somebody. From time to time he stretches.
class NpcModel_Chr final : public Component, public LobbyNpc::INpcModel {
public:
    // Makes the model below the pivot. None for an NPC that looks like nobody.
    static NpcModel_Chr* createNpc(FieldSettingNpc* npcSetting, SceneObject* pivot);
    // Whoever that is, at a place below the pivot, turned by the angle. None for a race without a row. Calls
    // back once there is something to see.
    static NpcModel_Chr* Create(const MonsterInfo& info, std::function<void()> OnLoadingCompleted,
                                SceneObject* pivot, const Vector3& pos, float angle,
                                const std::string& preferIdleSeq);
    Character* getChr() const { return chr_.get(); }

    bool raytest(const Ray& ray) const override;
    void setStatus(bool show) override;
    void setMoving(const Vector3& direction) override;
    bool isOperatable() override;
    void startVisit(int32_t questId, int32_t taskIdx) override;
    void completeVisit() override {}
    void destroy() override { object()->destroy(); }
    Vector3 forward() const override { return chr_->model->forward(); }
    SceneObject* getModel() const override { return chr_->model; }
    float getHeight() const override;
    void Reset() override;

    int frameOrder() const override { return FrameOrder::unitViews; }
    void onFrame() override { chr_->update(); }
    void onDestroy() override;

private:
    void startSequence(const std::string& name) { chr_->StartSequence(name, 30); }
    void driveThings() const;
    void addCircle();
    Routine playRandomIdle();

    Ref<FieldSettingNpc> npcSetting_;
    std::unique_ptr<Character> chr_;
    Pooled circle_; // on the ground under him
    bool moving_ = false;
};

} // namespace game
