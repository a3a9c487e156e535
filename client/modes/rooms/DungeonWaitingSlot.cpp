/*
 * Keeps one place of a waiting room in step with its occupant. enter() stores the member and fills
 * in his name, level, portrait and, where the slot has a list, the ready-made characters; leave()
 * drops him and shows the empty picture again. Bans and choices in the list go out through
 * callbacks with the team id, while master, ready and invite states come in through separate
 * setters.
 */
#include "client/modes/rooms/DungeonWaitingSlot.h"

#include <algorithm>
#include <utility>

#include "client/app/storage/ClientSaveData.h"
#include "client/hud/MainUI.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/PhotoWidget.h"
#include "data/characters/ChrData.h"
#include "data/characters/presets/MonsterPresetTable.h"
#include "engine/animation/Tween.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

AUTHORED(DungeonWaitingSlot, WidgetBase, empty,
         within(descRoot, portrait, tmp_name, tmp_level, Btn_Detail, Btn_Ban), optional(MasterMark),
         optional(LoadingIcon), optional(objPresetArrow), optional(objReady), optional(selectPreset))

void DungeonWaitingSlot::onCreate() {
    leads(Btn_Detail, {"OtherChrInfoWindow"}, [this] {
        if (MainUI::instance) MainUI::instance->showOtherChrInfo(teamId());
    });
    onClick(Btn_Ban, [this] {
        if (OnBanCallback) OnBanCallback(teamId());
    });
    if (selectPreset) listen(selectPreset->changed, [this](int32_t index) { OnPresetChanged(index); });
}

uint64_t DungeonWaitingSlot::teamId() const {
    return team ? team->teamId : 0;
}

// --- Who is there ---

void DungeonWaitingSlot::enter(ContentType contentType, std::shared_ptr<AvatarGuildSchema> member,
                               std::shared_ptr<PresetInfo> preset, std::function<void(uint64_t)> onBan) {
    // The member must not be null, as his name is read at once. He and his preset are stored first
    // because FillPreset() below looks at both.
    team = std::move(member);
    presetInfo = std::move(preset);
    OnBanCallback = std::move(onBan);
    empty->setActive(false);
    descRoot->setActive(true);
    tmp_name->setText(team->teamName);
    GUIHelper::setLevel(tmp_level, team->level);
    portrait->Set(team.get());
    // FillPreset() uses the list without a test of its own, hence the check here.
    if (selectPreset) FillPreset(contentType);
}
void DungeonWaitingSlot::leave() {
    team = nullptr;
    presetInfo = nullptr;
    empty->setActive(true);
    descRoot->setActive(false);
}

// An empty slot has id 0, so the mark asks for a team as well. The ban button needs no such test,
// for it lies within descRoot, which leave() hides.
void DungeonWaitingSlot::Refresh(bool isMaster, uint64_t masterId) {
    EngineHelper::setActive(MasterMark, team && teamId() == masterId);
    EngineHelper::setActive(Btn_Ban, isMaster && teamId() != masterId);
}

void DungeonWaitingSlot::SetInviteLoading(bool active) {
    if (!LoadingIcon) return;
    LoadingIcon->setActive(active);
    // A former turn is stopped and the icon set upright first, so two endless turns never run on
    // it together.
    if (turning_) turning_->stop();
    LoadingIcon->setLocalRotation(Quaternion::identity);
    if (active)
        turning_ = Tween::turn(LoadingIcon, {0, 0, 360}, 2.5f, {.ease = Ease::Linear, .endless = true});
}

// --- What he plays ---

void DungeonWaitingSlot::FillPreset(ContentType contentType) {
    const auto* const offered = Data::MonsterPresetTable()->getMonsterPresets(contentType);
    if (!offered) return;
    // A copy, because the filter below removes characters without a hero row and must not touch
    // the table's own list.
    presets_ = *offered;
    std::erase_if(presets_, [](const auto* each) {
        const ChrData* const row = Data::GetChrData(each->raceType);
        return !row || !row->hero();
    });
    selectPreset->object()->setActive(!presets_.empty());
    if (presets_.empty()) return;
    std::vector<Dropdown::Option> options;
    for (const MonsterPresetData* const each : presets_) {
        options.push_back({format("{0}\n<size=12><color=yellow>Lv.{1}",
                                  MonsterDescTool::BuildName(each->raceType), each->level),
                           MonsterDescTool::GetPortraitSprite(each->raceType)});
    }
    selectPreset->setOptions(std::move(options));
    // Options and presets_ share one order, so a position in one is an index in the other: the
    // third preset gives 2. Without a preset, or with one not on offer, the first entry is shown.
    const auto mine = std::ranges::find_if(
        presets_, [this](const auto* each) { return presetInfo && each->id == presetInfo->presetId.get(); });
    selectPreset->setQuietly(mine == presets_.end() ? 0 : static_cast<int32_t>(mine - presets_.begin()));
    selectPreset->interactable = teamId() == Session::teamId();
}

void DungeonWaitingSlot::OnPresetChanged(int32_t index) {
    if (index < 0 || index >= std::ssize(presets_)) return;
    // A new object instead of a change in the old one, which came in as a shared pointer and may
    // have other holders.
    presetInfo = std::make_shared<PresetInfo>();
    presetInfo->presetId = presets_[static_cast<std::size_t>(index)]->id;
    presetInfo->skillTypes = ClientSaveData::GetSkillPresetSelected(presetInfo->presetId.get());
    if (OnPresetChangedCallback) OnPresetChangedCallback(teamId(), *presetInfo);
}
void DungeonWaitingSlot::SetReady(bool ready) {
    EngineHelper::setActive(objReady, ready);
    if (!selectPreset) return;
    // FillPreset() unlocks the player's own list whatever his readiness, so SetReady() has to come
    // after enter(). A list that gets locked while open is closed too.
    selectPreset->interactable = !ready && teamId() == Session::teamId();
    if (!selectPreset->interactable) selectPreset->close();
}
void DungeonWaitingSlot::ActivePresetIcon(bool active) {
    if (selectPreset) EngineHelper::setActive(objPresetArrow, active);
}

} // namespace game
