#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "data/characters/presets/PresetInfo.h"

namespace game {

class MonsterInfo;
class MonsterPresetData;
class SkillData;
class SkillIconWidget;

// A skill that can be chosen.
class SkillPresetSelectItem : public Component {
public:
    Ref<SkillIconWidget> icon;
    Ref<Label> skillName;
    Ref<SceneObject> selected;

    void Set(const SkillData& skill, bool isSelected);
    COMPONENT
};

// What a skill does at its highest level, for a ready-made character.
class CompetitionSkillInfoWidget : public WidgetBase {
public:
    Ref<SkillIconWidget> icon;
    Ref<Label> tmp_name, tmp_desc, tmp_mp, tmp_cooltime;

    void Set(const std::shared_ptr<MonsterInfo>& monster, const SkillData* skill); // null hides it
    COMPONENT
};

// The skills that the player brings to a match, in their slots. The device remembers them for each class.
class SkillPresetSelectWidget : public WidgetBase {
public:
    using Apply = std::function<void(const PresetInfo& preset)>;

    Ref<SmartGrid> grid;
    std::vector<Ref<SkillIconWidget>> selectedIcons; // the slots
    Ref<CompetitionSkillInfoWidget> skillInfoWidget;
    Ref<Button> btnApply, btnClose;

    // Both may be called long after: `apply` also once the panel is closed and the player has then said yes.
    void Show(const std::string& presetId, Apply apply, std::function<void()> closed);
    using WidgetBase::Show;
    void OnClose();
    std::ptrdiff_t mostSkills(const std::string& presetId); // that this class can bring

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    const std::vector<const SkillData*>& skillsOf(const MonsterPresetData& preset);
    const SkillData* find(int32_t skillType) const; // null when it is not offered
    void ToggleSelected(const SkillData* skill);
    void SetSkillInfo(const SkillData* skill);  // null hides it
    bool AddToSelected(int32_t skillType);      // false when all slots are full
    bool RemoveFromSelected(int32_t skillType); // false when it is not chosen
    static void save(const PresetInfo& preset, const Apply& apply);

    const MonsterPresetData* presetData_ = nullptr;
    std::vector<const SkillData*> skills_;
    std::map<std::string, std::vector<const SkillData*>> offered_; // by preset, once it was asked for
    std::vector<int32_t> selecteds_;                               // by slot, 0 for an empty one
    std::shared_ptr<MonsterInfo> monsterInfo_;
    bool isDirty_ = false; // something is not applied yet
    Apply onApply_;
    std::function<void()> onClose_;
};

} // namespace game
