/*
 * Draws random crests by weight and applies their buffs. OnPostLoadData groups the crests by
 * colour and sums their probabilities; GetRandomBuff draws a colour by that sum and then a crest
 * within it. The groups hold pointers to the table's rows, so they are built anew on each load.
 */
#include "data/collections/CrestBuffTable.h"

#include <algorithm>

#include "core/random/MersenneTwister.h"
#include "core/random/RandomSelector.h"
#include "data/csv/CSVCells.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

bool CrestBuffData::cells(CSVCells& c) {
    c(id);
    if (id == 0) return false;
    c(texture);
    c(color);
    c(probability);
    c(buff.abilityType);
    c(buff.amount);
    return true;
}

void CrestBuffData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("texture", texture);
    s.sync("color", color);
    s.sync("probability", probability);
    s.sync("buff", buff);
}

void CrestBuffTable::ListByColor::Add(const CrestBuffData& crest) {
    list.push_back(&crest);
    probabilty += crest.probability;
}

const CrestBuffData* CrestBuffTable::ListByColor::PickRandom(MersenneTwister& random) const {
    const auto* const picked = RandomSelector::select(random, probabilty, list, &CrestBuffData::probability);
    return picked ? *picked : nullptr;
}

const CrestBuffTable::ListByColor* CrestBuffTable::PickRandomColor(MersenneTwister& random) const {
    const float place = random.NextFloat() * totalProbabilty_;
    return RandomSelector::elementAt(place, listsByColor_, &ListByColor::probabilty);
}

// The two draws together give a crest its own share of the total. With crests of 1 and 3 in one
// colour and one of 4 in another, the crest of 3 gets 4/8 * 3/4 = 3/8.
int32_t CrestBuffTable::GetRandomBuff(MersenneTwister& random) const {
    const ListByColor* const crests = PickRandomColor(random);
    const CrestBuffData* const picked = crests ? crests->PickRandom(random) : nullptr;
    return picked ? picked->id : 0;
}

void CrestBuffTable::ApplyStaticBuff(MonsterInfo& info, int32_t id) const {
    if (const CrestBuffData* const crest = Get(id)) info.addStaticBufs(crest->buff);
}

void CrestBuffTable::OnPostLoadData(bool) {
    listsByColor_.clear();
    totalProbabilty_ = 0;
    for (const CrestBuffData* crest : datas) {
        auto crests = std::ranges::find(listsByColor_, crest->color, &ListByColor::color);
        if (crests == listsByColor_.end()) {
            // Inserting may move the vector's elements, so the iterator that insert returns has to
            // replace the old one.
            crests = listsByColor_.insert(crests, ListByColor{.color = crest->color});
        }
        crests->Add(*crest);
    }
    for (const ListByColor& crests : listsByColor_) totalProbabilty_ += crests.probabilty;
}

} // namespace game
