#include "client/inventory/icons/ItemIconWidget.h"

#include <optional>

#include "client/inventory/details/ItemTooltip.h"
#include "client/inventory/icons/GradeGround.h"
#include "client/inventory/icons/ItemIconSettings.h"
#include "client/net/stores/DataStore.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/IconManager.h"
#include "client/widgets/texts/ItemDescTool.h"
#include "client/widgets/texts/PetDescTool.h"
#include "client/widgets/texts/VehicleDescTool.h"
#include "core/text/TextUtil.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemTable.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "data/rewards/RewardTypeUtil.h"
#include "engine/ui/Shine.h"
#include "messages/inventory/ItemCheats.h"
#include "records/team/DetailTeamInfo.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(ItemIconWidget, UIPooledObject, state, addIcon, icon, optional(bg), optional(edge), optional(tmp_num),
         optional(tmp_strengthen), optional(tmp_tier), optional(tmp_name), optional(equipedMark),
         optional(selected), optional(locked), optional(locked02), optional(fixedOn), optional(damaged),
         optional(brekStone), optional(unidentified), optional(expiredAlert), optional(dragHandler),
         optional(optionSlots), itemSchemaTier, itemSchemaStrengthen, shineWidth, shineSoftness,
         shineBrightness, shineGloss, useImgTableIconForItemIcon, useNoBgPointIcon)

using EngineHelper::setActive;

// All that can be on an icon, so that each part is switched once.
struct ItemIconWidget::Drawing {
    bool hasIcon = true;
    const ItemData* data = nullptr; // whose picture it is; none for another one
    GradeType grade = GradeType::None;
    TexturePath buff; // in place of a grade
    int64_t count = 0;
    int32_t strengthen = 0, tier = 0;
    std::string name;
    const ItemSchema* item = nullptr; // with its marks and options; none for one that nobody has yet
    bool isFixed = false;
    AddIcon mark = AddIcon::None;
    std::optional<ApplyResult> fits;

    Drawing() = default;
    // Without a row there is nothing on it.
    Drawing(const ItemData* data, bool withGrade) : hasIcon(data), data(data) {
        if (!data) return;
        name = ItemDescTool::BuildName(data->id, true);
        if (!withGrade) return;
        if (data->isEquip()) grade = data->grade;
        if (data->isEquip() || data->itemSkill < 1) return;
        const ItemSkillData* const skill = Data::LoadedTable<ItemSkillTable>().Get(data->itemSkill);
        if (skill) buff = GetSpriteByBuffType(skill->buffType);
    }
    bool isBrekStone() const {
        return data && data->kindType == ItemKindType::BrekStone &&
               toLower(data->strId.get()).find("brek_") != std::string::npos;
    }
};

// --- What a player has ---

void ItemIconWidget::Set(const std::shared_ptr<ItemSchema>& data, bool) {
    begin();
    shown_.item = data;
    allowCheckStat_ = true;
    if (!Session::getTeamInfo()) return;
    data ? drawItem(*data) : Clear(State::Empty1);
}

void ItemIconWidget::drawItem(const ItemSchema& data) {
    shown_.itemType = ItemType{data.type};
    shown_.withGrade = true;
    Drawing how(data.data(), true);
    how.strengthen = data.strengthen;
    how.tier = data.tier;
    how.item = &data;
    how.isFixed = data.isFixed();
    if (isInventoryLook_ && how.data) compareWithWorn(how);
    draw(how);
    ExpiredAlertWidgetUtil::SetSafe(expiredAlert, data, true);
    if (data.tier >= itemSchemaTier || data.strengthen >= itemSchemaStrengthen) EnableItemIconShine();
}

void ItemIconWidget::Set(const std::shared_ptr<IBelongItem>& belong) {
    if (!belong) return Set(std::shared_ptr<ItemSchema>(), true);
    const auto data = std::dynamic_pointer_cast<ItemSchema>(belong);
    if (data) {
        Set(data, true);
        const TeamInfo* const team = Session::getTeamInfo();
        if (team && data->data()) {
            SetApplyResult(data->data()->canApply(team->raceType(), team->level(), data->gotcha()));
        }
    } else {
        Set(std::dynamic_pointer_cast<MaterialSchema>(belong), -1, true);
    }
    if (expiredAlert && belong->HasExpiration()) expiredAlert->Set(belong->ExpirationTime(), false);
}

