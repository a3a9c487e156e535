/*
 * Derives names and items from a number alone, so that the same number gives the same item in
 * every run, while the remainders vary grade, rank, buffs, price and levels.
 */
#include "benchmarks/support/Items.h"

#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"

namespace game {

std::string itemName(int number) {
    // Number 7 gives Belt1 with the grade of value 1 + 7 % 4 = 4.
    return format("Belt{0}_{1}_shop", number / 5, EnumUtil<GradeType>::ToString(GradeType{1 + number % 4}));
}

ItemData makeItem(int number) {
    ItemData item;
    item.id = ItemType{number};
    item.grade = GradeType{1 + number % 4};
    item.groups = {{"Belt", format("Belt_{0}", number % 50)}};
    // The first of each five stands for all: 6 to 10 give 6, as (10 - 1) / 5 * 5 + 1 = 6.
    item.representativeId = ItemType{(number - 1) / 5 * 5 + 1};
    item.rank = number % 30;
    // From none to three, by the same remainder as the grade.
    item.buffs.resize(number % 4);
    for (ItemBuffOpInfo& buff : item.buffs) {
        buff.abilityType = MonsterAbilityType::MaxHp;
        buff.amount = Amount::Rate(number % 100 * 0.01f);
        buff.minStrengthen = number % 3;
    }
    item.slot = ItemSlotType::Acc_Belt;
    item.sellPrice = number * 37 % 100'000;
    item.reqLvMin = number % 100;
    item.reqLvMax = 100;
    item.level = number % 100;
    item.numRestoreStone = number % 10 * 0.25f;
    item.SetFlag(ItemFlag::NoTrade, number % 2 == 0);
    return item;
}

} // namespace game
