/*
 * Completes the races after a load and lists the hero classes. OnPostLoadData first lets variants
 * inherit from their base and then collects the heroes' ids in row order. GetAllChrs builds its
 * own list on the first request, under a mutex, and hands out copies of it.
 */
#include "data/characters/ChrTable.h"

#include <algorithm>

#include "sync/ISynchronizer.h"

namespace game {

namespace {

// A race "Wolf@boss" is a variant of "Wolf" and has all of it that it does not name itself.
void inheritFromBase(ChrData& variant) {
    const std::string& name = variant.id.rtype();
    const std::size_t end = name.find('@');
    if (end == std::string::npos) return;
    const RaceType base(name.substr(0, end));
    // Just unset references are filled: "Wolf@boss" with skillId "Bear" keeps "Bear" and takes
    // "Wolf" for the other two. Left unset, they would resolve to the variant's own id.
    for (RaceType* const reference : {&variant.seqId, &variant.skillId, &variant.modelId}) {
        if (*reference == RaceType::None) *reference = base;
    }
}

} // namespace

std::vector<const ChrData*> ChrTable::GetAllChrs(bool isManager) const {
    const std::lock_guard guard(allChrsMutex_);
    if (allChrs_) return *allChrs_;
    std::vector<const ChrData*>& chrs = allChrs_.emplace();
    for (const ChrData* chr : GetAll()) {
        const bool hidden = std::ranges::find(chr->tags, "DEV") != chr->tags.end();
        if (chr->hero() && (isManager || !hidden)) chrs.push_back(chr);
    }
    std::ranges::stable_sort(chrs, {}, &ChrData::heroIdx);
    return chrs;
}

void ChrTable::OnPostLoadData(bool loadFromTable) {
    // The kept list points to rows and reflects the heroes of the earlier load.
    allChrs_.reset();
    if (loadFromTable) {
        // The rows have their numbers by now; the reset makes the next reading start at 1 again.
        ChrData::ClearHeroIdxSeed();
        for (ChrData* chr : datas) inheritFromBase(*chr);
    }
    heroDatas.clear();
    for (const ChrData* chr : GetAll()) {
        if (chr->hero()) heroDatas.push_back(chr->id);
    }
}

void ChrTable::sync(ISynchronizer& s) {
    DataTable::sync(s);
    s.sync("heroDatas", heroDatas);
}

} // namespace game
