#pragma once

#include <string>
#include <vector>

#include "core/generic/Enum.h"
#include "core/math/Ray.h"
#include "engine/objects/Component.h"

namespace game {

// Makes somebody or something in a battle touchable: a tap finds the box that this puts around its object.
class PickingTarget : public Component {
public:
    // Lists of what was touched are in this order.
    GAME_NESTED_ENUM(TargetType, Portal, NPCShop, NPC, Dungeon, Player)

    // Whoever stands in the box, mostly its view.
    class IHandler {
    public:
        virtual std::string getTagName() const = 0; // as players read it
        virtual TargetType getTargetType() const = 0;
        virtual void onClick() = 0;
        virtual bool isValid() const = 0; // false: taps go to what is behind it
        virtual Vector3 getTagPos() const = 0;
        virtual Vector3 getTagAddPos() const = 0; // from there to a name over it
        virtual void onPicked(bool show) = 0;     // the player has picked it, or no longer has: show that

    protected:
        ~IHandler() = default;
    };

    Ref<IHandler> handler;
    Vector3 center; // from the object's place; the box is neither turned nor scaled with it
    Vector3 size;

    // Gives the object a box, or changes the one that it has.
    static PickingTarget& AddTo(SceneObject& object, const Vector3& center, const Vector3& size,
                                IHandler& handler);

    bool Raycast(const Ray& ray, float& distance) const;
    // All that a ray meets. The nearest comes first; the rest has no order.
    static std::vector<PickingTarget*> RaycastAll(const Ray& ray);

    // Of the handler; harmless without one.
    std::string getTagName() const { return handler ? handler->getTagName() : std::string(); }
    TargetType getTargetType() const { return handler ? handler->getTargetType() : TargetType::NPC; }
    bool isValid() const { return handler && handler->isValid(); }
    Vector3 getTagPos() const { return handler ? handler->getTagPos() : Vector3(); }
    Vector3 getTagAddPos() const { return handler ? handler->getTagAddPos() : Vector3(); }
    void onClick();
    void onPicked(bool show);

    void onEnable() override;
    void onDisable() override;
    COMPONENT

private:
    inline static std::vector<PickingTarget*> pickingTargets_; // those that are enabled
};

} // namespace game
