#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "data/characters/presets/PresetInfo.h"
#include "data/quests/ContentType.h"

namespace game {

class AvatarGuildSchema;
class MonsterPresetData;
class PhotoWidget;
class Tween;

// A place in a room where players wait for a battle: empty, or somebody with what he can do there.
class DungeonWaitingSlot : public WidgetBase {
public:
    Ref<SceneObject> empty, descRoot; // one of them
    Ref<PhotoWidget> portrait;
    Ref<Label> tmp_name, tmp_level;
    Ref<Button> Btn_Detail, Btn_Ban;
    // --- These may be absent ---
    Ref<SceneObject> MasterMark, LoadingIcon, objPresetArrow, objReady;
    Ref<Dropdown> selectPreset; // ready-made characters, among which he chooses his own

    std::shared_ptr<AvatarGuildSchema> team; // null while it is empty
    std::shared_ptr<PresetInfo> presetInfo;  // what he plays, or null
    std::function<void(uint64_t teamId)> OnBanCallback;
    std::function<void(uint64_t teamId, const PresetInfo& preset)> OnPresetChangedCallback;

    uint64_t teamId() const; // 0 while it is empty
    void enter(ContentType contentType, std::shared_ptr<AvatarGuildSchema> member,
               std::shared_ptr<PresetInfo> preset, std::function<void(uint64_t)> onBan);
    void leave();
    void Refresh(bool isMaster, uint64_t masterId); // whether the player is, and who
    void SetReady(bool ready);                      // then he cannot choose any more
    void ActivePresetIcon(bool active);
    void SetInviteLoading(bool active); // he has not answered yet

    void onCreate() override;
    COMPONENT

private:
    void FillPreset(ContentType contentType);
    void OnPresetChanged(int32_t index);

    std::vector<const MonsterPresetData*> presets_;
    Ref<Tween> turning_;
};

} // namespace game
