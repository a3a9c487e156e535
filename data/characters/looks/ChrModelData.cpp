/*
 * Lists the columns of a race's model row for CSV and the same fields by name for the
 * synchronizer. In cells the order of the calls is the order of the columns, so a field added in
 * the middle shifts all that follow.
 */
#include "data/characters/looks/ChrModelData.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

// Keeps the defaults of the class; with neither armour nor hero type, isHero is false for it.
const ChrModelData ChrModelData::None;

bool ChrModelData::cells(CSVCells& c) {
    c(id);
    // The id comes first, so a row without a race is refused before its other cells are visited.
    if (id == RaceType::None) return false;
    c(facialAni);
    c(defaultbody);
    c(animationres);
    c(deferredanimationbundle);
    c(deferredanimationfolder);
    c(partable);
    c(defaultmeshes);
    c(defaultWeapon);
    c(radius2);
    c(shadowSize);
    c(centerBone);
    c(effectSize);
    c(weaponType2);
    c(armorType);
    c(heroType);
    c(needShield);
    c(chricon);
    c(chriconInGame);
    c(chriconFull);
    c(iconpivot);
    c(hudHeight);
    c(promoEffAttachTo);
    // This and the next three columns hand over a default of their own: a point 2 up for the top
    // effect, a scale of one, and zero for both the pivot and the bottom effect.
    c(topEffPos, Vec3{0, 2, 0});
    c(scale, Vec3::one);
    c(movePivot, Vec3::zero);
    c(bottomEffPos, Vec3::zero);
    return true;
}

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
