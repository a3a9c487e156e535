#include "data/pets/PetData.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

bool PetData::Set(CSVLineReader& reader) {
    id = reader.Next();
    if (id.empty()) return false;
    raceType = reader.ParseRaceType();
    grade = reader.ParseEnum(GradeType::C);
    groups = reader.ParseStrList();
    icon = reader.ParseTexture();
    windowPos = reader.ParseVec3(Vec3::zero);
    windowScale = reader.ParseVec3(Vec3::one);
    followMin = reader.ParseFloat(2);
    followMax = reader.ParseFloat(2);
    search = reader.ParseFloat(1);
    petSkillLevelType = reader.ParseEnum(PetSkillLevelType::MaxCount);
    durability = reader.ParseFloat(1);
    favoriteFood = reader.ParseEnum(ItemType::None);
    intimacy = reader.ParseFloat(1);
    intimacyDecSpeed = reader.ParseFloat(1);
    sellPriceType = reader.ParseEnum(RewardType::Topaz);
    sellPrice = reader.ParseInt();
    combineProb = reader.ParseFloat();
    rebuyProb = reader.ParseFloat();
    return true;
}

void PetData::Write(CSVWriter& writer) const {
    writer.ParseString(id);
    writer.ParseRaceType(raceType);
    writer.ParseEnum(grade);
    writer.ParseStrList(groups);
    writer.ParseTexture(icon);
    writer.ParseVec3(windowPos);
    writer.ParseVec3(windowScale);
    writer.ParseFloat(followMin);
    writer.ParseFloat(followMax);
    writer.ParseFloat(search);
    writer.ParseEnum(petSkillLevelType);
    writer.ParseFloat(durability);
    writer.ParseEnum(favoriteFood);
    writer.ParseFloat(intimacy);
    writer.ParseFloat(intimacyDecSpeed);
    writer.ParseEnum(sellPriceType);
    writer.ParseInt(sellPrice);
    writer.ParseFloat(combineProb);
    writer.ParseFloat(rebuyProb);
}

void PetData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("raceType", raceType);
    s.syncenum("grade", grade);
    s.sync("groups", groups);
    s.sync("icon", icon);
    s.sync("windowPos", windowPos);
    s.sync("windowScale", windowScale);
    s.sync("followMin", followMin);
    s.sync("followMax", followMax);
    s.sync("search", search);
    s.syncenum("petSkillLevelType", petSkillLevelType);
    s.sync("durability", durability);
    s.syncenum("favoriteFood", favoriteFood);
    s.sync("intimacy", intimacy);
    s.sync("intimacyDecSpeed", intimacyDecSpeed);
    s.syncenum("sellPriceType", sellPriceType);
    s.sync("sellPrice", sellPrice);
    s.sync("combineProb", combineProb);
    s.sync("rebuyProb", rebuyProb);
}

} // namespace game
