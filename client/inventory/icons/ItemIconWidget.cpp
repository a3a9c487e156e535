/*
 * Turns what a caller hands over into one tile. A Set that changes the tile goes through begin,
 * which forgets the former thing, then notes in shown_ what the new one is and passes a Drawing of
 * what is to be seen to draw. Pictures that come from no item row are put on after draw. ID,
 * teamId and the touch code read shown_ later, so whatever must outlast begin has to be set after
 * it.
 */
#include "client/inventory/icons/ItemIconWidget.h"

#include "client/inventory/icons/GradeGround.h"
#include "client/inventory/icons/ItemIconDrawing.h"
#include "client/inventory/icons/ItemIconSettings.h"
#include "client/net/stores/DataStore.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemTable.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "data/rewards/RewardTypeUtil.h"
#include "records/team/DetailTeamInfo.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(ItemIconWidget, UIPooledObject, state, addIcon, icon, optional(bg), optional(edge),
         optional(tmp_num), optional(tmp_strengthen), optional(tmp_tier), optional(tmp_name),
         optional(equipedMark), optional(selected), optional(locked), optional(locked02), optional(fixedOn),
         optional(damaged), optional(brekStone), optional(unidentified), optional(expiredAlert),
         optional(dragHandler), optional(optionSlots), itemSchemaTier, itemSchemaStrengthen, shineWidth,
         shineSoftness, shineBrightness, shineGloss, useImgTableIconForItemIcon, useNoBgPointIcon)

// --- What a player has ---

void ItemIconWidget::Set(const std::shared_ptr<ItemSchema>& data, bool) {
    begin();
    shown_.item = data;
    if (!Session::getTeamInfo()) return;
    data ? drawItem(*data) : Clear(State::Empty1);
}

// Reached from Set once a team is known, which compareWithWorn relies on. Strengthen and tier are
// drawn for equipment alone and stay 0, thus hidden, for other items or a missing row.
void ItemIconWidget::drawItem(const ItemSchema& data) {
    shown_.itemType = ItemType{data.type};
    shown_.withGrade = true;
    Drawing how(data.data(), true);
    how.strengthen = how.data && how.data->isEquip() ? data.strengthen : 0;
    how.tier = how.data && how.data->isEquip() ? data.tier : 0;
    how.item = &data;
    how.isFixed = data.isFixed();
    if (isInventoryLook_ && how.data) compareWithWorn(how);
    draw(how);
    ExpiredAlertWidgetUtil::SetSafe(expiredAlert, data, true);
    // Either value is enough: with the defaults, tier 7 at strengthen 0 shines, and so does tier 0
    // at strengthen 10.
    if (data.tier >= itemSchemaTier || data.strengthen >= itemSchemaStrengthen) EnableItemIconShine();
}

void ItemIconWidget::Set(const std::shared_ptr<IBelongItem>& belong) {
    if (!belong) return Set(std::shared_ptr<ItemSchema>(), true);
    // An item is tried first; whatever is neither item nor stack gives a null MaterialSchema and
    // so an empty place.
    const auto data = std::dynamic_pointer_cast<ItemSchema>(belong);
    if (data) {
        Set(data, true);
        const TeamInfo* const team = Session::getTeamInfo();
        if (team && data->data()) {
            // Comes after Set, which draws the icon anew. Unlike SetInventory this adds no
            // comparison with the worn item.
            SetApplyResult(data->data()->canApply(team->raceType(), team->level(), data->gotcha()));
        }
    } else {
        Set(std::dynamic_pointer_cast<MaterialSchema>(belong), -1, true);
    }
    if (expiredAlert && belong->HasExpiration()) expiredAlert->Set(belong->ExpirationTime(), false);
}