void ItemIconWidget::Set(const std::shared_ptr<MaterialSchema>& mat, int32_t num, bool force) {
    if (mat && mat == shown_.material && !force) return;
    begin();
    if (!mat) return Clear(State::Empty1);
    shown_.material = mat;
    drawStack(mat->type(), num < 0 ? mat->num : num, mat->isFixed());
}

void ItemIconWidget::drawStack(int32_t type, int32_t num, bool isFixed) {
    shown_.itemType = ItemType{type};
    shown_.withGrade = true;
    Drawing how(Data::GetItemData(type), true);
    how.count = how.data ? num : 0;
    how.isFixed = isFixed;
    draw(how);
}

void ItemIconWidget::Set(const std::shared_ptr<PetSchema>& pet) {
    const PetData* const row = pet ? pet->data() : nullptr;
    Set(row);
    shown_.pet = pet;
    if (pet) ExpiredAlertWidgetUtil::SetSafe(expiredAlert, *pet, true);
}
void ItemIconWidget::Set(const std::shared_ptr<VehicleSchema>& vehicle) {
    const VehicleData* const row = vehicle ? vehicle->data() : nullptr;
    Set(row);
    shown_.vehicle = vehicle;
    if (vehicle) ExpiredAlertWidgetUtil::SetSafe(expiredAlert, *vehicle, true);
}

void ItemIconWidget::Set(const std::shared_ptr<TeamUniqueElementSchemaBase>& schema,
                         const std::pair<TexturePath, TexturePath>& picture) {
    begin();
    shown_.commonSchema = schema;
    draw({});
    GUIHelper::setSprite(icon, picture);
}

void ItemIconWidget::SetInventory(const std::shared_ptr<ItemSchema>& item, bool force) {
    isInventoryLook_ = true;
    if (force || !item || item != shown_.item) Set(item, force);
}

void ItemIconWidget::compareWithWorn(Drawing& how) const {
    TeamInfo& team = mine();
    how.fits = how.data->canApply(team.raceType(), team.level(), how.item->gotcha());
    const bool comparable = how.fits == ApplyResult::Success || how.fits == ApplyResult::Err_NeedMoreLevel;
    const auto worn = team.inventory.getEquipItem(how.data->slot);
    if (!worn || !comparable || how.item->unidentified()) return;
    const float old = ItemTable::CalcRating(*worn, team.level());
    const float rating = ItemTable::CalcRating(*shown_.item, team.level());
    if (old != 0 && rating != old) how.mark = rating > old ? AddIcon::Up : AddIcon::Down;
}

// --- What he can get ---

void ItemIconWidget::Set(ItemType type, int32_t num, bool withGrade) {
    const ItemData* const data = Data::GetItemData(type);
    if (!data) return Clear(State::Empty1);
    if (data->isStackable()) {
        Set(static_cast<int32_t>(type), num);
    } else {
        Set(type, withGrade);
        showCount(num);
    }
    addIcon.SetDiable();
}

void ItemIconWidget::Set(ItemType type, bool withGrade) {
    if (type == ItemType::None) return Clear(State::Empty1);
    begin();
    shown_.itemType = type;
    shown_.withGrade = withGrade;
    draw({Data::GetItemData(type), withGrade});
}

void ItemIconWidget::Set(const PetData* petData) {
    if (!petData) return drawCompanion({}, GradeType::None, "");
    drawCompanion(petData->icon, petData->grade, PetDescTool::buildName(petData->id));
}
void ItemIconWidget::Set(const VehicleData* vehicleData) {
    if (!vehicleData) return drawCompanion({}, GradeType::None, "");
    drawCompanion(vehicleData->icon, vehicleData->grade, VehicleDescTool::buildName(vehicleData->id));
}

void ItemIconWidget::drawCompanion(const TexturePath& picture, GradeType grade, const std::string& name) {
    begin();
    Drawing how;
    how.hasIcon = !picture.isEmpty();
    how.grade = grade;
    how.name = name;
    draw(how);
    GUIHelper::setSprite(icon, picture);
}

void ItemIconWidget::Set(const RewardItem& reward) {
    using Type = RewardItem::Type;
    if (reward.type == Type::Vehicle) return Set(Data::GetVehicleData(reward.vehicleId.get()));
    if (reward.type == Type::Pet) return Set(Data::GetPetData(reward.petId.get()));
    if (reward.type == Type::Item && reward.itemType != ItemType::None) {
        return Set(reward.itemType, reward.min, false);
    }
    Set(GetPointIconByRewardType(RewardTypeUtil::Convert(reward.type), useNoBgPointIcon), reward.min);
}

