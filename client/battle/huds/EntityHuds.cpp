/*
 * Places buttons, names and signs over things in the field and keeps them following those things.
 * Each init calls the base init first, because later steps read proxy(), then starts following
 * and, except for ChaosHud, makes the button and ends with Invalidate. Invalidate writes what can
 * change later, so it may run again and again. NpcHud adds the most: the type of its point decides
 * the icon, the text and whether a shop sign shows, while setQuest and clearQuest switch the quest
 * signs from outside.
 */
#include "client/battle/huds/EntityHuds.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/view/entities/ChaosProxy.h"
#include "client/battle/view/entities/FlagProxy.h"
#include "client/battle/view/entities/SkyLightTowerProxy.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/craft/ResourceTable.h"
#include "data/framework/Data.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ChaosHud, UIFollowTargetHandlerBase)
AUTHORED(FlagHud, UIFollowTargetHandlerBase, operateBtnPivot)
AUTHORED(SkyLightTowerHud, UIFollowTargetHandlerBase, operateBtnPivot, remainCountSlider)
AUTHORED(NpcHud, UIFollowTargetHandlerBase, questTarget, questReward, shopIcon, within(textObj, tmp_text),
         operateBtnPivot)

constexpr Vector3 above{0, EntityView::Height, 0};

// Has no button and nothing of its own to refresh, so following the object at the fixed height is
// all that is added to the base.
void ChaosHud::init(ChaosProxy& proxy) {
    HudBase::init(proxy);
    UIFollowTarget::StartFollow(proxy.object(), above, *this);
}

// Keeps a button that is already there and only gives it the new icon and type. Needs proxy(),
// which is dereferenced below, so the base init must have run. As the body stands here and not in
// the header, only classes in this file can use it.
template <class T>
void OperatableHud<T>::createOperateBtn(const TexturePath& icon, NpcType type) {
    if (!operateBtn) operateBtn = OperateBtn::create(operateBtnPivot);
    if (!operateBtn) return;
    // The press comes later, when the thing or the interface may be gone, so both are checked then
    // and not now. The base class depends on T, so proxy() is found only through this.
    const auto sendHero = [view = Ref<ClientProxy>(this->proxy())] {
        if (view && IBattleUI::instance) IBattleUI::instance->moveToNpc(*view);
    };
    operateBtn->Set(icon, sendHero, *this->proxy(), type);
}

// --- A flag ---

const TexturePath FlagHud::IconPath("images/main_default/gathering.png");

// Leaves the type of the button at its default, None, since a flag has no NpcType.
void FlagHud::init(FlagProxy& proxy) {
    HudBase::init(proxy);
    UIFollowTarget::StartFollow(proxy.object(), above, *this);
    createOperateBtn(IconPath);
    Invalidate();
}

// --- A tower ---

const TexturePath SkyLightTowerHud::IconPath("images/main_default/fishing.png");

void SkyLightTowerHud::init(SkyLightTowerProxy& proxy) {
    HudBase::init(proxy);
    UIFollowTarget::StartFollow(proxy.object(), above, *this);
    createOperateBtn(IconPath);
    Invalidate();
}
// The slider is written only while there is a tower; the base part runs in either case.
void SkyLightTowerHud::Invalidate() {
    if (proxy()) remainCountSlider->setQuietly(proxy()->GetRemainCountRate());
    HudBase::Invalidate();
}

// --- An NPC ---

const TexturePath NpcHud::IconPath_Fishing("images/main_default/fishing.png");
const TexturePath NpcHud::IconPath_Mining("images/main_default/mining.png");
const TexturePath NpcHud::IconPath_Gathering("images/main_default/gathering.png");
const TexturePath NpcHud::IconPath_CastleBattleTowerPoint("images/battle_castle/icon_castlewar_point.png");

constexpr Color nameColor{1, 0.8f, 0.2f, 1}, nameColorQuest{1, 1, 0, 1};

// Goes by the type of the point alone and reads npcPoint unchecked. A type that is added to iconOf
// or Invalidate must be listed here too if it is to count.
bool NpcHud::Check(const LobbyNpc& proxy) {
    const NpcType type = proxy.npcPoint->npcType;
    return type == NpcType::Normal || type == NpcType::WarpPointIn || type == NpcType::Resource ||
           type == NpcType::FishingPoint || type == NpcType::CastleBattleTowerPoint ||
           NpcPointDataUtil::IsShop(type);
}

// The place is asked of the NPC through a function instead of the fixed height, with zero once the
// NPC is gone. clearQuest must come before Invalidate: it hides the shop sign, which Invalidate
// may then show.
void NpcHud::init(LobbyNpc& proxy) {
    HudBase::init(proxy);
    UIFollowTarget::StartFollow(
        proxy.object(), [view = Ref(&proxy)] { return view ? view->getTagAddPos() : Vector3(); }, *this);
    clearQuest();
    createButton();
    Invalidate();
}
// The button is destroyed on its own before the base part, and the reference is cleared so that
// showOperateButton and setColor find none.
void NpcHud::destroy() {
    if (operateBtn) operateBtn->object()->destroy();
    operateBtn = nullptr;
    HudBase::destroy();
}