void ItemIconWidget::Set(const std::shared_ptr<MaterialSchema>& mat, int32_t num, bool force) {
    // The same stack is skipped even when num differs, so a changed number needs `force`. Null
    // gets past this line and empties the place.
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
    // Set(row) runs through begin, which forgets the pet, so it is noted afterwards. A pet without
    // a row still has its ID and owner this way. The vehicle below follows the same order.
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

// The look stays on, as begin does not reset it, so a later plain Set of an item compares too. An
// item that changed in place is the same pointer and needs `force` to be drawn again.
void ItemIconWidget::SetInventory(const std::shared_ptr<ItemSchema>& item, bool force) {
    isInventoryLook_ = true;
    if (force || !item || item != shown_.item) Set(item, force);
}

void ItemIconWidget::compareWithWorn(Drawing& how) const {
    TeamInfo& team = mine();
    how.fits = how.data->canApply(team.raceType(), team.level(), how.item->gotcha());
    // An item that lacks nothing but the level is still compared, so the player sees that it will
    // be better later. When the comparison is left out, how.fits stays set.
    const bool comparable = how.fits == ApplyResult::Success || how.fits == ApplyResult::Err_NeedMoreLevel;
    const auto worn = team.inventory.getEquipItem(how.data->slot);
    if (!worn || !comparable || how.item->unidentified()) return;
    const float old = ItemTable::CalcRating(*worn, team.level());
    const float rating = ItemTable::CalcRating(*shown_.item, team.level());
    // Equal ratings give no mark, nor does a worn item rated 0. Against a worn 100, 120 gives Up
    // and 80 gives Down.
    if (old != 0 && rating != old) how.mark = rating > old ? AddIcon::Up : AddIcon::Down;
}

// --- What he can get ---

void ItemIconWidget::Set(ItemType type, int32_t num, bool withGrade) {
    const ItemData* const data = Data::GetItemData(type);
    if (!data) return Clear(State::Empty1);
    if (data->isStackable()) {
        // The cast picks the overload for material, so the icon gets a MaterialSchema and thereby
        // an ID. withGrade has no effect here: drawStack always draws with the grade.
        Set(static_cast<int32_t>(type), num);
    } else {
        Set(type, withGrade);
        showCount(num);
    }
    addIcon.SetDiable();
}

// None empties the place, while any other type without a row stays in shown_ and is drawn with
// nothing on it.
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

// Pets and vehicles have no ItemData, so their picture, grade and name come in directly. An empty
// path hides the picture, which is also how a null row is drawn.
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
    // Points end here, as does an item reward whose type is None. Just the picture and the number
    // are shown: unlike SetPoint, this leaves rewardType() unset.
    Set(GetPointIconByRewardType(RewardTypeUtil::Convert(reward.type), useNoBgPointIcon), reward.min);
}

void ItemIconWidget::SetPoint(RewardType type, int64_t num) {
    begin();
    shown_.rewardType = type;
    Drawing how;
    how.count = num;
    const std::string key = toText(type);
    // A type without a text in "pointnames" gets no name on the icon.
    if (LocalStringMgr::hasString("pointnames", key)) how.name = LocalStringMgr::getString("pointnames", key);
    draw(how);
    const TexturePath picture = GetPointIconByRewardType(type, useNoBgPointIcon);
    GUIHelper::setSprite(icon, picture);
    // Switches the object on when there is a picture; without one it is left as it was.
    if (!picture.isEmpty()) object()->setActive(true);
}

void ItemIconWidget::SetItem(ItemType itemType, int32_t count, int32_t) {
    Set(itemType, count, false);
}
void ItemIconWidget::SetPet(const std::string& petType, int32_t count, int32_t) {
    Set(Data::GetPetData(petType));
    // Has to follow Set, whose Drawing for a pet carries no count.
    showCount(count, true);
}
void ItemIconWidget::SetVehicle(const std::string& vehicleType, int32_t count, int32_t) {
    Set(Data::GetVehicleData(vehicleType));
    showCount(count, true);
}

// --- Material to choose from ---

void ItemIconWidget::Set(int32_t type, int32_t num) {
    begin();
    // A stack made up for display, so that GetBelong and ID answer as for one that the player
    // owns. It is a new object at each call.
    shown_.material = std::make_shared<MaterialSchema>(0, type, num);
    drawStack(type, num, false);
}
void ItemIconWidget::Set(int32_t type, int32_t num, bool isSelected) {
    Set(type, num);
    // Set goes through begin, which clears isOff_ and makes the icon interactable again, so both
    // are set after it. With 0 pieces the icon is off and Disabled; with 3 it shows Minus when
    // selected and Plus when not.
    isOff_ = num <= 0;
    GUIHelper::SetInteractable(object(), !isOff_);
    addIcon.SetState(num == 0 ? AddIcon::Disabled : isSelected ? AddIcon::Minus : AddIcon::Plus);
}
void ItemIconWidget::Set(int32_t type, int32_t num, int32_t maxnum) {
    Set(type, num);
    // With 5 of 5 none is taken yet and the icon shows Plus; with 3 of 5 it shows Minus.
    addIcon.SetState(num == maxnum ? AddIcon::Plus : AddIcon::Minus);
}

// --- Any picture ---

