#pragma once

#include "battle/entities/Entity.h"
#include "client/battle/control/PickingTarget.h"
#include "client/battle/huds/HudBase.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "client/battle/view/ClientProxy.h"
#include "core/assets/AssetPath.h"
#include "core/text/Format.h"
#include "engine/templates/Templates.h"

namespace game {

class WorldProxy;

// The view of something in a battle that does not fight: a model at its place, with a ring below it while the
// player has picked it.
class EntityView : public ClientProxy, public PickingTarget::IHandler {
public:
    static constexpr float Height = 2;         // of the name over it
    static constexpr Vector3 Size{2.5f, 3, 2}; // of the box in which a tap finds it

    void showCircle(const std::string& circleType); // see BattleResourcePool::allocTargetCircle
    void hideCircle();

    // --- As any view ---
    uint64_t getUid() const override { return uid_; }
    Vector3 getPos() const override;
    std::string getName() const override { return toText(uid_); }
    void destroy() override;

    // --- As something to touch ---
    std::string getTagName() const override { return "Chaos"; }
    PickingTarget::TargetType getTargetType() const override { return PickingTarget::TargetType::Dungeon; }
    void onClick() override {}
    bool isValid() const override { return true; }
    Vector3 getTagPos() const override { return object()->position(); }
    Vector3 getTagAddPos() const override { return {0, Height, 0}; }
    void onPicked(bool show) override;

    void onDestroy() override { forgetEntity(); }

protected:
    // Puts it to the entity's place, with a model where there is one.
    void init(Entity& entity, WorldProxy& worldProxy, const ResourcePath& resrcPath);
    void makeTouchable();
    // Puts a HUD over this view. `view` is this object as its own class.
    template <class Hud, class View>
    void createHud(View& view, const ResourcePath& hudPath) {
        setHud(HudBase<>::create<Hud>(view, hudPath));
    }
    HudBase<>* hud() const { return hud_; } // or none

    Entity* entity() const { return entity_; } // none once it has left
    WorldProxy* worldProxy() const { return worldProxy_; }
    SceneObject* model() const { return model_; } // or none

private:
    void setHud(HudBase<>* hud);
    Routine holdHudBack(); // until the battle begins
    void forgetEntity();

    Ref<WorldProxy> worldProxy_;
    Entity* entity_ = nullptr;
    uint64_t uid_ = 0;
    Pooled model_, circle_;
    Ref<HudBase<>> hud_;
};

// The view of one kind of entity. It also receives the entity's notifications.
template <class Kind, class Proxy = IEntityProxy>
class ViewOfEntity : public EntityView, public Proxy {
public:
    Kind* entity() const { return static_cast<Kind*>(EntityView::entity()); }
    void onEntityRemoved() override { destroy(); }

protected:
    // Makes a view on an object of its own, whose name is like "[Flag]17".
    template <class View>
    static View* make(const char* kind, Kind& entity, SceneObject* parent = nullptr) {
        return SceneObject::create(format("[{0}]{1}", kind, entity.getUid()), parent)->template add<View>();
    }
};

} // namespace game
