/*
 * Evaluates and builds a piecewise linear curve. A lookup finds the one section that holds the
 * value and extrapolates from its start, without summing those before it. That works because
 * AddSection stores the value reached so far in the new section, so sections must be added in
 * ascending order of limit.
 */
#include "data/abilities/AbilityReviseTable.h"

#include <algorithm>
#include <iterator>

#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {
constexpr AbilityReviseSection unrevised = {.limit = 0, .accumedValue = 0, .rate = 1};
}

void AbilityReviseSection::sync(ISynchronizer& s) {
    s.sync("limit", limit);
    s.sync("accumedValue", accumedValue);
    s.sync("rate", rate);
}

const AbilityReviseSection& AbilityReviseData::FindSection(float value) const {
    if (sections.empty()) return unrevised;
    const auto next = std::ranges::upper_bound(sections, value, {}, &AbilityReviseSection::limit);
    // A value equal to a limit belongs to the section that begins there.
    return next == sections.begin() ? *next : *std::prev(next);
}

void AbilityReviseData::AddSection(float limit, float rate) {
    std::vector<AbilityReviseSection>& list = sections.edit();
    if (list.empty()) list.push_back(unrevised);
    // After the unrevised section, limit 10 with rate 0.5 stores 10; limit 20 then stores 10 + 10
    // * 0.5 = 15.
    list.push_back({limit, list.back().Calc(limit), rate});
}

bool AbilityReviseData::Set(CSVLineReader& reader) {
    type = reader.ParseInt();
    while (true) {
        const float limit = reader.ParseFloat(-1);
        const float rate = reader.ParseFloat();
        if (limit < 0 || rate == 0) return true;
        AddSection(limit, rate);
    }
}

void AbilityReviseData::sync(ISynchronizer& s) {
    s.sync("type", type);
    s.sync("sections", sections);
}

} // namespace game
