/*
 * Times the search for collections to announce, over a large set of collections and a filled bag.
 * ManyBadges builds the data, the session and one registered badge for each collection type, and
 * takes the session and the scenes down again at its end. BadgePass fills CollectionNotifierCache
 * once and then times the checks of NotifierManager; CollectionCache times the filling itself.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/support/ManyCollections.h"
#include "client/collections/sets/CollectionNotifierWidget.h"
#include "client/net/session/Session.h"
#include "client/news/CollectionNotifierCache.h"
#include "core/generic/EnumUtil.h"
#include "data/items/ItemTable.h"
#include "engine/objects/Scenes.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// 3,000 collections of three things each, and a bag with 1,000 items that serve for some of them. All of them
// may be complete: then there is nothing to find, and nothing stops the search.
class ManyBadges {
public:
    explicit ManyBadges(bool needsNone = false) {
        Scenes::clear();
        Session::init().teamInfo = std::make_shared<TeamInfo>();
        TeamInfo& mine = *Session::getTeamInfo();
        mine.team.raceType = "Crusader";
        std::vector<ItemType> types;
        for (const ItemData* const item : Data::ItemTable()->GetAll()) {
            if (item->isEquip()) types.push_back(item->id);
        }
        addCollections(3000, [&](CollectionData& row) {
            row.type = row.id % 2 == 0 ? CollectionType::Costume : CollectionType::Item;
            for (int32_t i = 0; i < 3; ++i) {
                CollectionMaterial& material = row.materials.emplace_back();
                // Neighbouring collections start five types apart and take three in a row,
                // wrapping at the end: collection 7 uses places 35, 36 and 37 of types, if there
                // are that many.
                material.matId = toText(types[static_cast<std::size_t>(row.id * 5 + i) % types.size()]);
                material.count = 2;
            }
            if (needsNone) mine.addCollectionsCompleted(row.id, 0);
        });
        for (uint64_t id = 1; id <= 1000; ++id) {
            const auto item = std::make_shared<ItemSchema>(id, 7);
            // The bag gets only types from the first half of the list. With 40 types, item 25 has
            // the type at place 5, while collection 5, with places 25 to 27, finds nothing in the
            // bag.
            item->type = static_cast<int32_t>(types[id % (types.size() / 2)]);
            mine.inventory.addItem(item);
        }
        for (const CollectionType type : EnumUtil<CollectionType>::GetValues()) {
            auto* const badge = SceneObject::create("tab")->add<CollectionNotifierWidget>();
            badge->types = {NotifyType::Collection};
            badge->collectionType = type;
            badge->notifyIcon = SceneObject::create("icon", badge->object());
            badge->Register();
        }
    }
    ~ManyBadges() {
        Session::release();
        Scenes::clear();
    }

private:
    // Constructed before the constructor's body, which reads the item table, and destroyed after
    // the destructor's body.
    const SampleData data_;
};

void BadgePass(benchmark::State& state) {
    const ManyBadges badges(state.range(0) != 0);
    CollectionNotifierCache::OnInit(*Session::getTeamInfo());
    for (auto _ : state) {
        NotifierManager::CheckAll();
        NotifierManager::Update();
    }
}
BENCHMARK(BadgePass)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

// When a character comes into the game.
void CollectionCache(benchmark::State& state) {
    const ManyBadges badges;
    for (auto _ : state) {
        state.PauseTiming();
        // Emptied off the clock, so each timed OnInit starts from nothing.
        CollectionNotifierCache::Clear();
        state.ResumeTiming();
        CollectionNotifierCache::OnInit(*Session::getTeamInfo());
    }
}
BENCHMARK(CollectionCache)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
