/*
 * Loads facial animations under keys made of group and name, and after each load indexes them by
 * group and then by name, so that FindGroup() needs no scan.
 */
#include "data/characters/looks/FacialAniTable.h"

#include "core/text/TextUtil.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {
constexpr int32_t textureCount = 3;
}

void TexEntry::sync(ISynchronizer& s) {
    s.sync("tex", tex);
    s.sync("duration", duration);
}

void FacialAni::SetId(std::string value) {
    const std::vector<std::string_view> parts = split(value, '.');
    group = parts[0];
    // A key without a dot becomes a group with an empty name, so "smile" comes back from GetId()
    // as "smile." with the dot added.
    name = parts.size() > 1 ? parts[1] : "";
}

bool FacialAni::cells(CSVCells& c) {
    c(group);
    c(name);
    c.multi(texlist, textureCount, [&](TexEntry& entry) {
        c(entry.tex);
        c(entry.duration);
        // An entry counts by its texture; a duration alone does not make one.
        return bool(entry.tex);
    });
    return !group.empty();
}

void FacialAni::sync(ISynchronizer& s) {
    s.sync("group", group);
    s.sync("name", name);
    s.sync("texlist", texlist);
}

void FacialAniTable::OnPostLoadData(bool) {
    tableByGroup_.clear();
    for (const FacialAni* ani : GetAll()) tableByGroup_[ani->group][ani->name] = ani;
}

} // namespace game
