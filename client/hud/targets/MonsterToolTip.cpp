/*
 * Shows a small panel about a monster, with name, level, description and possible rewards. It can
 * be opened for a living monster, a spawn id or a race. The three ways look up their rows and meet
 * in the Show that takes ChrData, which resets the state and fills the panel. Only the way from a
 * living monster then adds info_ and the button that opens the full window. If no character row is
 * found, the panel is not opened or filled anew.
 */
#include "client/hud/targets/MonsterToolTip.h"

#include "battle/monsters/Monster.h"
#include "client/inventory/rewards/RewardEntries.h"
#include "client/inventory/rewards/RewardItemProvider.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/display/MonsterAttributeDetailWidget.h"
#include "client/ui/display/MonsterAttributeIcon.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "data/characters/ChrData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(MonsterToolTip, Component, icon, tmp_name, lv, desc, rows<RewardWidget_Item>(rewardGrid), rewardsObj,
         monsterAttributeIcon, attributeDetail, Btn_Info)

MonsterToolTip::MonsterToolTip() : provider(std::make_shared<RewardItemProvider>()) {}

void MonsterToolTip::onCreate() {
    onClick(monsterAttributeIcon, [this] { OnShowAttribute(); });
    onClick(Btn_Info, [this] { OnShowInfo(); });
}

// --- Whose ---

void MonsterToolTip::Show(const Monster& monster, SceneObject* linked) {
    attributeDetail->object()->setActive(false);
    const MonsterInfo& info = *monster.getInfo();
    const ChrData* const row = Data::GetChrData(info.raceType);
    if (!row) return;
    // The level is that of the monster itself, not the one in the spawn row.
    Show(*row, Data::SpawnInfoTable()->Get(info.spawnInfoId.get()), monster.Level(), linked);
    // Has to follow the call above, which clears info_ and hides the button.
    info_ = monster.getInfo();
    Btn_Info->object()->setActive(true);
}
void MonsterToolTip::Show(const std::string& spawnInfoId, SceneObject* linked) {
    ShowSpawn(Data::SpawnInfoTable()->Get(spawnInfoId), linked);
}
void MonsterToolTip::Show(const RaceType& race, SceneObject* linked) {
    ShowSpawn(Data::SpawnInfoTable()->find(race), linked);
}
void MonsterToolTip::ShowSpawn(const SpawnInfoData* spawnInfoData, SceneObject* linked) {
    attributeDetail->object()->setActive(false);
    // A missing spawn row and a missing character row end the same way, with nothing opened.
    const ChrData* const row = spawnInfoData ? Data::GetChrData(spawnInfoData->race) : nullptr;
    if (row) Show(*row, spawnInfoData, spawnInfoData->level, linked);
}

// --- What it tells ---

void MonsterToolTip::Show(const ChrData& chrData, const SpawnInfoData* spawnInfoData, int32_t level,
                          SceneObject* linked) {
    // Only the address is kept, for OnShowAttribute later, so the row must outlive its use here.
    chrData_ = &chrData;
    info_ = nullptr;
    Btn_Info->object()->setActive(false);
    if (Modal* const modal = Modal::instance()) modal->Show(*object(), linked, {}, true);
    SetInfo(level);
    SetRewards(spawnInfoData);
    monsterAttributeIcon->Set(chrData);
}

void MonsterToolTip::SetInfo(int32_t level) {
    GUIHelper::setSprite(icon, chrData_->chricon());
    tmp_name->setText(MonsterDescTool::BuildName(chrData_->id));
    GUIHelper::setLevel(lv, level);
    // A negative level means that none is shown. Level 0 is shown.
    lv->object()->setActive(level >= 0);
    desc->setText(MonsterDescTool::BuildDesc(chrData_->id));
}

void MonsterToolTip::SetRewards(const SpawnInfoData* spawnInfoData) {
    // The provider is used again for each monster, so without this the rewards of the last one
    // would stay when there is no spawn row.
    provider->Clear();
    if (spawnInfoData) {
        // The reward by dice goes in as a list of one, beside the fixed ones and those by rank.
        provider->Set(*spawnInfoData->rewardIds, *spawnInfoData->rewardIdsByRank,
                      {spawnInfoData->rewardIdByDice.get()});
    }
    rewardsObj->setActive(provider->count() > 0);
    rewardGrid->SetData(provider, true);
    // Back to the start, as the grid may still be scrolled from the monster before.
    rewardGrid->setPos(0);
}

void MonsterToolTip::OnShowInfo() {
    // The tooltip is closed first, and then the window opens with info_ as its parameter.
    if (Modal* const modal = Modal::instance()) modal->Close();
    leadTo({.window = "MonsterInfoWindow", .overlay = true}, info_);
}

void MonsterToolTip::OnShowAttribute() {
    if (!chrData_) return;
    attributeDetail->Set(*chrData_);
    if (Modal* const modal = Modal::instance()) modal->Show(*attributeDetail->object(), object(), {}, true);
}

} // namespace game
