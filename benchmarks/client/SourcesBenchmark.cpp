/*
 * Times two kinds of lookup: where an item can be obtained, and which recipes belong to which
 * materials. ModuleAlone provides the sample data, an empty team and the one module that is
 * measured; the benchmarks then add rows to the loaded tables where they need more. Obtaining is
 * measured twice, with the cache emptied before each question and with it left alone.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/support/Texts.h"
#include "client/app/modules/ModuleManager.h"
#include "client/inventory/sources/AcquirableInfoManager.h"
#include "client/inventory/sources/CraftInfoManager.h"
#include "data/craft/CraftTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/objects/Scenes.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestRegistry.h"

// Where things come from, and what they are good for.
namespace game {
namespace {

// The sample data and texts are members, so they are loaded before the constructor's body starts
// the module, and they are released only after the destructor's body has cleared the session and
// the scenes.
template <class Module>
class ModuleAlone {
public:
    ModuleAlone() {
        Scenes::clear();
        Session::init().teamInfo = std::make_shared<TeamInfo>();
        SceneObject::create("modules")->add<Component>()->start(ModuleManager::AddModule<Module>());
    }
    ~ModuleAlone() {
        Session::release();
        Scenes::clear();
    }

private:
    const SampleData data_;
    const Texts texts_;
};

// Adds so many fields, each with 40 monsters of 4 kinds, herbs, ore and a shop.
void addFields(int32_t count) {
    // Casting to a reference makes a wrong table type throw std::bad_cast here instead of giving a
    // null pointer.
    auto& fields = dynamic_cast<FieldTable&>(*Data::GetTable(typeid(FieldTable)));
    const auto point = [](NpcType type, const char* resource) {
        auto made = std::make_shared<NpcPointData>();
        made->npcType = type;
        made->resourceId = resource;
        made->shopCategory = type == NpcType::NpcShop ? StoreMenuCategory::NpcShop1 : StoreMenuCategory::None;
        return made;
    };
    for (int32_t i = 0; i < count; ++i) {
        const auto field = std::make_shared<FieldData>();
        field->id = "Field" + toText(i);
        field->type = BattleType::Field;
        field->setNpcs(std::vector{point(NpcType::Normal, ""), point(NpcType::Resource, "IronVein"),
                                   point(NpcType::Resource, "HealingHerbs"), point(NpcType::NpcShop, "")});
        for (int32_t monster = 0; monster < 40; ++monster) {
            auto& spawn = field->spawns.edit().emplace_back(std::make_shared<SpawnPointData>());
            // The last kind depends on the field: every tenth has wolves, in 10 of its 40 places.
            // Of 300 fields these are 0, 10, 20 and so on to 290, so 30 in all.
            const char* const kinds[] = {"WolfMeadow.Boar", "GoblinCamp.GoblinArcher",
                                         "GoblinCamp.GoblinShaman",
                                         i % 10 == 0 ? "WolfMeadow.Wolf" : "WolfMeadow.Boar"};
            spawn->spawnInfoId = kinds[monster % 4];
        }
        fields.Add(field);
    }
}

void BM_FirstAnswerWhereToObtain(benchmark::State& state) {
    const ModuleAlone<AcquirableInfoManager> module;
    // Gives 30 fields with wolves, the number that the check in the loop counts on. Fewer fields
    // would make it fail.
    addFields(300);
    const ItemType pelt = itemType("WolfPelt");
    for (auto _ : state) {
        // Without this only the first iteration would search; the others would get the remembered
        // answer.
        AcquirableInfoManager::invalideCache(pelt);
        if (AcquirableInfoManager::GetAcquirableDatasItem(pelt).size() < 30) state.SkipWithError("not found");
    }
}
BENCHMARK(BM_FirstAnswerWhereToObtain)->Unit(benchmark::kMicrosecond);

void BM_RepeatedAnswerWhereToObtain(benchmark::State& state) {
    const ModuleAlone<AcquirableInfoManager> module;
    // No fields are added here, so the answer covers the sample data alone, and from the second
    // iteration on the same question has been asked before.
    const ItemType pelt = itemType("WolfPelt");
    for (auto _ : state) benchmark::DoNotOptimize(AcquirableInfoManager::GetAcquirableDatasItem(pelt).size());
}
BENCHMARK(BM_RepeatedAnswerWhereToObtain);

void BM_IndexOf3000Recipes(benchmark::State& state) {
    const ModuleAlone<CraftInfoManager> module;
    auto& recipes = dynamic_cast<CraftTable&>(*Data::GetTable(typeid(CraftTable)));
    for (int32_t i = 0; i < 3000; ++i) {
        // The numbers start at a million, far from those of the materials, which stay below 400.
        CraftData& recipe = addRow(recipes, ItemType{1'000'000 + i});
        // Spreads the materials over 400 items, so that many recipes share each: recipe 150 needs
        // 150, 300, 450 % 400 = 50 and 600 % 400 = 200. Recipe 0 names item 0 four times.
        for (int32_t each = 0; each < 4; ++each)
            recipe.materials.emplace_back().type = ItemType{i * (each + 1) % 400};
    }
    // Logging in again is what repeats the work on the recipes, now over all the added ones.
    for (auto _ : state) CraftInfoManager::Instance->OnLogIn(*Session::getTeamInfo());
}
BENCHMARK(BM_IndexOf3000Recipes)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
