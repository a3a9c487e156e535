#include "data/abilities/MasteryTable.h"

#include <algorithm>
#include <tuple>

#include "core/containers/ContainerExtention.h"
#include "data/abilities/RaceKey.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

bool MasteryBuf::Read(CSVLineReader& reader) {
    abilType = reader.ParseEnum(MonsterAbilityType::None);
    if (abilType == MonsterAbilityType::None) return false;
    valuesByLevel.clear();
    for (Maybe<Amount> amount; (amount = reader.ParseAmount()).present();) valuesByLevel.push_back(amount);
    return true;
}

void MasteryBuf::Write(CSVWriter& writer) const {
    writer.ParseEnum(abilType);
    for (const Amount& amount : valuesByLevel) writer.ParseAmount(amount);
}

void MasteryBuf::sync(ISynchronizer& s) {
    s.syncenum("abilType", abilType);
    s.sync("valuesByLevel", valuesByLevel);
}

Maybe<Amount> MasteryBuf::getAmount(int32_t masteryLevel) const {
    if (masteryLevel < 1) return Amount::SameType(ContainerExtention::Get(valuesByLevel, 0), 0);
    if (masteryLevel > std::ssize(valuesByLevel)) return {};
    return valuesByLevel[masteryLevel - 1];
}

int32_t MasteryData::getMaxLevel() const {
    std::size_t levels = 0;
    for (const MasteryBuf& buff : buffs) levels = std::max(levels, buff.valuesByLevel.size());
    return static_cast<int32_t>(levels);
}

std::string MasteryData::GetId() const {
    return makeRaceKey(raceType, masteryType);
}

void MasteryData::SetId(std::string value) {
    std::tie(raceType, masteryType) = splitRaceKey(value);
}

bool MasteryData::Set(CSVLineReader& reader) {
    raceType = reader.ParseRaceType();
    if (raceType == RaceType::None) return false;
    masteryType = reader.ParseInt(-1);
    if (masteryType == -1) return false;
    icon = reader.ParseTexture();
    addBuff(reader);
    return true;
}

void MasteryData::Add(CSVLineReader& reader) {
    for (int32_t cell = 0; cell < 3; ++cell) reader.Next();
    addBuff(reader);
}

void MasteryData::addBuff(CSVLineReader& reader) {
    if (MasteryBuf buff; buff.Read(reader)) buffs.push_back(std::move(buff));
}

void MasteryData::Write(CSVWriter& writer) const {
    writer.ParseRaceType(raceType);
    writer.ParseInt(masteryType);
    writer.ParseTexture(icon);
    for (const MasteryBuf& buff : buffs) {
        if (&buff != &buffs.front()) {
            writer.NextLine();
            writer.AddComma(3);
        }
        buff.Write(writer);
    }
}

void MasteryData::sync(ISynchronizer& s) {
    s.sync("raceType", raceType);
    s.sync("masteryType", masteryType);
    s.sync("icon", icon);
    s.sync("buffs", buffs);
}

void MasteryTable::ApplyStaticBuffs(MonsterInfo& unit, const std::vector<uint8_t>& masteryLevels) const {
    const auto* const masteries = GetMasteries(unit.raceType);
    if (!masteries) return;
    for (int32_t type = 0; type < std::ssize(masteryLevels); ++type) {
        const auto mastery = std::ranges::find(*masteries, type, &MasteryData::masteryType);
        if (masteryLevels[type] == 0 || mastery == masteries->end()) continue;
        for (const MasteryBuf& buff : (*mastery)->buffs) {
            const Maybe<Amount> amount = buff.getAmount(masteryLevels[type]);
            if (amount.present()) unit.addStaticBufs(buff.abilType, amount);
        }
    }
}

void MasteryTable::OnPostLoadData(bool loadFromTable) {
    datasByRaceType_.clear();
    for (const MasteryData* mastery : GetAll()) datasByRaceType_[mastery->raceType].push_back(mastery);
    DataTable::OnPostLoadData(loadFromTable);
}

} // namespace game
