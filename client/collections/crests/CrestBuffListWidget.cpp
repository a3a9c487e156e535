/*
 * Fills two lists: what the collected crests add to each ability, and what each further complete
 * line gives. Both widgets read the player's collection anew on every DoInvalidate and hand the
 * grid their data with a function that fills a row. The first groups crests by ability and lets
 * the row add them up; the second shows every step from the table and marks those already reached.
 */
#include "client/collections/crests/CrestBuffListWidget.h"

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CrestBuffTable.h"

namespace game {

AUTHORED(CrestBuffListItem, Component, icon, tmp_abilname, tmp_val)
AUTHORED(CrestBuffListWidget, WidgetBase, rows<CrestBuffListItem>(grid), optional(nothing))
AUTHORED(CrestBingoBuffListItem, Component, optional(HorizontalIcon), optional(VerticalIcon),
         optional(DigonalIcon), bingoSign, tmp_bingoCount, uncompColor, compColor, abilIcon, tmp_abilname,
         tmp_val)
AUTHORED(CrestBingoBuffListWidget, WidgetBase, rows<CrestBingoBuffListItem>(grid), title, allBingoTitle)

using EngineHelper::setActive;

// --- What crests give ---

void CrestBuffListItem::Set(const RaceType& race, MonsterAbilityType type,
                            const std::vector<const CrestBuffData*>& crests) {
    // Just a start value: SameType takes the crest's amount as its pattern, so the first crest
    // replaces the rate. Raw values are added, 3 and 5 giving 0 + 3 and then 3 + 5 = 8, which
    // needs crests of one ability to share one type of amount. The last crest's type is the one
    // shown.
    Amount sum = Amount::Rate(0);
    for (const CrestBuffData* const crest : crests) {
        sum = Amount::SameType(crest->buff.amount, sum.val + crest->buff.amount.val);
    }
    MonsterDescTool::setAbilityIcon(icon, type);
    tmp_abilname->setText(MonsterDescTool::BuildAbilityTypeName(race, type));
    tmp_val->setText(MonsterDescTool::BuildAmount(sum));
}

void CrestBuffListWidget::DoInvalidate() {
    Dictionary<MonsterAbilityType, std::vector<const CrestBuffData*>> byAbility; // in first-seen order
    for (const auto& [id, crestId] : mine().collection.collected) {
        // collected holds other kinds of collections too, whose values are not crest ids.
        if (CollectionInfo::GetCollectionTableType(id) != CollectionTableType::Crest) continue;
        // An ability gets its key only once a crest with a row is found, so an empty dictionary
        // means that there is nothing to list.
        if (const CrestBuffData* const crest = Data::CrestBuffTable()->Get(crestId))
            byAbility[crest->buff.abilityType].push_back(crest);
    }
    setActive(nothing, byAbility.size() == 0);
    grid->SetData<CrestBuffListItem>(byAbility, [](const auto& group, CrestBuffListItem& row) {
        row.Set(mine().raceType(), group.first, group.second);
    });
}

// --- What lines give ---

void CrestBingoBuffListItem::showKind(CrestBingoType kind) {
    // A step without a kind of its own borrows the diagonal icon, so one icon is switched on for
    // each of the four kinds.
    const bool isAny = kind == CrestBingoType::None;
    setActive(VerticalIcon, kind == CrestBingoType::Vertical);
    setActive(HorizontalIcon, kind == CrestBingoType::Horizontal);
    setActive(DigonalIcon, kind == CrestBingoType::Diagonal || isAny);
}

void CrestBingoBuffListItem::Set(const RaceType& race, const CrestTable::BingoUnit& unit, bool completed) {
    showKind(unit.bingoType);
    setActive(bingoSign, completed);
    // line counts from 0 and players count from 1.
    tmp_bingoCount->setText(toText(unit.line + 1));
    tmp_bingoCount->color = tmp_abilname->color = completed ? compColor : uncompColor;
    MonsterDescTool::setAbilityIcon(abilIcon, unit.buff.abilityType);
    tmp_abilname->setText(MonsterDescTool::BuildAbilityTypeName(race, unit.buff.abilityType));
    tmp_val->setText(MonsterDescTool::BuildAmount(unit.buff.amount));
}

void CrestBingoBuffListWidget::DoInvalidate() {
    const bool isAllBingo = mine().GetCrestAllBingo();
    setActive(title, !isAllBingo);
    setActive(allBingoTitle, isAllBingo);
    const int32_t lines = mine().collection.GetCrestBingoCount(CrestBingoType::None, Data::CrestBuffTable());
    grid->SetData<CrestBingoBuffListItem>(
        Data::CrestTable()->GetCrestBingoBuffList(),
        [lines](const CrestTable::BingoUnit& unit, CrestBingoBuffListItem& row) {
            row.Set(mine().raceType(), unit, lines > unit.line);
        });
}

} // namespace game