void ItemIconWidget::Set(const TexturePath& path, int32_t num) {
    SetWithVarient(path, "", num);
}
// Nothing is noted in shown_, so ID() is 0 for such a picture. A window that must know what was
// tapped keeps that itself or uses SetCustom.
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
    // Noting the type lets a hold and a drag work as for the real item, though its row is not used
    // for the drawing.
    shown_.itemType = type;
    draw({});
    GUIHelper::setSprite(icon, picture);
}

// --- Empty ---

void ItemIconWidget::setUp() {
    // onCreate, begin and ClearUI all call this, and whichever comes first does the work. The flag
    // keeps the listeners from being added twice, which would make one tap count as two.
    if (std::exchange(isSetUp_, true)) return;
    GUIHelper::AddLongButtonAndAddListener(
        object(), [this] { OnTab(); }, [this] { OnHold(); }, [this] { OnRelease(); });
    if (!edge) return;
    gradeWidget_ = edge->object()->get<ItemGradeWidget>(); // a copied icon has one
    if (!gradeWidget_) gradeWidget_ = edge->object()->add<ItemGradeWidget>();
    gradeWidget_->img = edge;
    gradeWidget_->named = false;
}

// Interactability is given back only if this icon took it away, so a window that disabled the icon
// itself is not overruled. Callback, clickable, hold handler and inventory look survive.
// SetNotAllowCheckStat must be called after each Set, since the permission returns here.
void ItemIconWidget::begin() {
    setUp();
    cheatClick_.reset();
    allowCheckStat_ = true;
    if (std::exchange(isOff_, false)) GUIHelper::SetInteractable(object(), true);
    ClearData();
    state.SetState(State::Normal);
}

void ItemIconWidget::Clear(State emptyType) {
    if (dragHandler) dragHandler->Clear();
    begin();
    draw({});
    // Has to be last, as begin sets the state to Normal.
    state.SetState(emptyType);
}
void ItemIconWidget::ClearData() {
    shown_ = {};
}
// Forgets the pet and the vehicle alone and leaves the state as it is; ClearData drops the rest of
// shown_.
void ItemIconWidget::ClearUI() {
    setUp();
    shown_.pet = nullptr;
    shown_.vehicle = nullptr;
    Drawing nothing;
    nothing.hasIcon = false;
    draw(nothing);
}

// --- What is shown ---

std::shared_ptr<IBelongItem> ItemIconWidget::GetBelong() const {
    if (shown_.item) return shown_.item;
    return shown_.material;
}

// Also half of the key by which a tap is matched to its press, so a changed ID between the two
// cancels the tap.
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

// The player's own level comes from his team, anybody else's from DataStore. An owner who is not
// there, or has no monsterInfo, counts as level 0.
int32_t ItemIconWidget::getOwnerLevel() const {
    if (Session::getTeamInfo() && teamId() == Session::teamId()) return mine().level();
    const auto owner = DataStore::instance().getOtherChar(teamId());
    return owner && owner->monsterInfo ? owner->monsterInfo->level : 0;
}

// Items and stacks are not asked about, because drawing them fills itemType.
bool ItemIconWidget::showsNothing() const {
    return shown_.itemType == ItemType::None && !shown_.commonSchema && !shown_.pet && !shown_.vehicle &&
           shown_.rewardType == RewardType::None;
}

// --- For others ---

void ItemIconWidget::SetPoint(RewardType type, Ref<Image> img) {
    if (img) GUIHelper::setSprite(img, GetPointIconByRewardType(type, false));
}
void ItemIconWidget::UpdateBgImage(Image* bg, int32_t rank) {
    if (!bg) return;
    const TexturePath picture = GetBgSprite(rank);
    const std::string& name = picture.path(); // "n_grade_item_UR.png"
    // Cuts out what stands between the last underscore and the last dot: in "n_grade_item_UR.png"
    // these are at 12 and 15, so two characters from 13 on give "UR". Underscores in a folder name
    // do no harm. An empty path gives an empty grade, as npos + 1 is 0.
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
        // Objects of the grid without an ItemIconWidget are passed over.
        if (auto* const icon = obj.get<ItemIconWidget>()) icon->Clear(ItemIconWidget::State::Empty1);
    }
};

} // namespace

// One setter serves every grid, since it holds no state.
const std::shared_ptr<SmartGrid::IEmptySetter> ItemIconWidget::EmptySetter =
    std::make_shared<SmartGridEmptySetter>();

} // namespace game
