#pragma once

#include <memory>
#include <string>

#include "client/battle/presentation/character/Character.h"
#include "client/battle/view/Vehicle.h"
#include "client/widgets/ModelViewer.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

// What a ModelViewer shows. It goes with its model, which the scene may have taken along before.
class ModelViewer::IModel {
public:
    virtual ~IModel() = default;

    virtual bool hasTransform() const = 0;
    virtual void setActive(bool active) = 0;
    virtual void update() {} // once a frame
    virtual void playSequence(const std::string& seq) = 0;
    virtual void setIdleSeq(const std::string&) {}
    virtual bool hasSequence(const std::string&) const { return false; }
    // Whether it takes another model to show that.
    virtual bool hasChanged(const MonsterInfo&) const { return true; }
    virtual bool hasChanged(const VehicleSchema&) const { return true; }
};

// A character or a pet.
class ModelViewer::ChrModel : public IModel {
public:
    ChrModel(std::unique_ptr<Character> chr, const MonsterInfo& info);

    bool hasTransform() const override { return chr_->model; }
    void setActive(bool active) override { chr_->showModel(active); }
    void update() override { chr_->update(); }
    void playSequence(const std::string& seq) override;
    void setIdleSeq(const std::string& seq) override { chr_->idleSeq = seq; }
    bool hasSequence(const std::string& seq) const override { return chr_->HasSequence(seq); }
    bool hasChanged(const MonsterInfo& info) const override { return HasModelChanged(info, *shown_); }
    void playAliveEffects(); // those that its race has all its life

private:
    const std::unique_ptr<Character> chr_;
    const std::shared_ptr<const MonsterInfo> shown_; // as it was then
};

// A vehicle, which has no sequences, only clips.
class ModelViewer::VehicleModel : public IModel {
public:
    explicit VehicleModel(Vehicle& vehicle) : vehicle_(&vehicle) {}
    ~VehicleModel() override {
        if (vehicle_) vehicle_->destroy();
    }

    bool hasTransform() const override { return vehicle_; }
    void setActive(bool active) override { vehicle_->object()->setActive(active); }
    void playSequence(const std::string& seq) override;
    bool hasChanged(const VehicleSchema& vehicle) const override { return vehicle_->id() != *vehicle.type; }

private:
    const Ref<Vehicle> vehicle_;
};

} // namespace game