void ItemIconWidget::SetPoint(RewardType type, int64_t num) {
    begin();
    shown_.rewardType = type;
    Drawing how;
    how.count = num;
    const std::string key = toText(type);
    if (LocalStringMgr::hasString("pointnames", key)) how.name = LocalStringMgr::getString("pointnames", key);
    draw(how);
    const TexturePath picture = GetPointIconByRewardType(type, useNoBgPointIcon);
    GUIHelper::setSprite(icon, picture);
    if (!picture.isEmpty()) object()->setActive(true);
}

void ItemIconWidget::SetItem(ItemType itemType, int32_t count, int32_t) {
    Set(itemType, count, false);
}
void ItemIconWidget::SetPet(const std::string& petType, int32_t count, int32_t) {
    Set(Data::GetPetData(petType));
    showCount(count, true);
}
void ItemIconWidget::SetVehicle(const std::string& vehicleType, int32_t count, int32_t) {
    Set(Data::GetVehicleData(vehicleType));
    showCount(count, true);
}

// --- Material to choose from ---

void ItemIconWidget::Set(int32_t type, int32_t num) {
    begin();
    shown_.material = std::make_shared<MaterialSchema>(0, type, num);
    drawStack(type, num, false);
}
void ItemIconWidget::Set(int32_t type, int32_t num, bool isSelected) {
    Set(type, num);
    GUIHelper::SetInteractable(object(), num > 0);
    addIcon.SetState(num == 0 ? AddIcon::Disabled : isSelected ? AddIcon::Minus : AddIcon::Plus);
}
void ItemIconWidget::Set(int32_t type, int32_t num, int32_t maxnum) {
    Set(type, num);
    addIcon.SetState(num == maxnum ? AddIcon::Plus : AddIcon::Minus);
}

// --- Any picture ---

void ItemIconWidget::Set(const TexturePath& path, int32_t num) {
    SetWithVarient(path, "", num);
}
void ItemIconWidget::SetWithVarient(const TexturePath& path, std::string_view varient, int32_t num) {
    begin();
    Drawing how;
    how.count = num;
    draw(how);
    GUIHelper::setSpriteWithVarient(icon, path, varient);
}
void ItemIconWidget::SetCustom(ItemType type, const TexturePath& path) {
    SetCustom(type, std::pair(path, TexturePath()));
}
void ItemIconWidget::SetCustom(ItemType type, const std::pair<TexturePath, TexturePath>& picture) {
    begin();
    shown_.itemType = type;
    draw({});
    GUIHelper::setSprite(icon, picture);
}

// --- Drawing ---

void ItemIconWidget::setUp() {
    if (std::exchange(isSetUp_, true)) return;
    GUIHelper::AddLongButtonAndAddListener(
        object(), [this] { OnTab(); }, [this] { OnHold(); }, [this] { OnRelease(); });
    if (!edge) return;
    gradeWidget_ = edge->object()->add<ItemGradeWidget>();
    gradeWidget_->img = edge;
    gradeWidget_->named = false;
}

void ItemIconWidget::begin() {
    setUp();
    cheatClick_.reset();
    ClearData();
    state.SetState(State::Normal);
}

void ItemIconWidget::draw(const Drawing& how) {
    const ItemSchema* const item = how.item;
    if (bg) UpdateBgImage(bg, how.data ? how.data->rank : 0);
    setActive(icon, how.hasIcon);
    if (how.data && !IconManager::setIcon(icon, how.data, useImgTableIconForItemIcon)) {
        GUIHelper::setSprite(icon, TexturePath());
    }
    DisableItemIconShine();
    drawGrade(how);
    showCount(how.count);
    SetStrengthen(how.strengthen);
    SetTier(how.tier);
    if (setActive(tmp_name, !how.name.empty())) tmp_name->setText(how.name);
    if (setActive(optionSlots, how.data && how.data->HasOptionSlot())) {
        item ? optionSlots->Set(*item) : optionSlots->Set(OptionSlotNum::Num1);
    }
    setActive(equipedMark, false);
    setActive(expiredAlert, false);
    setActive(fixedOn, how.isFixed);
    setActive(brekStone, how.isBrekStone());
    setActive(damaged, item && item->broken());
    setActive(unidentified, item && item->unidentified());
    setActive(locked02, item && item->GetFlag(ItemFlag::Locked, false));
    addIcon.SetState(how.mark);
    SetApplyResult(how.fits.value_or(ApplyResult::Success));
}

