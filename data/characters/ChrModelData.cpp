/*
 * Carries the looks of one race between a CSV line, its fields and a synchronizer. Set and Write
 * go through the cells by position, so both must handle the same fields in the same order. A new
 * column belongs at the same place in both, and in sync as well.
 */
#include "data/characters/ChrModelData.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

// One shared object that lets ChrData::model return a reference even when it finds no row. Set
// never runs on it, so its fields keep their initial values and not the fallbacks passed to the
// parser below, such as Vec3::one for the scale.
const ChrModelData ChrModelData::None;

bool ChrModelData::Set(CSVLineReader& reader) {
    id = reader.ParseRaceType();
    // A line without a race is refused before its other cells are read, so the remaining fields
    // stay untouched.
    if (id == RaceType::None) return false;
    facialAni = reader.ParseString();
    defaultbody = reader.ParseResource();
    animationres = reader.ParseResource();
    deferredanimationbundle = reader.ParseString();
    deferredanimationfolder = reader.ParseString();
    partable = reader.ParseBool();
    defaultmeshes = reader.ParseDefaultMeshes();
    defaultWeapon = reader.ParseEquipInfo();
    radius2 = reader.ParseFloat();
    shadowSize = reader.ParseFloat();
    centerBone = reader.ParseString();
    effectSize = reader.ParseFloat();
    weaponType2 = reader.ParseEnum(WeaponType2::None);
    armorType = reader.ParseEnum(ArmorType::None);
    heroType = reader.ParseEnum(HeroType::None);
    needShield = reader.ParseBool();
    chricon = reader.ParseTexture();
    chriconInGame = reader.ParseTexture();
    chriconFull = reader.ParseTexture();
    iconpivot = reader.ParseTuple2();
    hudHeight = reader.ParseFloat();
    promoEffAttachTo = reader.ParseString();
    // The four vectors do not share one fallback: this point lies 2 along the second axis, while
    // movePivot and bottomEffPos start at zero.
    topEffPos = reader.ParseVec3(Vec3{0, 2, 0});
    // A scale is a factor, so its neutral value is one; zero would shrink the model to nothing.
    scale = reader.ParseVec3(Vec3::one);
    movePivot = reader.ParseVec3(Vec3::zero);
    bottomEffPos = reader.ParseVec3(Vec3::zero);
    return true;
}

// The writer's methods bear the same names as the reader's, though here they put a value out. That
// lets each line be checked against its partner in Set: a swapped pair would shift values into the
// wrong columns when the line is read back.
void ChrModelData::Write(CSVWriter& writer) const {
    writer.ParseRaceType(id);
    writer.ParseString(facialAni);
    writer.ParseResource(defaultbody);
    writer.ParseResource(animationres);
    writer.ParseString(deferredanimationbundle);
    writer.ParseString(deferredanimationfolder);
    writer.ParseBool(partable);
    writer.ParseDefaultMeshes(defaultmeshes);
    writer.ParseEquipInfo(defaultWeapon);
    writer.ParseFloat(radius2);
    writer.ParseFloat(shadowSize);
    writer.ParseString(centerBone);
    writer.ParseFloat(effectSize);
    writer.ParseEnum(weaponType2);
    writer.ParseEnum(armorType);
    writer.ParseEnum(heroType);
    writer.ParseBool(needShield);
    writer.ParseTexture(chricon);
    writer.ParseTexture(chriconInGame);
    writer.ParseTexture(chriconFull);
    writer.ParseTuple2(iconpivot);
    writer.ParseFloat(hudHeight);
    writer.ParseString(promoEffAttachTo);
    writer.ParseVec3(topEffPos);
    writer.ParseVec3(scale);
    writer.ParseVec3(movePivot);
    writer.ParseVec3(bottomEffPos);
}

// The strings are the names given to the synchronizer and are independent of the C++ names, so a
// renamed field can keep its string.
void ChrModelData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("facialAni", facialAni);
    s.sync("defaultbody", defaultbody);
    s.sync("animationres", animationres);
    s.sync("deferredanimationbundle", deferredanimationbundle);
    s.sync("deferredanimationfolder", deferredanimationfolder);
    s.sync("partable", partable);
    s.sync("defaultmeshes", defaultmeshes);
    s.sync("defaultWeapon", defaultWeapon);
    s.sync("radius2", radius2);
    s.sync("shadowSize", shadowSize);
    s.sync("centerBone", centerBone);
    s.sync("effectSize", effectSize);
    s.syncenum("weaponType2", weaponType2);
    s.syncenum("armorType", armorType);
    s.syncenum("heroType", heroType);
    s.sync("needShield", needShield);
    s.sync("chricon", chricon);
    s.sync("chriconInGame", chriconInGame);
    s.sync("chriconFull", chriconFull);
    s.sync("iconpivot", iconpivot);
    s.sync("hudHeight", hudHeight);
    s.sync("promoEffAttachTo", promoEffAttachTo);
    s.sync("topEffPos", topEffPos);
    s.sync("scale", scale);
    s.sync("movePivot", movePivot);
    s.sync("bottomEffPos", bottomEffPos);
}

} // namespace game
