#pragma once

#include "battle/entities/EventShop.h"
#include "client/field/npcs/LobbyNpc.h"

namespace game {

class FieldNpcs;

// The shop that stands in a field during an event: an NPC of which the field's data know nothing.
class EventShopProxy : public LobbyNpc, public IEntityProxy {
public:
    static const TexturePath ICON_IMAGE;
    static constexpr const char* DIALOG_ID = "shop_event";
    static constexpr const char* SOUND_FX_SPAWN_EFFECT = "spawn_event_shop";

    static EventShopProxy* create(game::EventShop& eshop, FieldNpcs& npcs);

    game::EventShop* EventShop() const { return eshop_; } // none once it has gone
    const std::string& ShopID() const { return npcPoint->id.get(); }

    void destroy() override;
    void onEntityRemoved() override { destroy(); }

    void onDestroy() override { leaveEntity(); }
    COMPONENT

private:
    void leaveEntity();

    game::EventShop* eshop_ = nullptr;
    FieldNpcs* npcs_ = nullptr; // among which it is, as long as the shop is there
};

} // namespace game