void ItemIconWidget::drawGrade(const Drawing& how) {
    if (!gradeWidget_ || !setActive(edge, how.grade != GradeType::None || !how.buff.isEmpty())) return;
    if (how.buff.isEmpty()) return gradeWidget_->Set(how.grade, false);
    gradeWidget_->ClearGrade();
    showGradeGround(*edge, how.buff, "");
    edge->setNativeSize();
}

void ItemIconWidget::showCount(int64_t count, bool withComma) {
    if (setActive(tmp_num, count > 0)) GUIHelper::setLong(tmp_num, count, withComma);
}

void ItemIconWidget::Clear(State emptyType) {
    begin();
    draw({});
    state.SetState(emptyType);
}
void ItemIconWidget::ClearData() {
    shown_ = {};
}
void ItemIconWidget::ClearUI() {
    setUp();
    shown_.pet = nullptr;
    shown_.vehicle = nullptr;
    Drawing nothing;
    nothing.hasIcon = false;
    draw(nothing);
}

// --- More to show ---

void ItemIconWidget::SetEquipedMark(bool on) {
    setActive(equipedMark, on);
}
void ItemIconWidget::SetSelected(bool on) {
    setActive(selected, on);
}
void ItemIconWidget::SetLocked(bool on) {
    setActive(locked02, on);
}

void ItemIconWidget::SetApplyResult(ApplyResult result) {
    if (!locked) return;
    if (result == ApplyResult::Err_NeedMoreLevel) addIcon.SetState(AddIcon::NeedLevelUp);
    locked->setActive(result == ApplyResult::Err_NoShieldCharacter || result == ApplyResult::Err_RaceType ||
                      result == ApplyResult::Err_WeaponType || result == ApplyResult::Err_NeedLowerLevel);
}

void ItemIconWidget::SetStrengthen(int32_t strengthen) {
    SetStrengthen(strengthen > 0, strengthen);
}
void ItemIconWidget::SetTier(int32_t tier) {
    SetTier(tier > 0, tier);
}
void ItemIconWidget::SetStrengthen(bool visible, int32_t strengthen) {
    if (setActive(tmp_strengthen, visible)) GUIHelper::setStrengthen(tmp_strengthen, strengthen);
}
void ItemIconWidget::SetTier(bool visible, int32_t tier) {
    if (setActive(tmp_tier, visible)) GUIHelper::setTier(tmp_tier, tier);
}
void ItemIconWidget::SetGrade(bool visible, GradeType gradeType) {
    setUp();
    if (!gradeWidget_) return;
    gradeWidget_->Set(gradeType, false);
    setActive(edge, visible);
}
void ItemIconWidget::SetOptionSlotNum(bool visible, OptionSlotNum slotNum) {
    if (setActive(optionSlots, visible)) optionSlots->Set(slotNum);
}
void ItemIconWidget::ScaleGradeWidget(const Vector3& scale) {
    if (edge) edge->object()->setLocalScale(scale);
}

void ItemIconWidget::EnableItemIconShine() {
    auto* shine = icon->object()->get<Shine>();
    if (!shine) shine = icon->object()->add<Shine>();
    shine->width = shineWidth;
    shine->softness = shineSoftness;
    shine->brightness = shineBrightness;
    shine->gloss = shineGloss;
    shine->setEnabled(true);
    shine->play();
}
void ItemIconWidget::DisableItemIconShine() {
    if (auto* const shine = icon->object()->get<Shine>()) shine->setEnabled(false);
}

void ItemIconWidget::SetNotAllowCheckStat() {
    allowCheckStat_ = false;
    for (Component* each : std::initializer_list<Component*>{edge, tmp_num, tmp_strengthen, tmp_tier, tmp_name,
                                                             optionSlots}) {
        setActive(each, false);
    }
    setActive(unidentified, false);
    setActive(damaged, false);
}

// --- What is shown ---

std::shared_ptr<IBelongItem> ItemIconWidget::GetBelong() const {
    if (shown_.item) return shown_.item;
    return shown_.material;
}

uint64_t ItemIconWidget::ID() const {
    if (shown_.commonSchema) return shown_.commonSchema->Id;
    if (shown_.vehicle) return shown_.vehicle->Id;
    if (shown_.pet) return shown_.pet->Id;
    const auto belong = GetBelong();
    return belong ? belong->ID() : 0;
}

uint64_t ItemIconWidget::teamId() const {
    if (shown_.commonSchema) return shown_.commonSchema->teamId;
    if (shown_.vehicle) return shown_.vehicle->teamId;
    if (shown_.pet) return shown_.pet->teamId;
    if (shown_.item) return shown_.item->teamId;
    return shown_.material ? shown_.material->teamId : 0;
}

