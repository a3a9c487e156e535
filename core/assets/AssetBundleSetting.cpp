/*
 * Holds the default table of asset groups and answers which group a path or a bundle name belongs
 * to. Both questions go through one search for the longest group name at the start of the text;
 * they differ in the separator, '/' for paths and '_' for bundle names, and in the groups they
 * accept. The answers are pointers, references and views into the public list, so changing that
 * list can leave earlier answers dangling.
 */
#include "core/assets/AssetBundleSetting.h"

#include <algorithm>

#include "core/text/TextUtil.h"

namespace game {

namespace {

// A bundle listed by name is found before name prefixes are tried, so "map_common" lands in
// "predownload" and "map_vexa_field_1" in "mappre", although both begin with "map_". An unlisted
// "map_x" falls to "map" and comes on demand.
std::vector<AssetGroupDefinition> defaultGroups() {
    using enum AssetGroupType;
    using enum DeliveryMode;
    // clang-format off
    return {
        {"predownload", Essencial, InstallTime, {"map_common", "shaders", "font", "npc_n030"}},
        {"mappre", Scene | Essencial, InstallTime, {
            "map_createscene", "map_selectscene", "map_startcinemascene",
            "map_vexa_field_1", "map_vexa_field_1_battlestages",
            "map_loadingscene",
            "map_vexa_squarer", "map_vexa_squarer_battlestages",
            "map_vexa_field_2", "map_vexa_field_2_battlestages",
            "map_vexa_field_3", "map_vexa_field_3_battlestages",
            "map_vexa_field_4", "map_vexa_field_4_battlestages",
            "map_vexa_field_5", "map_vexa_field_5_battlestages",
            "map_vexa_topdungeon1", "map_vexa_topdungeon1_battlestages",
            "map_vexa_map_castlewarb", "map_vexa_map_castlewarb_battlestages",
            "map_vexa_guildpvpdungeon16", "map_vexa_guildpvpdungeon16_battlestages",
            "map_vexa_pvpdungeon1", "map_vexa_pvpdungeon1_battlestages",
            "map_vexa_add1_goldmine", "map_vexa_add1_goldmine_battlestages"}},
        {"voicepre", Scene | Essencial, InstallTime, {
            "voice_210322", "voice_chrselect", "voice_chrskill", "voice_npcbaloon", "voice_prologue",
            "voice_questvoicemain_f1", "voice_questvoicemain_f2", "voice_questvoicemain_f3",
            "voice_questvoicemain_f4", "voice_questvoicemain_f5"}},
        {"icon", SubFolder | SpriteAtlas | Essencial, InstallTime, {}},
        {"voice", SubFolder, OnDemand, {}},
        {"characters", SubFolder | Essencial, InstallTime, {}},
        {"costumeset", SubFolder, InstallTime, {}},
        {"accessory", SubFolder | Essencial, InstallTime, {}},
        {"monster_edda", SubFolder | Essencial, InstallTime, {}},
        {"monster", SubFolder | Essencial, InstallTime, {}},
        {"npc_edda", SubFolder, InstallTime, {}},
        {"npc_iris", SubFolder, InstallTime, {}},
        {"npc", SubFolder, InstallTime, {}},
        {"pet", SubFolder, InstallTime, {}},
        {"vehicle", SubFolder, InstallTime, {}},
        {"weapon", SubFolder | Essencial, InstallTime, {}},
        {"effect", Essencial, InstallTime, {}},
        {"cab", CAB | Essencial, InstallTime, {}},
        {"minimap", Essencial, InstallTime, {}},
        {"ui", Essencial, InstallTime, {"ui"}},
        {"sound_bgm", SubFile, OnDemand, {"sound_bgm"}},
        {"sound", Essencial, InstallTime, {"sound", "sound_210210", "sound_new", "sound_update"}},
        {"story", None, OnDemand, {"story"}},
        {"map", Scene, OnDemand, {}},
    };
    // clang-format on
}

bool isNested(const AssetGroupDefinition& group) {
    return group.UseSubFolders() || group.UseSubFiles();
}
bool isAny(const AssetGroupDefinition&) {
    return true;
}

// The group with the longest name that stands before the separator at the start of the text, in any case.
const AssetGroupDefinition* longestGroup(const std::vector<AssetGroupDefinition>& groups,
                                         std::string_view text, char separator,
                                         bool (*accept)(const AssetGroupDefinition&)) {
    const AssetGroupDefinition* longest = nullptr;
    for (const AssetGroupDefinition& group : groups) {
        const std::size_t length = group.Name.size();
        // The order of the list does not matter for names of different length: "monster_edda_x"
        // matches both "monster" and "monster_edda", and the longer one stays. Between equal names
        // the first accepted one wins.
        if (longest && length <= longest->Name.size()) continue;
        // The length test must come first, as it keeps text[length] inside the text. A text that
        // is just the group's name, with no separator behind it, does not match.
        const bool named = length < text.size() && text[length] == separator &&
                           equalsIgnoreCase(text.substr(0, length), group.Name);
        // A group that is not accepted does not become the longest, so it cannot hide a shorter
        // one that is.
        if (named && accept(group)) longest = &group;
    }
    return longest;
}

} // namespace

const AssetGroupDefinition AssetBundleSetting::rootGroup{
    "root", AssetGroupType::Essencial, DeliveryMode::InstallTime, {}};

AssetBundleSetting::AssetBundleSetting() : nested_assetbundle(defaultGroups()) {}

// The result is spelled as in the list, not as in the path: "Icon/Etc/coin.png" gives "icon".
// "Effect/a.png" gives an empty view, because that group has neither the folder nor the file flag.
std::string_view AssetBundleSetting::IsNestedAssetPath(std::string_view path) const {
    const AssetGroupDefinition* group = longestGroup(nested_assetbundle, path, '/', &isNested);
    return group ? std::string_view(group->Name) : std::string_view();
}

// Unlike the prefix search, this one minds letter case.
const AssetGroupDefinition* AssetBundleSetting::GetGroup(std::string_view groupName) const {
    const auto group = std::ranges::find(nested_assetbundle, groupName, &AssetGroupDefinition::Name);
    return group == nested_assetbundle.end() ? nullptr : &*group;
}

// Listed names must match exactly, letter case included, and win over prefixes. "ui_shop" is in no
// list and goes to "ui" by its prefix; a name that fits nowhere gets rootGroup, so callers need no
// null check.
const AssetGroupDefinition& AssetBundleSetting::GetGroupByBundleName(std::string_view assetBundleName) const {
    for (const AssetGroupDefinition& group : nested_assetbundle) {
        const std::vector<std::string>& names = group.SpecifiedBundelsNames;
        if (std::ranges::find(names, assetBundleName) != names.end()) return group;
    }
    const AssetGroupDefinition* group = longestGroup(nested_assetbundle, assetBundleName, '_', &isAny);
    return group ? *group : rootGroup;
}

// True where the build compresses but the device does not keep it so. With the default settings
// "voice" gives true, "map" false because scenes stay compressed, and "ui" false because essential
// bundles are built uncompressed; CompressAllBundleFiles turns "ui" to true.
bool AssetBundleSetting::ShouldRecompress(const AssetGroupDefinition* group) const {
    return !group || (ShouldBuildCompressed(*group) && !group->UseCompressed());
}

} // namespace game
