#pragma once

#include "client/tools/scenarios/TestScenarioBase.h"
#include "data/items/ItemSlotType.h"
#include "data/skills/ShortcutSlotIdx.h"

namespace game {

class CharacterWindow;

// Dresses the character in what he has, and sells what he then needs no more.
class TestScenario_AutoEquip : public TestScenarioBase {
public:
    Routine DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) override;
    COMPONENT

protected:
    // Costumes, what is for others, and what is no better than what he wears; no stacks.
    Routine sellTheRest();
    static bool isUseless(const ItemSchema& item);

private:
    Routine pick(Ref<CharacterWindow> window, std::shared_ptr<ItemSchema> item);
};

// The same with the best that there is for his level, and with the context's potions in quick slots, which
// use them by themselves.
class TestScenario_CheatEquips : public TestScenario_AutoEquip {
public:
    Routine DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) override;
    COMPONENT

private:
    Routine GetPotionAndSet(ItemType type, int32_t count, ShortcutSlotIdx slot, bool autoUse);
    Routine getBest(ItemSlotType slot, std::shared_ptr<Context> context);

    std::vector<uint64_t> ids_; // of what he has got to wear
};

} // namespace game