// An empty path means no button. It results when the table has no such row and when the resource
// is neither harvested nor mined.
static TexturePath iconOfResource(const NpcPointData& point) {
    using Type = ResourceData::ResourceType;
    const ResourceData* const row = Data::ResourceTable()->Get(point.resourceId.get());
    if (!row) return {};
    return row->type == Type::harvest ? NpcHud::IconPath_Gathering
           : row->type == Type::mine  ? NpcHud::IconPath_Mining
                                      : TexturePath();
}
// Special types come first; what is left gets an icon only if it is a shop with a setting. A shop
// without one gets an empty path and so no button.
static TexturePath iconOf(const LobbyNpc& npc) {
    const NpcType type = npc.npcPoint->npcType;
    if (type == NpcType::Resource) return iconOfResource(*npc.npcPoint);
    if (type == NpcType::FishingPoint) return NpcHud::IconPath_Fishing;
    if (type == NpcType::CastleBattleTowerPoint) return NpcHud::IconPath_CastleBattleTowerPoint;
    return NpcPointDataUtil::IsShop(type) && npc.setting ? npc.setting->shopIconImage : TexturePath();
}
// Also right for a second init: a point with an icon takes over the present button, and one
// without an icon destroys it, so no button of the earlier point stays behind.
void NpcHud::createButton() {
    const TexturePath icon = iconOf(*proxy());
    if (icon) return createOperateBtn(icon, proxy()->npcPoint->npcType);
    if (operateBtn) operateBtn->object()->destroy();
    operateBtn = nullptr;
}

// Over a place for fishing its button tells that there are no fish now.
bool NpcHud::checkVisible() {
    return proxy() && (proxy()->isShow() || proxy()->npcPoint->npcType == NpcType::FishingPoint);
}
// Can run before init, when there is no proxy to read yet.
void NpcHud::onEnable() {
    if (proxy()) Invalidate();
}

void NpcHud::Invalidate() {
    HudBase::Invalidate();
    if (!proxy()) return;
    const NpcPointData& point = *proxy()->npcPoint;
    // A way out is named after its destination: the field in arg if resourceId is empty, else the
    // warp point with that id. Passing None keeps the text shown.
    if (point.npcType == NpcType::WarpPointIn) {
        return setName(point.resourceId.empty()
                           ? FieldDescTool::buildFieldName(point.arg.get())
                           : FieldDescTool::buildFieldWarpPointName(point.resourceId.get()),
                       NpcType::None);
    }
    // setName hides the shop sign, so setShop has to come after it.
    setName(proxy()->getName(), point.npcType);
    if (point.npcType == NpcType::NpcShop || point.npcType == NpcType::EventShop) setShop();
}

// Over a fishing point the text object is off, though its text is still written. The scene object
// takes the name as well, as in "[NpcHud][Smith]" for an NPC called Smith.
void NpcHud::setName(const std::string& name, NpcType type) {
    textObj->setActive(type != NpcType::FishingPoint);
    tmp_text->setText(name);
    shopIcon->object()->setActive(false);
    object()->name = "[NpcHud][" + name + "]";
}

void NpcHud::setShop() {
    const TexturePath icon = proxy()->setting ? proxy()->setting->shopIconImage : TexturePath();
    shopIcon->object()->setActive(bool(icon));
    if (!icon) return;
    // The size is fitted only if the picture was really set.
    if (GUIHelper::setSprite(shopIcon, icon)) shopIcon->setNativeSize();
    // Invalidate can come here many times. A Button on the sign shows that the handler was added
    // before; adding another would call onClick twice for one click.
    if (shopIcon->object()->get<Button>()) return;
    GUIHelper::AddButtonHandler(shopIcon->object(), [self = Ref(this)] {
        // Reads the proxy at the click, so the handler stays right if the hud has got another NPC
        // since.
        if (self && self->proxy()) self->proxy()->onClick();
    });
}

// Just one of the two signs shows, and the shop sign gives way to it. With the reward waiting the
// name has its usual colour, otherwise the brighter yellow.
void NpcHud::setQuest(bool reward) {
    questTarget->object()->setActive(!reward);
    questReward->object()->setActive(reward);
    shopIcon->object()->setActive(false);
    tmp_text->color = reward ? nameColor : nameColorQuest;
}
// Hides the shop sign too; only a later Invalidate brings it back.
void NpcHud::clearQuest() {
    for (const auto& each : {questTarget, questReward, shopIcon}) each->object()->setActive(false);
    tmp_text->color = nameColor;
}

} // namespace game
