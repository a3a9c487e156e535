/*
 * Fills one row of a list with either a boss or a point of the field, and passes clicks on.
 * SetBoss and SetMonster each replace the whole source of the row, since a row can be filled again
 * with something else; the second then branches by the kind of point. position and spawnInfoId
 * answer from whatever source is set, so the handlers that receive the row can ask it where to go
 * or what to explain. The selection is shared by all rows through LastSelected.
 */
#include "client/field/maps/FieldInfoListItem.h"

#include <utility>

#include "battle/entities/BossMark.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/time/UITimeUpdater.h"
#include "data/characters/ChrTable.h"
#include "data/craft/ResourceTable.h"
#include "data/field/points/NpcPointData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(FieldInfoListItem, Component, tmp_name, tmp_level, tmp_time, Btn_MoveTo, imgDice, icon, bossIcon,
         selected)

FieldBossInfo::FieldBossInfo(const BossMark& mark)
    : bossType(mark.bossType),
      spawnInfoId(mark.spawnInfoId),
      pos(mark.getPos()),
      despawnTime(mark.despawnTime) {}

void FieldInfoListItem::onCreate() {
    // Takes a pointer to the member rather than the function itself, so the function is looked up
    // at the click. The owner can therefore set or replace it after onCreate. The local copy stays
    // alive even if the call replaces the member.
    const auto tell = [this](std::function<void(FieldInfoListItem&)> FieldInfoListItem::*whom) {
        return [this, whom] {
            if (const auto heard = this->*whom) heard(*this);
        };
    };
    GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
    GUIHelper::AddButtonHandler(Btn_MoveTo, tell(&FieldInfoListItem::onMoveTo));
    GUIHelper::AddButtonHandler(icon->object(), tell(&FieldInfoListItem::onInfo));
    selected->setActive(false);
}

void FieldInfoListItem::OnClick() {
    // The former row is unmarked before this one is marked. In the other order, a second click on
    // the same row would leave it unmarked.
    if (LastSelected) LastSelected->selected->setActive(false);
    LastSelected = this;
    selected->setActive(true);
    if (const auto heard = onSelect) heard(*this);
}

Vector3 FieldInfoListItem::position() const {
    if (boss_) return boss_->pos;
    return point_ ? point_->pos : Vector3::zero;
}
std::string FieldInfoListItem::spawnInfoId() const {
    if (boss_) return boss_->spawnInfoId;
    return spawnInfoData_ ? spawnInfoData_->GetSpawnInfoId().get() : "";
}

// --- What it shows ---

static void showRace(Image* icon, const RaceType& race) {
    icon->object()->setActive(true);
    if (const ChrData* const data = Data::ChrTable()->Get(race)) GUIHelper::setSprite(icon, data->chricon());
}

void FieldInfoListItem::SetBoss(std::shared_ptr<const FieldBossInfo> newBoss) {
    boss_ = std::move(newBoss);
    // Clears what an earlier SetMonster left, so that only one source is set at a time.
    point_ = nullptr;
    spawnInfoData_ = nullptr;
    tmp_level->object()->setActive(false);
    tmp_time->object()->setActive(true);
    bossIcon->setActive(true);
    imgDice->object()->setActive(false);
    tmp_name->setText(MonsterDescTool::BuildName(boss_->bossType));
    UITimeUpdater::SetRemainTime(tmp_time, boss_->despawnTime, true, false);
    showRace(icon, boss_->bossType);
}

void FieldInfoListItem::SetMonster(const std::string& fieldId, std::shared_ptr<const NpcPointData> newPoint) {
    boss_ = nullptr;
    point_ = std::move(newPoint);
    spawnInfoData_ = nullptr;
    bossIcon->setActive(false);
    tmp_time->object()->setActive(false);
    const NpcType type = point_->npcType;
    const bool isGathered = type == NpcType::ResourceSpawnArea || type == NpcType::FishingSpawnArea;
    // Returns before the level and the dice are hidden below, because showMonsters decides about
    // both itself.
    if (type == NpcType::MonsterSpawnArea) return showMonsters(fieldId);
    // The lists of FieldInfoWidget hold no points of other kinds than those handled here.
    if (!isGathered && !NpcPointDataUtil::IsShop(type)) return;
    tmp_level->object()->setActive(false);
    imgDice->object()->setActive(false);
    if (isGathered) {
        showResource();
    } else {
        showShop();
    }
}

void FieldInfoListItem::showMonsters(const std::string& fieldId) {
    // May find nothing. Then the icon and the dice are hidden, spawnInfoId is empty, and the level
    // comes from the point: 12 is shown as a level, 0 as question marks.
    spawnInfoData_ = Data::SpawnInfoTable()->find(fieldId, point_->race);
    tmp_name->setText(MonsterDescTool::BuildName(point_->race));
    tmp_level->object()->setActive(true);
    icon->object()->setActive(spawnInfoData_);
    imgDice->object()->setActive(spawnInfoData_ && !spawnInfoData_->rewardIdByDice.empty());
    if (spawnInfoData_) {
        GUIHelper::setLevel(tmp_level, spawnInfoData_->level);
        showRace(icon, spawnInfoData_->race);
    } else if (point_->level < 1) {
        tmp_level->setText("??");
    } else {
        GUIHelper::setLevel(tmp_level, point_->level);
    }
}

void FieldInfoListItem::showResource() {
    const ResourceData* const resource = Data::ResourceTable()->Get(point_->resourceId);
    tmp_name->setText(ItemDescTool::BuildName(point_->resourceId));
    // Hidden without data, or a row used before would go on showing the picture of its former
    // content.
    icon->object()->setActive(resource);
    if (resource) GUIHelper::setSprite(icon, resource->icon);
}

void FieldInfoListItem::showShop() {
    tmp_name->setText(MonsterDescTool::BuildName(point_->race));
    icon->object()->setActive(static_cast<bool>(point_->shopIconImage));
    if (point_->shopIconImage) GUIHelper::setSprite(icon, point_->shopIconImage);
}

} // namespace game
