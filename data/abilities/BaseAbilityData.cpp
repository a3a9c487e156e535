/*
 * Reads, writes and syncs the growth table of one class. Set takes the head line with the class
 * and its icons and empties the levels; each Add then takes one further line and stores its five
 * values at the index of its level. Write produces the same layout again.
 */
#include "data/abilities/BaseAbilityData.h"

#include "core/containers/ContainerExtention.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {
constexpr int32_t largestLevel = 30000; // the most entries that a list has in the table pack
}

bool BaseAbilityData::Set(CSVLineReader& reader) {
    classType = reader.ParseEnum(BaseAbilityClassType::None);
    if (classType == BaseAbilityClassType::None) return false;
    icon_L = reader.ParseTexture();
    icon_S = reader.ParseTexture();
    levelTable.clear();
    return true;
}

void BaseAbilityData::Add(CSVLineReader& reader) {
    // Skips the leading cell that belongs to the head line's column; Write leaves it empty with
    // AddComma.
    reader.Next();
    const std::string levelText(reader.Next());
    if (levelText.empty()) return;
    // Braced initializers run from left to right, so the cells are consumed in the column order
    // that Write uses.
    const BaseAbilityValues values = {.Strength = reader.ParseFloat(),
                                      .Intelligence = reader.ParseFloat(),
                                      .Aggressive = reader.ParseFloat(),
                                      .Agility = reader.ParseFloat(),
                                      .Stamina = reader.ParseFloat()};
    int32_t level = 0;
    if (!tryParse(levelText, level)) return;
    // The level becomes an index, so 0 to 29999 are accepted; a stray large number would otherwise
    // demand a huge list.
    if (level < 0 || level >= largestLevel) {
        Logger::Error(format("[BaseAbilityTable] {0} has no place for level {1}", classType, level));
        return;
    }
    ContainerExtention::Set(levelTable, level, values);
}

void BaseAbilityData::Write(CSVWriter& writer) const {
    writer.ParseEnum(classType);
    writer.ParseTexture(icon_L);
    writer.ParseTexture(icon_S);
    // An entry at level 0 is accepted by Add but not written.
    for (std::size_t level = 1; level < levelTable.size(); ++level) {
        const BaseAbilityValues& values = levelTable[level];
        writer.NextLine();
        writer.AddComma(1);
        writer.ParseInt(static_cast<int32_t>(level));
        writer.ParseFloat(values.Strength);
        writer.ParseFloat(values.Intelligence);
        writer.ParseFloat(values.Aggressive);
        writer.ParseFloat(values.Agility);
        writer.ParseFloat(values.Stamina);
    }
}

void BaseAbilityData::sync(ISynchronizer& s) {
    s.syncenum("classType", classType);
    s.sync("icon_L", icon_L);
    s.sync("icon_S", icon_S);
    s.sync("levelTable", levelTable);
}

} // namespace game
