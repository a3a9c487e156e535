/*
 * Keeps a list of waiting points for each field, without a timer: every query first drops what has
 * expired in the lists it looks at. So queries change the map, and pointers from GetCooltimes last
 * only until their field is erased.
 */
#include "state/HarvestInfo.h"

#include <algorithm>

#include "core/time/TimeUtil.h"

namespace game {

void HarvestInfo::AddCooltime(std::string_view fieldId, uint64_t npcUid, float cooltime) {
    AddCooltime(cooltimes[std::string(fieldId)], npcUid, cooltime);
}

bool HarvestInfo::IsInCooltime(std::string_view fieldId, uint64_t npcUid) {
    const Cooltimes* const list = GetCooltimes(fieldId);
    return list && std::ranges::find(*list, npcUid, &HarvestCooltime::npcUid) != list->end();
}

const HarvestInfo::Cooltimes* HarvestInfo::GetCooltimes(std::string_view fieldId) {
    const auto field = cooltimes.find(fieldId);
    if (field == cooltimes.end()) return nullptr;
    // A list that has just run empty takes its field with it, so callers get null rather than an
    // empty list.
    if (!UpdateCooltimeList(field->second, TimeUtil::GetCurrentUSec())) return &field->second;
    cooltimes.erase(field);
    return nullptr;
}

bool HarvestInfo::IsEmpty() {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    bool isEmpty = true;
    // The &= doesn't short-circuit, so later lists are pruned too.
    for (auto& [fieldId, list] : cooltimes) isEmpty &= UpdateCooltimeList(list, now);
    if (isEmpty) cooltimes.clear(); // all fields or none
    return isEmpty;
}

void HarvestInfo::AddCooltime(Cooltimes& list, uint64_t npcUid, float cooltime) {
    // One entry a point: the new time replaces the old, even a longer one.
    std::erase_if(list, [&](const HarvestCooltime& point) { return point.npcUid == npcUid; });
    list.push_back({npcUid, TimeUtil::CalcElapsedUSecBySeconds(cooltime)});
}

bool HarvestInfo::IsInCooltime(Cooltimes& list, uint64_t npcUid) {
    UpdateCooltimeList(list, TimeUtil::GetCurrentUSec());
    return std::ranges::find(list, npcUid, &HarvestCooltime::npcUid) != list.end();
}

bool HarvestInfo::UpdateCooltimeList(Cooltimes& list, uint32_t now) {
    // A point with until 100 is free again at 100, not at 101.
    std::erase_if(list, [&](const HarvestCooltime& point) { return point.until <= now; });
    return list.empty();
}

} // namespace game
