#include "client/field/npcs/EventShopProxy.h"

#include "client/battle/view/WorldProxy.h"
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

EventShopProxy* EventShopProxy::create(game::EventShop& eshop, WorldProxy& worldProxy, SceneObject* npcParent,
                                       SceneObject* stage) {
    const auto point = pointOf(eshop);
    FieldSettingNpc* const setting = FieldSettingNpc::create(stage, *point);
    setting->npcPoint = point;
    setting->shopIconImage = ICON_IMAGE;
    setting->shopCategory = eshop.StoreMenu();
    setting->shopDialogId = DIALOG_ID;
    auto* const made = SceneObject::create(point->id, npcParent)->add<EventShopProxy>();
    made->init(point, *setting);
    made->eshop_ = &eshop;
    made->worldProxy_ = &worldProxy;
    return made;
}

void EventShopProxy::destroy() {
    if (!eshop_) return;
    leaveEntity();
    LobbyNpc::destroy();
    if (setting) setting->object()->destroy();
    leaveScene();
}
// Also when the scene goes, with the shop still there.
void EventShopProxy::leaveEntity() {
    if (!eshop_) return;
    if (worldProxy_) worldProxy_->RemoveEventShopProxy(*this);
    eshop_->setProxy(nullptr);
    eshop_ = nullptr;
}

} // namespace game
