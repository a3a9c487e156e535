#pragma once

#include "client/field/npcs/LobbyNpc.h"
#include "engine/scene/Bounds.h"

namespace game {

// What players see of an NPC: somebody, a herb, a thing that moves.
class LobbyNpc::INpcModel {
public:
    virtual bool raytest(const Ray& ray) const = 0;
    virtual void setStatus(bool show) = 0;
    virtual void setMoving(const Vector3& direction) = 0; // zero to stand
    virtual bool isOperatable() = 0;                      // it is shown, and there is something to be had
    virtual void startVisit(int32_t questId, int32_t taskIdx) = 0;
    virtual void completeVisit() = 0;
    virtual void destroy() = 0;
    virtual Vector3 forward() const = 0;
    virtual SceneObject* getModel() const = 0; // or none
    virtual float getHeight() const = 0;       // metres up to what is written over it
    virtual void Reset() = 0;                  // another battle takes it over

protected:
    ~INpcModel() = default;
    // A box of that size around the point one metre above its place.
    static bool meetsBox(const Ray& ray, const Vector3& place, const Vector3& size) {
        return Bounds{place + Vector3(0, 1, 0), size / 2}.hit(ray).has_value();
    }
};

// Stands for a model that could not be made.
class LobbyNpc::NullModel final : public Object, public LobbyNpc::INpcModel {
public:
    bool isActive = false;

    bool raytest(const Ray&) const override { return false; }
    void setStatus(bool show) override { isActive = show; }
    void setMoving(const Vector3&) override {}
    bool isOperatable() override { return isActive; }
    void startVisit(int32_t, int32_t) override {}
    void completeVisit() override { isActive = false; }
    void destroy() override {}
    Vector3 forward() const override { return Vector3::forward; }
    SceneObject* getModel() const override { return nullptr; }
    float getHeight() const override { return 1; }
    void Reset() override {}
};

} // namespace game
