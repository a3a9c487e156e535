/*
 * Reads the buffs that items start, spreads their healing over time and ranks two rows by what
 * they give. getBuffs works on a copy of the units, while Compare weighs the amounts as the rows
 * state them, before any division by the duration.
 */
#include "data/items/sets/ItemSkillTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

List<SkillBuffUnit> ItemSkillData::getBuffs() const {
    List<SkillBuffUnit> units = buffs;
    // Without a positive duration there is nothing to divide by, so the amounts stay whole.
    if (units.empty() || duration <= 0) return units;
    for (SkillBuffUnit& unit : units.edit()) {
        const bool heals =
            unit.abilityType == MonsterAbilityType::HpHeal || unit.abilityType == MonsterAbilityType::MpHeal;
        // A total of 300 over 10 seconds becomes 30 a second.
        if (heals) unit.amount.val /= duration;
    }
    return units;
}

bool ItemSkillData::cells(CSVCells& c) {
    c(id);
    if (id == 0) return false;
    c(buffType);
    c(seq);
    c(icon);
    c(cooltime);
    c(duration);
    c(saveToDB);
    c(removeOnPkDeath);
    c(pkKillReward);
    c.rest(buffs, [&](SkillBuffUnit& unit) {
        Maybe<Amount> amount;
        // Writing fills the amount beforehand. Reading starts with none, so a unit whose amount
        // cell is absent is refused even if it names an ability.
        if (!c.reading()) amount = unit.amount;
        c(unit.abilityType);
        c(amount);
        unit.amount = *amount;
        return !unit.empty() && amount.present();
    });
    if (c.reading()) effPath = EffectPath::createItemSkill(id);
    return true;
}

void ItemSkillData::sync(ISynchronizer& s) {
    s.sync("effPath", effPath);
    s.sync("id", id);
    s.sync("buffType", buffType);
    s.sync("seq", seq);
    s.sync("icon", icon);
    s.sync("cooltime", cooltime);
    s.sync("duration", duration);
    s.sync("saveToDB", saveToDB);
    s.sync("removeOnPkDeath", removeOnPkDeath);
    s.sync("pkKillReward", pkKillReward);
    s.sync("buffs", buffs);
}

int32_t ItemSkillTable::Compare(int32_t x, int32_t y) const {
    const ItemSkillData* const xData = Get(x);
    const ItemSkillData* const yData = Get(y);
    if (!xData || !yData) return (xData ? 1 : 0) - (yData ? 1 : 0);
    SkillBuffUnit xBuf, yBuf;
    if (!FindSameBuf(*xData, *yData, xBuf, yBuf)) return x - y;
    const Amount &a = xBuf.amount, &b = yBuf.amount;
    // Values of different amount types are not comparable, so the order of the types decides.
    if (a.type != b.type) return static_cast<int32_t>(a.type) - static_cast<int32_t>(b.type);
    return a.val < b.val ? -1 : a.val > b.val;
}

bool ItemSkillTable::FindSameBuf(const ItemSkillData& xData, const ItemSkillData& yData, SkillBuffUnit& xBuf,
                                 SkillBuffUnit& yBuf) {
    // The order of xData decides which shared ability is first. Without a match, xBuf and yBuf
    // stay untouched.
    for (const SkillBuffUnit& ofX : xData.buffs) {
        for (const SkillBuffUnit& ofY : yData.buffs) {
            if (ofX.abilityType != ofY.abilityType) continue;
            xBuf = ofX;
            yBuf = ofY;
            return true;
        }
    }
    return false;
}

} // namespace game
