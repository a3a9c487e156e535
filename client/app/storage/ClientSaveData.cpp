/*
 * Reads and writes the choices whose keys are put together at run time, one for each enum value or
 * preset. Getter and setter share a name pattern and so arrive at the same key; changing a pattern
 * abandons what players have saved under it. The mark for event images differs: it has one fixed
 * key and stores a day.
 */
#include "client/app/storage/ClientSaveData.h"

#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/abilities/MonsterAbilityType.h"

namespace game::ClientSaveData {

namespace {

constexpr std::string_view eventImages = "DontShowEventImagesToday";
constexpr SaveDataField<int32_t> eventImagesHiddenOnDay(eventImages);

int32_t today() {
    return TimeUtil::Now().toLocal().day();
}

// Fields that exist once for each of something, such as each kind of list. Their names have a place for it.
template <class T, class Of>
T get(std::string_view name, const Of& of, T defval = {}) {
    // The field is made for this one read, as the formatted name lasts no longer than this
    // expression. For preset "3" the name is "SkillPresetSelected_3".
    return SaveDataField<T>(format(name, of), defval).get();
}
template <class T, class Of>
void set(std::string_view name, const Of& of, const T& value) {
    SaveDataField<T>(format(name, of)).set(value);
}

constexpr std::string_view targets = "TargetSelectOption_{0}";
constexpr std::string_view collectionFilter = "CollectionStatFilterSelected_{0}";
constexpr std::string_view stoneFilter = "BrekStoneStatFilterSelected_{0}";
constexpr std::string_view skillPreset = "SkillPresetSelected_{0}";

} // namespace

bool GetDontShowEventImagesToday() {
    return eventImagesHiddenOnDay.get() == today();
}
void SetDontShowEventImagesToday(bool hidden) {
    // On the 14th this saves "14", which equals today() until the local date moves on.
    SetString(eventImages, hidden ? toText(today()) : "");
}

bool GetTargetSelectOption(TargetSelectOption option) {
    // Targets are shown until the player turns them off, hence the default of true.
    return get(targets, option, true);
}
void SetTargetSelectOption(TargetSelectOption option, bool val) {
    set(targets, option, val);
}

bool GetCollectionStatFilterSelected(MonsterAbilityType type) {
    return get<bool>(collectionFilter, type);
}
void SetCollectionStatFilterSelected(MonsterAbilityType type, bool selected) {
    set(collectionFilter, type, selected);
}
bool GetBrekStoneStatFilterSelected(MonsterAbilityType type) {
    return get<bool>(stoneFilter, type);
}
void SetBrekStoneStatFilterSelected(MonsterAbilityType type, bool selected) {
    set(stoneFilter, type, selected);
}

List<int32_t> GetSkillPresetSelected(const std::string& presetId) {
    // Without this the bare prefix "SkillPresetSelected_" would be read as a key.
    if (presetId.empty()) return {};
    return get<std::vector<int32_t>>(skillPreset, presetId);
}
void SetSkillPresetSelected(const std::string& presetId, const std::vector<int32_t>& selecteds) {
    set(skillPreset, presetId, selecteds);
}

} // namespace game::ClientSaveData
