/*
 * Puts an event shop into the field as an NPC, with data made from the shop itself. create builds
 * the point, the setting and the proxy and ties them to the shop and to FieldNpcs. destroy undoes
 * this, and leaveEntity cuts the ties alone.
 */
#include "client/field/npcs/EventShopProxy.h"

#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(EventShopProxy, LobbyNpc)

const TexturePath EventShopProxy::ICON_IMAGE("Icon/Etc/icon_shop_etc.png");

static std::shared_ptr<NpcPointData> pointOf(const EventShop& eshop) {
    auto point = std::make_shared<NpcPointData>();
    point->id = eshop.ID();
    point->npcType = NpcType::EventShop;
    point->race = RaceType(eshop.RaceType().get());
    point->pos = eshop.getPos();
    point->angle = eshop.getRot();
    point->speed = 1;
    point->shopIconImage = EventShopProxy::ICON_IMAGE;
    point->shopCategory = eshop.StoreMenu();
    point->setUid(eshop.getUid());
    return point;
}

EventShopProxy* EventShopProxy::create(game::EventShop& eshop, FieldNpcs& npcs) {
    const auto point = pointOf(eshop);
    FieldSettingNpc* const setting = FieldSettingNpc::create(npcs.stage(), *point);
    // The setting, the proxy and later the list in FieldNpcs share this one point; removal from
    // that list goes by the pointer.
    setting->npcPoint = point;
    setting->shopIconImage = ICON_IMAGE;
    setting->shopCategory = eshop.StoreMenu();
    setting->shopDialogId = DIALOG_ID;
    auto* const made = SceneObject::create(point->id, npcs.parent())->add<EventShopProxy>();
    made->init(point, *setting);
    made->eshop_ = &eshop;
    made->npcs_ = &npcs;
    return made;
}

void EventShopProxy::destroy() {
    if (!eshop_) return;
    // First, while the point and the shop can still be read. It clears eshop_, so a second destroy
    // or a later onDestroy does nothing.
    leaveEntity();
    LobbyNpc::destroy();
    if (setting) setting->object()->destroy();
    leaveScene();
}
// Also runs when the scene is destroyed while the shop stays.
void EventShopProxy::leaveEntity() {
    if (!eshop_) return;
    // RemoveEventShopProxy still asks the proxy for its shop, so eshop_ is cleared last.
    npcs_->RemoveEventShopProxy(*this);
    eshop_->setProxy(nullptr);
    eshop_ = nullptr;
}

} // namespace game
