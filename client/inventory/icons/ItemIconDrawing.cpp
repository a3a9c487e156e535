/*
 * Fills an item icon from a Drawing, which gathers what is to be shown of an item or of its mere
 * type. draw shows the parts that apply and hides those that do not, so that a reused icon keeps
 * nothing of the item before. The setters change single parts afterwards; a later draw overrides
 * much of what they did.
 */
#include "client/inventory/icons/ItemIconDrawing.h"

#include "client/inventory/icons/GradeGround.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/IconManager.h"
#include "core/text/TextUtil.h"
#include "data/items/ItemData.h"
#include "data/items/sets/ItemSkillTable.h"
#include "engine/ui/Shine.h"
#include "records/team/items/ItemSchema.h"

namespace game {

using EngineHelper::setActive;

ItemIconWidget::Drawing::Drawing(const ItemData* data, bool withGrade) : hasIcon(data), data(data) {
    if (!data) return;
    name = ItemDescTool::BuildName(data->id, true);
    // The name is wanted even without a grade, so it is built before this.
    if (!withGrade) return;
    if (data->isEquip()) grade = data->grade;
    // Equipment has a grade; other things may have the buff of their skill instead. Both use the
    // edge, and this line keeps them apart.
    if (data->isEquip() || data->itemSkill < 1) return;
    const ItemSkillData* const skill = Data::LoadedTable<ItemSkillTable>().Get(data->itemSkill);
    if (skill) buff = GetSpriteByBuffType(skill->buffType);
}

bool ItemIconWidget::Drawing::isBrekStone() const {
    return data && data->kindType == ItemKindType::BrekStone &&
           toLower(data->strId.get()).find("brek_") != std::string::npos;
}

void ItemIconWidget::draw(const Drawing& how) {
    const ItemSchema* const item = how.item;
    if (bg) UpdateBgImage(bg, how.data ? how.data->rank : 0);
    setActive(icon, how.hasIcon);
    // If there is no icon to set, the picture of the previous item must not stay.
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
        // With only a type there is no piece to ask for its slots, so Num1 is shown.
        item ? optionSlots->Set(*item) : optionSlots->Set(OptionSlotNum::Num1);
    }
    // The data does not tell these two, so they start hidden; SetEquipedMark has to come after
    // draw.
    setActive(equipedMark, false);
    setActive(expiredAlert, false);
    setActive(fixedOn, how.isFixed);
    setActive(brekStone, how.isBrekStone());
    setActive(damaged, item && item->broken());
    setActive(unidentified, item && item->unidentified());
    setActive(locked02, item && item->GetFlag(ItemFlag::Locked, false));
    addIcon.SetState(how.mark);
    // Has to follow SetState, because a level that is too low replaces the mark. Without a result
    // it counts as Success, which takes the lock away.
    SetApplyResult(how.fits.value_or(ApplyResult::Success));
}

void ItemIconWidget::drawGrade(const Drawing& how) {
    if (!gradeWidget_ || !setActive(edge, how.grade != GradeType::None || !how.buff.isEmpty())) return;
    // A buff is drawn on the edge without gradeWidget_ knowing. If it still remembered the same
    // grade, Set would return early and leave the buff there.
    gradeWidget_->ClearGrade();
    if (how.buff.isEmpty()) return gradeWidget_->Set(how.grade, false);
    showGradeGround(*edge, how.buff, "");
    edge->setNativeSize();
}

void ItemIconWidget::showCount(int64_t count, bool withComma) {
    // A count of 0 or less hides the number.
    if (setActive(tmp_num, count > 0)) GUIHelper::setLong(tmp_num, count, withComma);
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
    // A level that is too low gets a mark and no lock, as the list below leaves it out.
    if (result == ApplyResult::Err_NeedMoreLevel) addIcon.SetState(AddIcon::NeedLevelUp);
    locked->setActive(result == ApplyResult::Err_NoShieldCharacter || result == ApplyResult::Err_RaceType ||
                      result == ApplyResult::Err_WeaponType || result == ApplyResult::Err_NeedLowerLevel);
}

void ItemIconWidget::SetStrengthen(int32_t strengthen) {
    // Here 0 means hidden; the form with a flag can show a 0 as well.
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
    gradeWidget_->ClearGrade();
    if (setActive(edge, visible && gradeType != GradeType::None)) gradeWidget_->Set(gradeType, false);
}
void ItemIconWidget::SetOptionSlotNum(bool visible, OptionSlotNum slotNum) {
    if (setActive(optionSlots, visible)) optionSlots->Set(slotNum);
}
void ItemIconWidget::ScaleGradeWidget(const Vector3& scale) {
    if (edge) edge->object()->setLocalScale(scale);
}

void ItemIconWidget::EnableItemIconShine() {
    auto* shine = icon->object()->get<Shine>();
    // The component is reused when there is one, and its settings are written each time, so
    // changed values take effect at the next call.
    if (!shine) shine = icon->object()->add<Shine>();
    shine->width = shineWidth;
    shine->softness = shineSoftness;
    shine->brightness = shineBrightness;
    shine->gloss = shineGloss;
    shine->setEnabled(true);
    shine->play();
}
void ItemIconWidget::DisableItemIconShine() {
    // Switched off and not removed, so that EnableItemIconShine finds it again.
    if (auto* const shine = icon->object()->get<Shine>()) shine->setEnabled(false);
}

void ItemIconWidget::SetNotAllowCheckStat() {
    allowCheckStat_ = false;
    for (Component* each :
         std::initializer_list<Component*>{edge, tmp_num, tmp_strengthen, tmp_tier, tmp_name, optionSlots}) {
        // The next draw can show these parts again, so this has to be called after it.
        setActive(each, false);
    }
    setActive(unidentified, false);
    setActive(damaged, false);
}

} // namespace game