int32_t ItemIconWidget::getOwnerLevel() const {
    if (Session::getTeamInfo() && teamId() == Session::teamId()) return mine().level();
    const auto owner = DataStore::instance().getOtherChar(teamId());
    return owner && owner->monsterInfo ? owner->monsterInfo->level : 0;
}

bool ItemIconWidget::showsNothing() const {
    return shown_.itemType == ItemType::None && !shown_.commonSchema && !shown_.pet && !shown_.vehicle &&
           shown_.rewardType == RewardType::None;
}

// --- Touch ---

static ItemTooltip* tooltip() {
    return IMainUI::instance ? IMainUI::instance->itemTooltip() : nullptr;
}

void ItemIconWidget::OnTab() {
    if (!clickable || showsNothing()) return;
    if (callback) {
        callback(*this);
    } else if (ItemTooltip* const details = tooltip()) {
        details->Show(*this);
    }
    if (alive() && Session::IsManager() && cheatClick_.click()) cheat();
}

// Testers get more of it.
void ItemIconWidget::cheat() {
    const ItemData* const data = Data::GetItemData(shown_.itemType);
    if (!data) return;
    NetMsg::CheatItem request;
    request.type = data->id;
    request.count = data->isStackable() ? 50 : 1;
    ask(this, request);
}

void ItemIconWidget::OnHold() {
    if (!clickable || shown_.itemType == ItemType::None) return;
    if (IHoldEventHandler* const handler = holdEventHandler_.get()) return handler->OnHold(*this);
    const auto* const drag = object()->get<DragHandler>();
    if (drag && drag->drags()) return;
    if (!allowCheckStat_) return Toast::ShowMsg(Toast::Key("not.allowCheckStat"));
    if (ItemTooltip* const details = tooltip()) details->Show(*this);
}
void ItemIconWidget::OnRelease() {
    IHoldEventHandler* const handler = holdEventHandler_.get();
    if (clickable && handler) handler->OnRelease(*this);
}

void ItemIconWidget::SetDisableHoldEvent() {
    class EmptyHoldEvent : public IHoldEventHandler {
        void OnHold(ItemIconWidget&) override {}
        void OnRelease(ItemIconWidget&) override {}
    };
    static const auto nothing = std::make_shared<EmptyHoldEvent>();
    SetHoldEventHandler(nothing);
}

void ItemIconWidget::SetDraggable(ScrollView* scrollRect, Rect* dragPivotRect) {
    if (!dragHandler) return;
    dragHandler->Init(scrollRect, dragPivotRect, 0.6f, 1, [](SceneObject& dragged) {
        const auto* const widget = dragged.get<ItemIconWidget>();
        return widget ? static_cast<int32_t>(widget->itemType()) : 0;
    });
}

void ItemIconWidget::onDisable() {
    setActive(expiredAlert, false);
}

// --- For others ---

void ItemIconWidget::SetPoint(RewardType type, Ref<Image> img) {
    if (img) GUIHelper::setSprite(img, GetPointIconByRewardType(type, false));
}
void ItemIconWidget::UpdateBgImage(Image* bg, int32_t rank) {
    if (!bg) return;
    const TexturePath picture = GetBgSprite(rank);
    const std::string& name = picture.path(); // "n_grade_item_UR.png"
    const std::size_t grade = name.rfind('_') + 1;
    showGradeGround(*bg, picture, name.substr(grade, name.rfind('.') - grade));
}
TexturePath ItemIconWidget::GetPointIconByRewardType(RewardType type, bool isNoBg) {
    return ItemIconSettings::Instance().GetPointIconByRewardType(type, isNoBg);
}
TexturePath ItemIconWidget::GetSpriteByBuffType(int32_t etype) {
    return ItemIconSettings::Instance().GetSpriteByBuffType(etype);
}
TexturePath ItemIconWidget::GetBgSprite(int32_t itemDataRank) {
    return ItemIconSettings::Instance().GetSpriteByRank(itemDataRank);
}

namespace {

class SmartGridEmptySetter : public SmartGrid::IEmptySetter {
public:
    void SetEmpty(SceneObject& obj) override {
        if (auto* const icon = obj.get<ItemIconWidget>()) icon->Clear(ItemIconWidget::State::Empty1);
    }
};

} // namespace

const std::shared_ptr<SmartGrid::IEmptySetter> ItemIconWidget::EmptySetter =
    std::make_shared<SmartGridEmptySetter>();

} // namespace game
